const { AndroidConfig, CodeGenerator, withMainActivity } = require('expo/config-plugins');

/**
 * Among the recent apps Android shows a picture of each. It takes that picture before the app hears that it goes to the
 * background, so the activity asks for a blank one from the start. Until Android 13 the same switch had no public name;
 * a phone without either takes no picture of the app at all.
 */
const covering = `    if (Build.VERSION.SDK_INT >= Build.VERSION_CODES.TIRAMISU) {
      setRecentsScreenshotEnabled(false)
    } else {
      runCatching { javaClass.getMethod("setDisablePreviewScreenshots", Boolean::class.java).invoke(this, true) }
        .onFailure { window.addFlags(WindowManager.LayoutParams.FLAG_SECURE) }
    }`;

module.exports = (config) =>
  withMainActivity(config, (activity) => {
    const { modResults } = activity;
    modResults.contents = CodeGenerator.mergeContents({
      src: AndroidConfig.CodeMod.addImports(modResults.contents, ['android.view.WindowManager'], false),
      newSrc: covering,
      tag: 'recents-cover',
      anchor: /super\.onCreate\(/,
      offset: 0,
      comment: '//',
    }).contents;
    return activity;
  });
