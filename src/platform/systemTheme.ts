import { Appearance } from 'react-native';

/**
 * Gives what the phone itself draws in the app, its dialogs and the band below the tab bar, the theme chosen there.
 * `plugins/bandTheme.js` tells the band.
 */
export function setSystemTheme(theme: 'light' | 'dark' | 'system'): void {
  Appearance.setColorScheme(theme === 'system' ? 'unspecified' : theme);
}
