import { screens } from '../support/shots';

const giulia = 'a4d81f6e-903b-4c57-b2e8-16f7c05d3b01';

screens('till', async (phone, shot) => {
  const { circuit, press, type, sees } = phone;
  const small = { height: 640, width: 360 };
  const long = { height: 1300 };

  async function enter(amount: string, points: string) {
    await type('Nome o codice cliente', giulia);
    await press('Cerca cliente');
    await sees(/^Cliente selezionato: /);
    await type('Importo in euro', amount);
    await type('Punti da utilizzare', points);
  }

  await phone.signIn('Marco Esposito');
  await press('Tasti veloci');
  await press('Cassa veloce');
  await sees('Pizzeria Vesuvio');
  await shot('01-empty');
  await shot('01-empty-small', small);
  await type('Nome o codice cliente', 'mar');
  await press('Cerca cliente');
  await sees('Marco Esposito');
  await shot('02-candidates', long);
  await enter('24,50', '500');
  await shot('03-entered');
  await shot('03-entered-long', long);
  await press('Prepara ordine');
  await sees('19,50 €');
  await phone.page.waitForTimeout(700);
  await shot('04-order');
  await shot('04-order-small', small);
  await press('Confermo: contanti ricevuti');
  await sees('Incasso registrato e punti contabilizzati.');
  await phone.page.waitForTimeout(700);
  await shot('05-completed');
  await press('Prossimo cliente');
  await enter('12', '0');
  circuit.fail({ action: 'create', kind: 'refused', status: 400, code: 'INVALID_CUSTOMER' });
  await press('Prepara ordine');
  await sees('Elimina operazione salvata');
  await shot('06-refused');
  await press('Elimina operazione salvata');
  await press('Bonus negozio');
  await sees('Nuova campagna');
  await shot('07-bonuses', long);
  await press('Torna alla cassa');
  await press('Foto ticket');
  await sees('Foto ticket');
  await phone.page.waitForTimeout(500);
  await shot('08-ticket');
  await press('Torna alla cassa');
  await press('Altro');
  await press('Punto vendita');
  await press(/^Ordini$/);
  await press('Cassa');
  await sees('Cassa veloce');
  await shot('09-workspace');
  await press('Altro');
  await press('Français');
  await press('Raccourcis');
  await press('Caisse rapide');
  await sees('Pizzeria Vesuvio');
  await shot('10-french-small', { ...small, height: 1100 });
});
