import assert from 'node:assert/strict';
import { ordersOf } from '../dev/circuit/areas/shop/orders';
import { atLunch, buttonOn, newestOrder, pressOn } from './support/shopOrders';
import { type Phone, walk } from './support/walk';

walk(
  'an order is found, kept, sent once, served and paid at the till',
  async (member) => {
    const { circuit, page, press, type, sees } = member;
    await member.signIn('Giulia Ferrari');
    const desk = await member.another();
    await desk.signIn('Sophie Lambert');

    await press('Ordina');
    await type('Cerca negozi, città o un piatto', 'gnocchi');
    await press('Aperti ora');
    await press('Trattoria sulla Mosa');
    await type('Cerca nel menu', 'calabrese');
    await page.waitForFunction(
      "[...document.images].some((photo) => photo.src.startsWith('data:image/jpeg'))",
    );
    await press('Personalizza Calabrese');
    await press('burrata');
    await press('olive nere');
    await press('+');
    await press('Aggiungi · 31,00 €');
    await sees('2 articoli');

    await member.restart();
    await press('Ordina');
    await press('Riprendi carrello');
    await sees('31,00 €');
    await press('12:55');
    await press('50%');
    await press('10%');
    await press('Conferma Ordine • 26,35 €');
    await sees('Controlla il tuo ordine');

    const rings = await hearRings(desk);
    circuit.fail({ action: 'create', kind: 'lost' });
    await press('Confermo');
    await desk.press(/Nuovo ordine da asporto/);
    await sees(/^Risposta non confermata/);
    await member.restart();
    await sees('Ordine da verificare');
    await press('Ordina');
    await press('Riprendi carrello');
    await sees(/^Risposta non confermata/);
    await press('Riprendi lo stesso invio');
    await sees('Il negozio preparerà il tuo ordine per le 12:55');
    const code = newestOrder(member);
    const sent = circuit.requests.filter(({ text }) => text.includes('"action":"create"'));
    assert.equal(sent.length, 2);
    assert.equal(sent[0]?.text, sent[1]?.text);
    const { memberId } = circuit.person('Giulia Ferrari');
    const mine = ordersOf(circuit).filter((order) => order.memberId === memberId && order.pickupAt);
    assert.equal(mine.length, 1);
    await press('Vedi il tuo Ordine');

    await desk.sees(code);
    await rings(1);
    circuit.fail({ action: 'transition', kind: 'refused', code: 'STATE_CONFLICT' });
    await buttonOn(desk, code, 'Conferma').click();
    await desk.sees(/^Lo stato dell’ordine è cambiato/);
    await desk.press('Aggiorna');
    await pressOn(desk, code, 'Conferma');
    await sees('Ordine confermato. La preparazione inizierà a breve.');
    await pressOn(desk, code, 'In Preparazione');
    await sees('Il tuo ordine è in preparazione.');
    const printed = desk.page.waitForEvent('frameattached');
    await buttonOn(desk, code, 'Stampa').click();
    await printed;
    await pressOn(desk, code, 'Pronto');
    await pressOn(desk, code, 'Ritirato dal Cliente');
    await pressOn(desk, code, '💵 Pagato in contanti');
    await desk.sees('Incasso registrato e punti assegnati · cliente 116 NB.');

    await press('Storico (13)');
    await press(`Dettagli ordine ${code.slice(1)}`);
    await sees('Incasso registrato: 26,35 €');
    await sees('Totale accreditato al cliente: 116 NB');
  },
  { at: atLunch },
);

/** Counts the sounds of the page from now on. */
async function hearRings({ page }: Phone) {
  await page.evaluate(`{
    window.rings = 0;
    const { play } = HTMLMediaElement.prototype;
    HTMLMediaElement.prototype.play = function () {
      window.rings += /new-order/.test(this.src);
      return play.call(this);
    };
  }`);
  return (least: number) => page.waitForFunction(`window.rings >= ${least}`);
}
