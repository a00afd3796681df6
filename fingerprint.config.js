/**
 * An update over the air reaches only packages with the same fingerprint, which is taken from all that goes into the
 * native project. The settings in `extra` and the version don't, and every update brings its own: with the commit among
 * them no update would ever fit. Nor does it matter where the updates' certificate lies, which differs by machine.
 */
module.exports = {
  sourceSkips: [
    'ExpoConfigExtraSection',
    'ExpoConfigVersions',
    'PackageJsonAndroidAndIosScriptsIfNotContainRun',
  ],
  fileHookTransform: ({ type, id }, chunk) =>
    type === 'contents' && id === 'expoConfig' && chunk
      ? String(chunk).replace(/"codeSigningCertificate":"[^"]*",?/, '')
      : chunk,
};
