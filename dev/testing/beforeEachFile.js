const { readFileSync } = require('node:fs');

// These need a phone as soon as they load, and many screens lead to a film or a driver's position somewhere.
jest.mock('#/platform/film');
jest.mock('#/platform/secureStorage');
jest.mock('react-native-auth0', () => ({}));

const { testPath } = expect.getState();
// Only for tests of screens: the others need not load all that draws.
if (/testing-library|testing\/screen/.test(readFileSync(testPath, 'utf8'))) {
  // What a screen shows comes late on a busy machine, and one second is no measure.
  require('@testing-library/react-native').configure({ asyncUtilTimeout: 10_000 });
  // The phone of the tests would show letters twice as large; their screens are those of a standard one.
  const { Dimensions } = require('react-native');
  const window = { ...Dimensions.get('window'), fontScale: 1 };
  Dimensions.set({ window, screen: window });
}
