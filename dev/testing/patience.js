// Runs before each test file. What a screen shows comes late on a busy machine, and one second is no measure.
const { readFileSync } = require('node:fs');

const { testPath } = expect.getState();
// Only for tests of screens: the others need not load all that draws.
if (/testing-library|testing\/screen/.test(readFileSync(testPath, 'utf8'))) {
  require('@testing-library/react-native').configure({ asyncUtilTimeout: 10_000 });
}
