import { atLunch } from '../support/shopOrders';
import { screens } from '../support/shots';
import { openTool } from '../support/storeTool';
import { ticketOf } from '../support/tickets';

screens(
  'ticket',
  async (phone, shot) => {
    const { circuit, page, press, sees } = phone;
    const small = { height: 640, width: 360 };
    const tall = { height: 3000 };
    await phone.signIn('Marco Esposito');
    await openTool(phone, 'Operazioni', 'Consegne');
    await sees('SCATTA FOTO TICKET');
    await shot('01-form', { height: 2200 });
    await press(/^SCATTA FOTO TICKET/);
    await sees('Per fotografare il ticket serve il permesso della fotocamera.');
    await shot('02-permission');
    await press('Annulla');

    await page.context().grantPermissions(['camera']);
    await phone.pointCameraAt(ticketOf({ reference: '2061', customer: 'Elena Marchal', total: '31,50' }));
    await press(/^SCATTA FOTO TICKET/);
    await page.waitForTimeout(1500);
    await shot('03-camera');
    await shot('03-camera-small', small);
    await press('Scatta');
    await sees('Dati essenziali estratti — verifica il ticket');
    await shot('04-read', tall);
    await shot('04-read-small', { width: 360, height: 2600 });

    circuit.fail({ action: 'create', kind: 'refused', code: 'RESULT_UNKNOWN' });
    circuit.fail({ action: 'create', kind: 'refused', code: 'RESULT_UNKNOWN' });
    await press('Crea corsa e invia al driver');
    await sees(/^Invio non confermato dopo il recupero/);
    await shot('05-kept', tall);
    await press('Riprendi invio della consegna');
    await sees(/^Corsa in bacheca/);
    await shot('06-sent', tall);

    await phone.pointCameraAt(ticketOf({ reference: '2062', customer: 'Luc Baeten', total: '18,00' }));
    await press(/^SCATTA FOTO TICKET/);
    await press('Scatta');
    await sees('Dati essenziali estratti — verifica il ticket');
    await phone.restart();
    await openTool(phone, 'Operazioni', 'Consegne');
    await sees('Foto acquisite da confermare');
    await page.waitForTimeout(700);
    await shot('07-waiting', tall);
    await press('RIPRENDI');
    await sees(/^Foto recuperata/);
    await shot('08-recovered', tall);
  },
  { at: atLunch },
);

screens('ticketTill', async (phone, shot) => {
  const { page, press, sees } = phone;
  await phone.signIn('Marco Esposito');
  await press('Tasti veloci');
  await press('Cassa veloce');
  await press('Foto ticket');
  await sees('Consenti fotocamera');
  await shot('01-permission');
  await press('Torna alla cassa');
  await page.context().grantPermissions(['camera']);
  await phone.pointCameraAt(ticketOf({ reference: '88', customer: 'Giulia', total: '12,40' }));
  await press('Foto ticket');
  await page.waitForTimeout(1500);
  await shot('02-camera');
  await press('Scatta e leggi');
  await sees('Controlla il totale e scegli il cliente prima di preparare l’ordine.');
  await page.waitForTimeout(700);
  await shot('03-review');
  await shot('03-review-small', { height: 640, width: 360 });
});
