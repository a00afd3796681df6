import { Linking } from 'react-native';
import { expectReturn, launchReader } from './launch';

/** The link that launched the app, if one did. */
export const launchLink = launchReader(() => Linking.getInitialURL());

/** Calls `received` for each link that is opened with the app while it runs. */
export function onLink(received: (link: string) => void): () => void {
  const subscription = Linking.addEventListener('url', ({ url }) => received(url));
  return () => subscription.remove();
}

/** Opens an address outside the app. */
export async function openLink(address: string): Promise<void> {
  await expectReturn();
  await Linking.openURL(address);
}
