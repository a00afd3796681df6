module.exports = {
  preset: 'jest-expo/android',
  testEnvironment: '<rootDir>/dev/testing/phone.js',
  moduleNameMapper: { '^#/(.*)$': '<rootDir>/src/$1', '^#dev/(.*)$': '<rootDir>/dev/$1' },
  setupFilesAfterEnv: ['<rootDir>/dev/testing/beforeEachFile.js'],
  testPathIgnorePatterns: ['/node_modules/', '/tests/'],
  modulePathIgnorePatterns: ['<rootDir>/(\\.preview|android|dist|screens)/'],
  // On a new machine the first render of a file waits for its modules to be compiled.
  testTimeout: 180_000,
};
