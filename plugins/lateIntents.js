const { AndroidConfig, CodeGenerator, withMainActivity } = require('expo/config-plugins');

/**
 * Android ends apps in the background, and keeps their place in the list of recent ones. A link or a push that
 * opens such an app comes while it is still loading: Expo drops it, and the phone's modules tell instead of the
 * one that had opened the app the first time. So the activity forgets that one, and hands on what comes early
 * once the app is there.
 */
const forgetting = `    val isFromRecents = (intent.flags and Intent.FLAG_ACTIVITY_LAUNCHED_FROM_HISTORY) != 0
    if (savedInstanceState != null || isFromRecents) setIntent(Intent(Intent.ACTION_MAIN))`;

const handingOn = `  override fun onNewIntent(intent: Intent) {
    setIntent(intent)
    handOn(intent)
  }

  private fun handOn(intent: Intent) {
    if (isDestroyed) return
    val isLoaded = reactHost?.currentReactContext != null
    if (isLoaded && reactActivityDelegate.onNewIntent(intent)) return
    window.decorView.postDelayed({ handOn(intent) }, 100)
  }
`;

module.exports = (config) =>
  withMainActivity(config, (activity) => {
    // Fails when the template has no such line any more.
    const insert = (src, tag, anchor, offset, newSrc) =>
      CodeGenerator.mergeContents({ src, tag, anchor, offset, newSrc, comment: '//' }).contents;
    const { modResults } = activity;
    let source = AndroidConfig.CodeMod.addImports(modResults.contents, ['android.content.Intent'], false);
    source = insert(source, 'followed-link', /super\.onCreate\(/, 0, forgetting);
    modResults.contents = insert(source, 'late-intents', /^class MainActivity/, 1, handingOn);
    return activity;
  });
