const { mkdirSync, writeFileSync } = require('node:fs');
const { join } = require('node:path');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');

/** Since Android 12 `allowBackup` no longer holds back what goes straight from one phone to the next. */
const domains = ['root', 'file', 'database', 'sharedpref', 'external'];
const nothing = domains.map((domain) => `    <exclude domain="${domain}" path="."/>`).join('\n');

const rules = `<?xml version="1.0" encoding="utf-8"?>
<data-extraction-rules>
  <cloud-backup>
${nothing}
  </cloud-backup>
  <device-transfer>
${nothing}
  </device-transfer>
</data-extraction-rules>
`;

const attribute = 'android:dataExtractionRules';

function withRules(config) {
  return withDangerousMod(config, [
    'android',
    (project) => {
      const folder = join(project.modRequest.platformProjectRoot, 'app/src/main/res/xml');
      mkdirSync(folder, { recursive: true });
      writeFileSync(join(folder, 'data_extraction_rules.xml'), rules);
      return project;
    },
  ]);
}

module.exports = (config) =>
  withAndroidManifest(withRules(config), (project) => {
    const manifest = AndroidConfig.Manifest.ensureToolsAvailable(project.modResults);
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(manifest);
    application.$[attribute] = '@xml/data_extraction_rules';
    // A library may bring rules of its own.
    application.$['tools:replace'] = attribute;
    return project;
  });
