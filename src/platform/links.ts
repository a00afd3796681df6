import { Linking } from 'react-native';

/** The link that launched the app, if one did. `plugins/lateIntents.js` sees to it that Android tells no old one. */
export function launchLink(): Promise<string | null> {
  return Linking.getInitialURL();
}

/** Calls `received` for each link that is opened with the app while it runs. */
export function onLink(received: (link: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => received(url));
  return () => subscription.remove();
}

/** Opens an address outside the app. */
export async function openLink(address: string): Promise<void> {
  await Linking.openURL(address);
}
