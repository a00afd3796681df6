import assert from 'node:assert/strict';
import { type Phone, walk } from './walk';

const esito =
  'Esito da verificare. Aggiorna questa sezione: una richiesta già completata non viene duplicata.';

/** Opens a document, scrolls to its end as a finger would, and confirms it. */
async function readToTheEnd({ page, press, button, sees }: Phone, name: RegExp) {
  await press(name);
  await sees('Scorri fino alla fine per confermare la lettura.');
  assert.equal(await button('Ho letto e compreso').isDisabled(), true);
  await page.getByText(/^1\. /).hover();
  await page.mouse.wheel(0, 20_000);
  await press('Ho letto e compreso');
}

async function acceptDocuments(phone: Phone) {
  await readToTheEnd(phone, /^Leggi privacy/);
  await readToTheEnd(phone, /^Leggi termini/);
  await phone.press('Accetto la privacy indicata');
  await phone.press('Accetto i termini indicati');
}

async function holds({ page }: Phone, fields: Record<string, string>) {
  for (const [label, text] of Object.entries(fields)) {
    assert.equal(await page.getByLabel(label, { exact: true }).filter({ visible: true }).inputValue(), text);
  }
}

walk('a new person becomes a member, past every refusal, and types nothing twice', async (phone) => {
  const { circuit, press, type, sees } = phone;
  await phone.signIn('Davide Conti');
  await type('Nome', 'Davide');
  await type('Cognome', 'Conti');
  await type('Telefono', '0470 99 88 77');
  circuit.fail({ path: 'identity-enrollment', kind: 'lost' });
  await press('Continua');
  await sees(esito);
  await holds(phone, { Nome: 'Davide', Cognome: 'Conti', Telefono: '0470 99 88 77' });
  await press('Continua');

  await press('Rete');
  await sees('Il tuo profilo nel circuito non è ancora attivo.');
  await press('Verifica il tuo profilo');
  await type('Codice invito facoltativo', 'NESSUNO');
  await sees('Codice non trovato. Chiedi un nuovo invito; lo sponsor non viene sostituito.');

  await type('Telefono', circuit.person('Giulia Ferrari').phone as string);
  await press('Verifica il numero');
  await sees(/^Questo numero è già collegato a un’altra posizione ZEFO/);
  await type('Telefono', '0470 99 88 77');
  await press('Verifica il numero');
  await type('Codice SMS', '000000');
  await press('Conferma il codice');
  await sees('Codice non corretto o scaduto. Controlla l’SMS o chiedine uno nuovo.');
  await type('Codice SMS', '123456');
  await press('Conferma il codice');
  await sees('Numero verificato.');

  await acceptDocuments(phone);
  await press('Entra nel circuito ZEFO');
  await sees('Controlla il codice invito e i consensi. Nessuna iscrizione eseguita.');
  await holds(phone, { 'Codice invito facoltativo': 'NESSUNO', Telefono: '0470 99 88 77' });

  await type('Codice invito facoltativo', 'GIULIA');
  await sees('Giulia Ferrari (@giulia.ferrari)');
  circuit.fail({ action: 'enroll', kind: 'lost' });
  await press('Entra nel circuito ZEFO');
  await sees(esito);
  await holds(phone, { 'Codice invito facoltativo': 'GIULIA', Telefono: '0470 99 88 77' });
  await press('Verifica il tuo profilo');
  await sees('Registrazione confermata. Nessun bonus per la sola iscrizione.');
  await sees('Livello raggiunto');
  assert.equal(circuit.person('Davide Conti').phone, '+32470998877');

  await press('Home');
  await press('Rete');
  await sees('Davide Conti');
  await phone.seesNo('Iscrizione e inviti');
});

walk(
  'an invitation opened before the sign-in waits in the enrolment, and is gone after it',
  async (phone) => {
    const { press, type, sees } = phone;
    await sees('Invito ricevuto: GIULIA. Verrà conservato durante l’accesso.');
    await phone.signIn('Lucía Torres');
    await sees('Hai un invito: completa il tuo profilo e ti porto subito a confermarlo.');
    await type('Nome', 'Lucía');
    await type('Cognome', 'Torres');
    await type('Telefono', '+39 320 123 4567');
    await press('Continua');

    await press('Verifica il tuo profilo');
    await sees('Giulia Ferrari (@giulia.ferrari)');
    await press(/^Leggi privacy/);
    await phone.back();
    assert.equal(await phone.button('Accetto la privacy indicata').isDisabled(), true);
    await acceptDocuments(phone);
    await type('Telefono', '+39 320 123 4567');
    await press('Verifica il numero');
    await sees('Numero disponibile.');
    await press('Entra nel circuito ZEFO');
    await sees('Sponsor personale: Giulia Ferrari (@giulia.ferrari)');
    await press('Mostra il mio codice invito');
    await press('Condividi invito');
    await sees(/^Ordino su ZEFO e ogni ordine mi ridà punti/);
    await press('Chiudi');

    await phone.page.reload();
    await press('Rete');
    await sees('Lucía Torres');
    await phone.seesNo('Iscrizione e inviti');
  },
  { link: 'https://invito.zefo.test/accedi?ref=GIULIA' },
);
