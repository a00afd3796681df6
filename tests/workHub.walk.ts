import assert from 'node:assert/strict';
import { clockQr } from '../dev/circuit/town/clockQr';
import { staffOf } from '../dev/circuit/town/staff';
import { pizzeria } from '../dev/circuit/town/stores';
import { applicant, openPeople } from './support/applicants';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { type Phone, walk } from './support/walk';

async function takeIn(owner: Phone) {
  await owner.signIn('Marco Esposito');
  await openPeople(owner);
  await owner.press('Aggiungi persona');
  await owner.type('Nome completo *', 'Giulia F.');
  await owner.type('Tariffa oraria (€)', '14,50');
  await owner.press('Verifica dati persona');
  await owner.press('Conferma operazione');
  await owner.press('Approva Giulia Ferrari');
  await owner.press('Collega al profilo esistente Giulia F.');
  await owner.press('Verifica decisione');
  await owner.press('Ho verificato la persona e l’account');
  await owner.press('Conferma operazione');
  await owner.sees('Operazione confermata. Stato aggiornato.');
}

walk('whoever was just taken into a team opens the work hub, and clocks in at once', async (newcomer) => {
  const { circuit, page, press, sees } = newcomer;
  const { accountId } = applicant(circuit);
  await page.context().grantPermissions(['camera', 'geolocation', 'notifications']);
  await newcomer.signIn('Giulia Ferrari');
  await press('Altro');
  await press(/^Turni/);
  await sees('Nessun punto vendita operativo collegato a questo account.');
  await takeIn(await newcomer.another());

  await press('Scansiona QR per Timbro');
  await press(/^Giulia Ferrari/);
  await press('Ho letto e accetto');
  await sees('Operazione confermata. Stato aggiornato.');
  await newcomer.pointCameraAt(clockQr(pizzeria, circuit.now()).storeQr);
  await press('Scansiona QR per Timbro');
  await press('Conferma timbratura');
  await sees('Turno in corso');
  const joined = staffOf(circuit).profiles.find(({ userId }) => userId === accountId);
  assert.deepEqual(
    joined?.sessions.map(({ clockOut }) => clockOut),
    [null],
  );

  for (const place of ['Seleziona il tuo profilo e punto vendita', 'Ore Totali', 'GESTIONE OPERATIVA']) {
    await newcomer.back();
    await sees(place);
  }
  await press('Giulia Ferrari');
  await press('Lavoro e app');
  await press('I miei turni');
  await sees('Turno in corso');
  await newcomer.back();
  await sees('Gestione rapida');
});

walk(
  'a shift earns while it runs, and ends on its worker’s screen when the manager ends it',
  async (worker) => {
    const { press, sees, seesNo, back } = worker;
    await worker.signIn('Luca Moretti');
    await press('Altro');
    await press('Avvia servizio');
    await press('Il mio turno');
    const earned = async () => {
      const row = worker.page.getByText('Guadagno stimato').locator('xpath=..');
      return Number(/€([\d.]+)/.exec(await row.innerText())?.[1]);
    };
    await sees('Guadagno stimato');
    const before = await earned();
    await worker.pass(30);
    await sees('Guadagno stimato');
    assert.equal((await earned()).toFixed(2), (before + 7.6).toFixed(2));

    const manager = await worker.another();
    await manager.signIn('Marco Esposito');
    await openTool(manager, 'Gestione', 'Team');
    await manager.press('Termina Luca Moretti');
    await manager.page.getByLabel('Termina', { exact: true }).click();
    await manager.sees('Turno terminato');
    await seesNo('Guadagno stimato');
    await sees('Pronto per iniziare?');

    await press('Richieste');
    await sees('Candidati per un Turno');
    await back();
    await sees('GESTIONE OPERATIVA');
  },
  { at: atLunch, holdsClock: true },
);
