import { Linking } from 'react-native';

/** Opens the app's page in the phone's settings. */
export function openPhoneSettings(): Promise<void> {
  return Linking.openSettings();
}
