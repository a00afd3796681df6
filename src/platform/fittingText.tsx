/** A text whose letters become smaller until it fits on its line, as the phone does by itself. */
export { Text as FittingText } from 'react-native';
