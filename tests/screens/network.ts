import { type Shot, screens } from '../support/shots';
import type { Phone } from '../support/walk';

const small = { width: 360, height: 640 };

/** Each page of the network, as tall as it needs to be seen. */
async function pages(phone: Phone, shot: Shot, size: { width?: number }) {
  const { page, press, back } = phone;
  const open = (index: number) => page.getByRole('tab').nth(index).click();
  const quiet = () =>
    page
      .getByLabel(/^(Caricamento|Chargement)/)
      .first()
      .waitFor({ state: 'detached' });
  await quiet();
  await shot('01-stats', { ...size, height: 3400 });
  await page.getByLabel(/^QR\s?: /).click();
  await shot('02-codes', size);
  await press(/^QR (invito|d’invitation)$/);
  await shot('03-invitation', { ...size, height: 1100 });
  await back();
  await page.getByLabel(/^QR\s?: /).click();
  await press(/^QR (cassa|caisse)$/);
  await shot('04-till', { ...size, height: 1100 });
  await back();
  await open(3);
  await press(/^(Genera Link Tracciato|Générer.*)$/);
  await page.waitForTimeout(2_500);
  await shot('05-link', { ...size, height: 1900 });
  await open(2);
  await quiet();
  await shot('06-stores', { ...size, height: 1400 });
  await page.getByLabel(/^(Apri invitati personali|Ouvrir les invités personnels)$/).click();
  await quiet();
  await shot('07-invited', { ...size, height: 2400 });
  await press(/^(Apri|Ouvrir) [A-Z]\S+ [A-Z]\S+$/);
  await shot('08-person', { ...size, height: 1700 });
}

screens('network', async (phone, shot) => {
  const { press, sees } = phone;
  await phone.signIn('Chiara Romano');
  await press('Rete');
  await sees('Crescita della rete');
  await pages(phone, shot, {});
  await press('Stats');
  await press(/^Controllo amministrativo/);
  await press('Apri persona →');
  await sees('Catena fisica attuale');
  await shot('09-control', { height: 2000 });
});

screens('network-small', async (phone, shot) => {
  const { press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  await press('Français');
  await press('Réseau');
  await sees('Croissance du réseau');
  await shot('00-first', small);
  await pages(phone, shot, { width: small.width });
});
