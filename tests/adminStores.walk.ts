import assert from 'node:assert/strict';
import { requestsOf } from '../dev/circuit/areas/member/support';
import { shopsOf } from '../dev/circuit/areas/shop/shops';
import { holdUp, until } from './support/circuit';
import { openConsole, openConsoleTool } from './support/console';
import { walk } from './support/walk';

walk('an administrator approves an application, and blocks a store', async (admin) => {
  const { circuit, press, type, sees } = admin;
  await openConsole(admin);
  await openConsoleTool(admin, 'Punti vendita', 'Gestione PV');
  await sees('Nuove Candidature PV (1)');
  await press('Approva');
  await type('Motivo', 'Documenti in ordine');
  await press('Conferma');
  await sees('Candidatura approvata');

  await type('Cerca punto vendita', 'vesuvio');
  await admin.seesNo('Caffè della Cattedrale');
  await press('Blocca');
  await type('Motivo dell’intervento', 'Documento del titolare scaduto');
  await press('Conferma');
  await sees('Punto vendita bloccato');
  assert.equal(shopsOf(circuit)[0]?.enabled, false);

  // The new store has no place on the map yet.
  await openConsoleTool(admin, 'Punti vendita', 'Menu e dati PV');
  await press('Senza posizione (1)');
  await press(/^Le Fournil d’Emma/);
  await press(/^Posizione e dati/);
  await sees('Contatti');
  await admin.back();
  await press(/^Menu e prodotti/);
  await press('Nuovo Prodotto');
  await type('Nome prodotto', 'Pane di segale');
  await type('Prezzo base', '4');
  await press('Crea prodotto');
  await sees('Menu aggiornato.');
  await press('Nuovo Prodotto');
  await admin.back();
  await admin.back();
  await sees('Il nome del punto vendita si cambia da Gestione PV.');
});

walk('an administrator answers a customer, who reads it on their phone', async (admin) => {
  const { circuit, press, type, sees } = admin;
  await openConsole(admin);
  await openConsoleTool(admin, 'Operazioni', 'Supporto clienti');
  await press(/Il trasferimento non arriva/);
  await type('Risposta al cliente', 'Il trasferimento è arrivato adesso.');
  circuit.fail({ action: 'reply', kind: 'lost' });
  circuit.fail({ action: 'reply', kind: 'lost' });
  await press('Invia risposta');
  await sees('Chiara, assistenza');
  const said = () => requestsOf(circuit.person('Luca Moretti'), circuit)[0]?.items.length;
  assert.equal(said(), 2);

  // The tool is left while the next one is on its way.
  await type('Risposta al cliente', 'Buona giornata!');
  const letGo = holdUp(circuit, { action: 'reply' });
  await press('Invia risposta');
  await admin.back();
  letGo();
  await until(() => said() === 3);
  const luca = await admin.another();
  await luca.signIn('Luca Moretti');
  await luca.press('Altro');
  await luca.press('Luca Moretti');
  await luca.press('Supporto');
  await luca.press(/^Il trasferimento non arriva/);
  await luca.sees('Buona giornata!');
});
