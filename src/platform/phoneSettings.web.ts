export async function openPhoneSettings(): Promise<void> {
  throw new Error('A browser has no settings page that an app can open.');
}
