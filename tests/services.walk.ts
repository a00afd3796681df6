import assert from 'node:assert/strict';
import { walk } from './support/walk';

walk('a member keeps the delivery addresses', async ({ circuit, ...phone }) => {
  const { press, sees, seesNo, type, button } = phone;
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  await press('Giulia Ferrari');
  await press('I miei indirizzi');
  await sees('Predefinito');

  await press('Aggiungi Nuovo Indirizzo');
  await press('Lavoro');
  await press('Usa Posizione Attuale');
  await sees(/^Posizione rilevata/);
  await type('Note per il fattorino', 'Terzo piano');
  circuit.fail({ path: 'personal-address', kind: 'lost' });
  await press('Salva');
  await sees(/^Nessuna risposta dal servizio/);
  await phone.restart();
  await press('Altro');
  await press('Giulia Ferrari');
  await press('I miei indirizzi');
  await press('Riprova l’operazione in sospeso');
  await seesNo('Riprova l’operazione in sospeso');
  assert.equal(await button('Modifica Lavoro').count(), 1);

  await press('Modifica Lavoro');
  await type('Note per il fattorino', 'Quarto piano');
  await press('Imposta come indirizzo predefinito');
  await press('Salva');
  await sees('Quarto piano');

  await press('Elimina Lavoro');
  await press('Elimina');
  await seesNo('Quarto piano');
  await phone.back();
  await sees('Notifiche e preferenze');
});

walk(
  'a member writes to the staff, who answer',
  async (phone) => {
    const { press, sees, seesNo, type } = phone;
    await phone.signIn('Giulia Ferrari');
    await press('Altro');
    await press('Giulia Ferrari');
    await press('Supporto');
    await press('Nuova richiesta');
    await press('Punto vendita');
    await press('Pizzeria Vesuvio');
    await type('Oggetto', 'Punti mancanti');
    await press('Crea richiesta');
    await sees('Nessun messaggio. Scrivi la tua richiesta.');
    await type('Scrivi un messaggio', 'Non vedo i punti di ieri.');
    await press('Invia');
    await sees('Non vedo i punti di ieri.');
    await phone.pass(1);
    await sees(/^Buongiorno, grazie/);
    await type('Scrivi un messaggio', 'Ieri alle 20, 38,50 €.');
    await press('Invia');
    await phone.pass(1);
    await press('4 stelle');
    await sees('Nuova richiesta');
    await seesNo('Valuta il supporto ricevuto');
  },
  { at: '2027-01-04T10:00:00Z', holdsClock: true },
);

walk('a member chooses who sees them', async ({ page, ...phone }) => {
  const { press, sees } = phone;
  await phone.signIn('Giulia Ferrari');
  await press('Altro');
  await press('Giulia Ferrari');
  await press('Chi mi vede');
  await press('Mostra il mio ultimo accesso');
  await sees('Ultimo accesso nascosto.');
  const position = page.getByRole('switch', { name: 'Condividi la mia posizione' });
  const before = await position.getAttribute('aria-checked');
  await position.click();
  await page
    .getByRole('switch', { name: 'Condividi la mia posizione', checked: before !== 'true' })
    .waitFor();
  await phone.back();
  await press('Chi mi vede');
  await page.getByRole('switch', { name: 'Mostra il mio ultimo accesso', checked: false }).waitFor();
});
