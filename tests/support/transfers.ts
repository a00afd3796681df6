import type { Phone } from './browser';
import { openOrderMovements } from './orderMovements';

/** Puts "Invia punti" among the quick tools, and opens it from there. */
export async function openTransfer(phone: Phone): Promise<void> {
  const { page, press } = phone;
  await press('Altro');
  await page.getByLabel('Tasti veloci', { exact: true }).first().click();
  await press('Invia punti');
  await openTransferAgain(phone);
}

export async function openTransferAgain({ press }: Phone): Promise<void> {
  await press('Tasti veloci');
  await press('Invia punti');
}

/** The wallet's address book, by the movements of an order. */
export async function openContacts(phone: Phone): Promise<void> {
  await openOrderMovements(phone);
  await phone.press('Invia');
}
