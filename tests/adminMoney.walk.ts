import assert from 'node:assert/strict';
import { homeSettings } from '../dev/circuit/areas/home/settings';
import { type Shop, shopsOf } from '../dev/circuit/areas/shop/shops';
import { stockOf } from '../dev/circuit/areas/shop/stock';
import { holdUp, until } from './support/circuit';
import { comesUp } from './support/comesUp';
import { openConsole, openConsoleTool } from './support/console';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

walk(
  'a store asks for points, and an administrator credits them once though the answer gets lost',
  async (owner) => {
    const { circuit } = owner;
    await owner.signIn('Marco Esposito');
    await openTool(owner, 'Crescita', 'Stock');
    await owner.press('Acquista punti');
    await owner.type('Quantità punti stock', '5000');
    await owner.press('Richiedi ricarica manuale');
    await owner.sees('5000 punti · 60,50 € · In verifica');
    const shop = shopsOf(circuit)[0] as Shop;
    const before = stockOf(shop, circuit);

    const admin = await owner.another();
    await openConsole(admin);
    await openConsoleTool(admin, 'Finanza e crescita', 'Acquisti Coin');
    await admin.sees('1 in attesa');
    await admin.press('Accredito manuale');
    await comesUp(admin.button('Conferma accredito'));
    await admin.type('Motivo dell’intervento', 'Bonifico ricevuto oggi');
    circuit.fail({ action: 'approve', kind: 'lost' });
    await admin.press('Conferma accredito');
    await admin.sees('Ricarica verificata, accreditata e registrata');
    assert.equal(stockOf(shop, circuit), before + 5_000);

    await openConsoleTool(admin, 'Sistema', 'Registro azioni');
    await admin.sees('Bonifico ricevuto oggi');
  },
  { at: atLunch },
);

walk('an administrator publishes a discount, changes it and puts it away', async (admin) => {
  const { circuit, press, type, sees, seesNo } = admin;
  await openConsole(admin);
  await openConsoleTool(admin, 'Finanza e crescita', 'Promozioni');
  await press('+ Nuovo codice sconto');
  await type('Codice', 'carnevale 27');
  await press('Salva');
  await sees('Il titolo è obbligatorio.');
  await type('Titolo', 'Carnevale in pizzeria');
  await type('Sconto %', '12,5');
  await press('Pizza');
  await press('Pizzeria Vesuvio');
  circuit.fail({ action: 'command', kind: 'lost' });
  circuit.fail({ action: 'command', kind: 'lost' });
  await press('Salva');
  await sees('Esito non ricevuto. Aggiorna l’elenco prima di riprovare.');
  await press('Salva');
  await sees('Creato.');
  await sees('12.5% · usi 0');
  assert.equal(await admin.page.getByText('CARNEVALE27').count(), 1);

  await admin.page.getByRole('button', { name: 'Disattiva', exact: true }).first().click();
  await sees('Disattivato.');
  await admin.page.getByRole('button', { name: 'Archivia', exact: true }).first().click();
  await type('Motivo', 'Creato per prova');
  await press('Conferma archiviazione');
  await sees('Archiviato.');
  await seesNo('CARNEVALE27');
});

walk('an administrator closes a delivery problem, repairs the matrix and changes the home', async (admin) => {
  const { circuit, press, type, sees, seesNo, button } = admin;
  await openConsole(admin);
  await openConsoleTool(admin, 'Operazioni', 'Problemi consegna');
  await type('Cerca segnalazioni', 'citofono');
  await press('Risolvi');
  await type('Come è stato risolto', 'Cliente richiamato, consegna rifatta');
  await press('Conferma risoluzione');
  await sees('Segnalazione chiusa.');
  await sees('Nessuna segnalazione da gestire');

  await openConsoleTool(admin, 'Sistema', 'Manutenzione matrice');
  await press('Prepara correzione');
  await type('Motivo della correzione', 'Contatori fermi a ieri');
  await press('Conferma correzione');
  await sees(/^Correzione eseguita/);
  await seesNo('Correggi i dati');

  await openConsoleTool(admin, 'Sistema', 'Configurazione Home');
  await press('Mappa dei negozi');
  // Confirmed, and the tool left at once.
  const letGo = holdUp(circuit, { action: 'homeSave' });
  await press('Salva modifiche');
  await admin.back();
  await sees('Azioni frequenti');
  await button('Aggiorna').waitFor();
  letGo();
  await until(() => !homeSettings(circuit).show_stores_map);
});
