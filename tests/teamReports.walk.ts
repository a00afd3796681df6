import assert from 'node:assert/strict';
import { staffOf } from '../dev/circuit/town/staff';
import { pizzeria } from '../dev/circuit/town/stores';
import { earnedOf, minutesOf } from '../dev/circuit/town/worked';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

walk(
  'a store’s reports are read as charts and leave as CSV, and agree with what each person worked',
  async (owner) => {
    const { circuit, page, press, type, sees, seesNo } = owner;
    await owner.signIn('Marco Esposito');
    await openTool(owner, 'Gestione', 'Team');
    await press('Report');
    await sees('Presenze Giornaliere');
    await press('Mese');
    await press('Esporta CSV');
    await sees(/"Periodo: Mese Corrente"/);
    const csv = await page.getByText(/"Periodo: Mese Corrente"/).innerText();
    await press('Copia');
    await sees('📊 Report esportato!');

    const fatima = staffOf(circuit).profiles.find(({ displayName }) => displayName === 'Fatima El Idrissi');
    assert.ok(fatima && fatima.merchantId === pizzeria.id);
    const month = new Date(circuit.now()).toISOString().slice(0, 7);
    const worked = fatima.sessions.filter(
      ({ clockIn, clockOut, provenance }) => clockOut && clockIn.startsWith(month) && provenance === 'native',
    );
    const sum = (values: (number | null)[]) =>
      values.reduce<number>((total, value) => total + (value ?? 0), 0);
    const minutes = sum(worked.map(minutesOf));
    assert.ok(minutes > 0);
    const hours = (Math.round((minutes / 60) * 10) / 10).toFixed(1);
    assert.match(csv, new RegExp(`"Fatima El Idrissi","\\d+","${worked.length}","\\d+","\\d+","${hours}"`));

    await sees('Monitor Attività Staff');
    await press('Stelle Assegnate');
    await sees(/stelle a /);
    await type('Cerca attività', 'nessuno ha fatto questo');
    await sees('Nessuna attività registrata');

    await press('Persone');
    await press('Apri persona Fatima El Idrissi');
    await sees(`${Math.floor(minutes / 60)}h ${minutes % 60}m`);
    await sees(`€${(sum(worked.map(earnedOf)) / 100).toFixed(2)}`);
    await press('Apri Report');
    await sees('Presenze Giornaliere');
    await seesNo('Storico Turni');
  },
  { at: atLunch },
);
