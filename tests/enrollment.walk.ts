import assert from 'node:assert/strict';
import { acceptDocuments } from './support/documents';
import { type Phone, walk } from './support/walk';

const esito =
  'Esito da verificare. Aggiorna questa sezione: una richiesta già completata non viene duplicata.';

/** The circuit does what the next such command asks, and a gateway on the way back loses its reply. */
function loseReply({ circuit }: Phone, path: string, action?: string) {
  const { answer } = circuit;
  circuit.answer = async (call) => {
    const reply = await answer(call);
    if (!call.path.endsWith(path) || call.body.action !== action) return reply;
    circuit.answer = answer;
    return { status: 502, type: 'text/html', body: '<h1>502 Bad Gateway</h1>' };
  };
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
  loseReply(phone, 'identity-enrollment');
  await press('Continua');
  await sees('Il servizio non ha risposto in tempo. Riprova.');
  await holds(phone, { Nome: 'Davide', Cognome: 'Conti', Telefono: '0470 99 88 77' });
  await press('Continua');

  await press('Rete');
  await sees('Il tuo profilo nel circuito non è ancora attivo.');
  // The roles were refused before there was a profile, and are asked for again.
  await phone.seesNo('Tasti veloci');
  await press('Verifica il tuo profilo');
  await type('Codice invito facoltativo', 'NESSUNO');
  await sees('Codice non trovato. Chiedi un nuovo invito; lo sponsor non viene sostituito.');

  await type('Telefono', circuit.person('Giulia Ferrari').phone as string);
  await press('Verifica il numero');
  await sees(/^Questo numero è già collegato a un’altra posizione ZEFO/);
  await type('Telefono', '0470 99 88 77');
  await press('Verifica il numero');
  // The field for the code comes up below the screen's edge, and is ready to be written in.
  await phone.page.locator('[aria-label="Codice SMS"]:focus').waitFor();
  await phone.page.keyboard.type('000000');
  await press('Conferma il codice');
  await sees('Codice non corretto o scaduto. Controlla l’SMS o chiedine uno nuovo.');
  await type('Codice SMS', '123456');
  await press('Conferma il codice');
  await sees('Numero verificato.');

  await press('Chat');
  await press('Rete');
  await sees('Numero verificato.');
  await holds(phone, { 'Codice invito facoltativo': 'NESSUNO', Telefono: '0470 99 88 77' });
  await acceptDocuments(phone);
  await press('Entra nel circuito ZEFO');
  await sees('Controlla il codice invito e i consensi. Nessuna iscrizione eseguita.');
  await holds(phone, { 'Codice invito facoltativo': 'NESSUNO', Telefono: '0470 99 88 77' });

  await type('Codice invito facoltativo', 'GIULIA');
  await sees('Giulia Ferrari (@giulia.ferrari)');
  loseReply(phone, 'network-enrollment', 'enroll');
  await press('Entra nel circuito ZEFO');
  await sees(esito);
  await holds(phone, { 'Codice invito facoltativo': 'GIULIA', Telefono: '0470 99 88 77' });
  await press('Verifica il tuo profilo');
  await sees('Registrazione confermata. Nessun bonus per la sola iscrizione.');
  await sees('La tua rete');
  assert.equal(circuit.person('Davide Conti').phone, '+32470998877');

  await press('Home');
  await press('Rete');
  await sees('La tua rete');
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

    await press('Home');
    await press('Rete');
    await sees('La tua rete');
    await phone.seesNo('Iscrizione e inviti');
  },
  { link: 'https://invito.zefo.test/accedi?ref=GIULIA' },
);
