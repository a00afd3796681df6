import { referenceStores } from '#/shop/menu/reference/stores';
import { pointCameraAt } from './camera';
import { atLunch } from './shopOrders';
import { walk } from './walk';

walk(
  'a past order is reviewed once and ordered again, and a table’s code opens its store',
  async (member) => {
    const { circuit, page, press, type, sees, seesNo } = member;
    await member.signIn('Giulia Ferrari');
    await press('Ordina');
    await press('Ordini');
    await press('Storico (12)');
    await page
      .getByRole('button', { name: /^Dettagli ordine/ })
      .nth(1)
      .click();

    await press('Recensione');
    await press('Voto 4 su 5');
    await type('Testo recensione', 'Impasto leggero e consegna puntuale.');
    circuit.fail({ action: 'submitNativeReview', kind: 'lost' });
    await press('Invia recensione');
    await sees(/^Recensione non confermata/);
    await press('Riprendi lo stesso invio');
    await sees('50 punti contabilizzati');
    await press('Chiudi');

    await press('Riordina');
    await sees('Il Tuo Ordine (2 articoli)');
    await sees('Pizzeria Vesuvio');
    await press('Chiudi');
    await seesNo('Il Tuo Ordine (2 articoli)');

    const trattoria = referenceStores.find(({ name }) => name === 'Trattoria sulla Mosa');
    pointCameraAt(`https://zefo.test/tavolo?pv=${trattoria?.id}&table=T12`);
    await page.context().grantPermissions(['camera']);
    await press('QR Tavolo');
    await press('Scansiona QR tavolo');
    await press('Apri menu del negozio');
    await sees('Cambia con il mercato: chiedi in trattoria che cosa c’è sopra questa volta.');
    await press('Riprendi carrello');
    await sees('Il Tuo Ordine (2 articoli)');
  },
  { at: atLunch },
);
