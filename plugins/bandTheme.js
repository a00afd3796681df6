const { AndroidConfig, CodeGenerator, withMainActivity } = require('expo/config-plugins');

/**
 * React Native gives the band behind the phone's buttons its theme only when the activity is made. Whoever chooses
 * another theme, in the app or on the phone, would keep a dark band below a light app.
 */
const following = `  override fun onConfigurationChanged(newConfig: Configuration) {
    super.onConfigurationChanged(newConfig)
    val night = resources.configuration.uiMode and Configuration.UI_MODE_NIGHT_MASK
    val bars = WindowCompat.getInsetsController(window, window.decorView)
    bars.isAppearanceLightNavigationBars = night != Configuration.UI_MODE_NIGHT_YES
  }
`;

module.exports = (config) =>
  withMainActivity(config, (activity) => {
    const { modResults } = activity;
    const imports = ['android.content.res.Configuration', 'androidx.core.view.WindowCompat'];
    modResults.contents = CodeGenerator.mergeContents({
      src: AndroidConfig.CodeMod.addImports(modResults.contents, imports, false),
      newSrc: following,
      tag: 'band-theme',
      anchor: /^class MainActivity/,
      offset: 1,
      comment: '//',
    }).contents;
    return activity;
  });
