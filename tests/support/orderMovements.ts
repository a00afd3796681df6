import type { Phone } from './browser';

/** The wallet with the movements of the member's last order, which leads to all of them. */
export async function openOrderMovements({ page, press, sees }: Phone): Promise<void> {
  await press('Ordina');
  await press('Ordini');
  await press(/^Storico \(/);
  await page
    .getByLabel(/^Dettagli ordine /)
    .first()
    .click();
  await press('Vedi movimenti nel Wallet');
  await sees('Movimenti di questo ordine');
}
