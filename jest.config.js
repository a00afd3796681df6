module.exports = {
  preset: 'jest-expo/android',
  moduleNameMapper: { '^#/(.*)$': '<rootDir>/src/$1' },
  testPathIgnorePatterns: ['/node_modules/', '/tests/'],
  modulePathIgnorePatterns: ['<rootDir>/(\\.preview|android|dist|screens)/'],
};
