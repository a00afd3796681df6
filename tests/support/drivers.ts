import type { Phone } from './walk';

export async function openDriverArea({ press, sees }: Phone) {
  await press('Altro');
  await press(/^Driver/);
  await sees('Consegne live');
}

/** Sends a picture in the chat between a store and a driver, which has so many photos then. */
export async function sendPhoto({ page, press }: Phone, file: string, photos = 1) {
  const choosing = page.waitForEvent('filechooser');
  await press('Invia una foto');
  await (await choosing).setFiles(file);
  await page
    .getByLabel('Foto', { exact: true })
    .nth(photos - 1)
    .waitFor();
}

/** A driver on the store's map. The form for new deliveries has a button of the same name, to choose them. */
export function markerOf({ page }: Phone, name: string) {
  return page.getByLabel(name, { exact: true }).and(page.locator(':not([aria-selected])'));
}
