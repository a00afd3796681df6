import assert from 'node:assert/strict';
import { ordersOf } from '../dev/circuit/areas/shop/orders';
import { tapQuickly } from './support/fingers';
import { atLunch, openCart, openMenu } from './support/shopOrders';
import { walk } from './support/walk';

walk('who taps “Invia” twice sends one message, and records nothing', async (phone) => {
  const { button, press, type, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await press('Chat');
  await press('Apri chat Luca Moretti');
  await type('Scrivi un messaggio', 'Arrivo!');
  await tapQuickly(button('Invia'));
  await sees('Arrivo!');
  await phone.page.waitForTimeout(500);
  assert.equal(await phone.page.getByText('Arrivo!', { exact: true }).count(), 1);
  await button('Registra nota vocale').waitFor();
});

walk(
  'a quick finger orders as many as it taps, reviews before it sends, and stays at the shop',
  async (phone) => {
    const { button, circuit, page, type, sees } = phone;
    await phone.signIn('Giulia Ferrari');
    await openMenu(phone, 'Pizzeria Vesuvio');
    await type('Cerca nel menu', 'diavola');
    await tapQuickly(button('Aggiungi'), 3);
    await sees('3 articoli');
    await openCart(phone);
    await tapQuickly(button('Aumenta quantità'), 5);
    await page.getByText('8', { exact: true }).waitFor();

    const before = ordersOf(circuit).length;
    await tapQuickly(button(/^Conferma Ordine/));
    await sees('Controlla il tuo ordine');
    await page.waitForTimeout(1_000);
    assert.equal(ordersOf(circuit).length, before);
    // The tab bar comes up where this stood.
    await tapQuickly(button('Confermo'));
    await phone.press('Vedi il tuo Ordine');
    assert.equal(ordersOf(circuit).length, before + 1);
    assert.equal(await button('Ordina').getAttribute('aria-selected'), 'true');
  },
  { at: atLunch },
);

walk('a page that has just opened takes a press at once', async (phone) => {
  const { page, button, press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  await press('Giulia Ferrari');
  await sees('Gestione rapida');
  const row = await button('Privacy e sicurezza').boundingBox();
  await page.waitForTimeout(600);
  await page.touchscreen.tap(200, (row?.y ?? 0) + 20);
  await button('Indietro').and(page.getByLabel('Indietro')).waitFor();
  await page.getByText('Gestione rapida').waitFor({ state: 'hidden' });
  const back = await button('Indietro').boundingBox();
  await page.touchscreen.tap((back?.x ?? 0) + 22, (back?.y ?? 0) + 22);
  await sees('Gestione rapida');
});

walk('one tab after another can be pressed, as soon as a finger gets there', async (phone) => {
  const { page, press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await press('Chat');
  await press('Apri la situazione live: mappa, amici e incontri');
  const tabs = [/^Amici/, /^Vicini/].map((name) => page.getByLabel(name).first());
  const spots = await Promise.all(tabs.map((tab) => tab.boundingBox()));
  await page.waitForTimeout(600);
  for (const spot of spots) {
    await page.touchscreen.tap((spot?.x ?? 0) + 30, (spot?.y ?? 0) + 20);
    await page.waitForTimeout(150);
  }
  await sees('Amico · Posizione aggiornata ora');
});
