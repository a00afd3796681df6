import assert from 'node:assert/strict';
import type { Phone } from './walk';

/** Opens a document, scrolls to its end as a finger would, and confirms it. */
async function readToTheEnd({ page, press, button, sees }: Phone, name: RegExp) {
  await press(name);
  await sees('Scorri fino alla fine per confermare la lettura.');
  assert.equal(await button('Ho letto e compreso').isDisabled(), true);
  await page.getByText(/^1\. /).hover();
  await page.mouse.wheel(0, 20_000);
  await press('Ho letto e compreso');
}

/** Reads the privacy notice and the terms, and accepts both. */
export async function acceptDocuments(phone: Phone) {
  await readToTheEnd(phone, /^Leggi privacy/);
  await readToTheEnd(phone, /^Leggi termini/);
  await phone.press('Accetto la privacy indicata');
  await phone.press('Accetto i termini indicati');
}
