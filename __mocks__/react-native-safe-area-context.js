// In tests nothing measures the screen: the library's own stand-in answers at once, with no insets.
module.exports = require('react-native-safe-area-context/jest/mock').default;
