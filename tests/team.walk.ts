import assert from 'node:assert/strict';
import { staffOf } from '../dev/circuit/town/staff';
import { earnedOf } from '../dev/circuit/town/worked';
import { localParts } from '../src/core/formats/storeTime';
import { workMoney } from '../src/staff/hub/personalWork';
import { comesUp } from './support/comesUp';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { type Phone, walk } from './support/walk';

async function starsOf({ page }: Phone): Promise<number> {
  const tile = page.getByText(/^Stelle Totali$/).locator('xpath=../..');
  return Number(/\d+/.exec(await tile.innerText()));
}

walk(
  'a manager runs the day of a team, and its people see their hours, pay and stars follow',
  async (manager) => {
    const { circuit, press, sees, seesNo, type } = manager;
    const luca = staffOf(circuit).profiles.find(({ displayName }) => displayName === 'Luca Moretti');
    const shift = luca?.sessions.at(-1);
    assert.ok(shift);
    const worker = await manager.another();
    await worker.signIn('Luca Moretti');
    await worker.press('Altro');
    await worker.press(/^Turni/);
    await worker.press('Turni');
    await worker.sees('Turno in Corso');
    const before = await starsOf(worker);

    await manager.page.setViewportSize({ width: 360, height: 640 });
    await manager.signIn('Marco Esposito');
    await openTool(manager, 'Gestione', 'Team');
    await sees('2 presenti');
    await press('Correggi Antonio Greco');
    await comesUp(manager.page.getByText('Quante ore ha lavorato realmente?'));
    await press('5h');
    await press('Conferma e chiudi');
    await sees('Turno corretto e chiuso');

    await press('Termina Luca Moretti');
    // Each row has a button that says the same.
    await manager.page.getByLabel('Termina', { exact: true }).click();
    await sees('Turno terminato');
    await sees('1 presenti');
    await press('2 turni chiusi');
    await press('Valuta Luca Moretti');
    await type('Note valutazione', 'Sempre puntuale');
    await press('Conferma 5 stelle · 100 punti');
    await sees('Valutazione confermata: 5 stelle · 100 punti');
    assert.deepEqual([shift.reward?.stars, shift.reward?.notes], [5, 'Sempre puntuale']);

    await press('Persone');
    await press('Apri persona Luca Moretti');
    await press('Presenze');
    await sees('Allarmi Presenze');
    await sees(/^Ritardo di \d+ minuti$/);
    await sees(/ASSENTE da \d+ minuti$/);
    await manager.back();
    await sees('In servizio ora');
    await manager.back();
    await seesNo('In servizio ora');
    await sees('Ordini del negozio');

    await worker.back();
    await worker.press(/^Turni/);
    await worker.press('Turni');
    await worker.seesNo('Turno in Corso');
    assert.equal(await starsOf(worker), before + 5);
    await worker.page.getByText(`${localParts(new Date(shift.clockIn)).time} → `).click();
    await worker.sees(`Compenso registrato: ${workMoney(String(earnedOf(shift)))}`);
  },
  { at: atLunch },
);
