/**
 * An update over the air reaches only packages with the same fingerprint, which is taken from all that goes into the
 * native project. The settings in `extra` and the version don't, and every update brings its own: with the commit among
 * them no update would ever fit.
 */
module.exports = {
  sourceSkips: [
    'ExpoConfigExtraSection',
    'ExpoConfigVersions',
    'PackageJsonAndroidAndIosScriptsIfNotContainRun',
  ],
};
