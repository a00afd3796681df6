export { Share } from 'react-native';
