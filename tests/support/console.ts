import type { Phone } from './browser';

/** The administrators' console, from the sign-in. */
export async function openConsole({ signIn, press, sees }: Phone): Promise<void> {
  await signIn('Chiara Romano');
  await press('Altro');
  await press(/^Amministrazione/);
  await sees('Azioni frequenti');
}

/** Goes from any of its tools to another. */
export async function openConsoleTool({ page, press }: Phone, area: string, title: string): Promise<void> {
  await page.getByRole('tab', { name: area }).click();
  await press(new RegExp(`^${title}`));
}
