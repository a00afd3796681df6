import assert from 'node:assert/strict';
import { driversOf } from '../dev/circuit/town/drivers';
import { staffOf } from '../dev/circuit/town/staff';
import { pizzeria } from '../dev/circuit/town/stores';
import { atLunch } from './support/shopOrders';
import { openTool } from './support/storeTool';
import { walk } from './support/walk';

walk(
  'an owner takes a driver on, sets a rate, reads earnings and kilometres, clocks a worker and shares the hours',
  async (phone) => {
    const { circuit, page, press, sees, type, back } = phone;
    const driver = (name: string) =>
      driversOf(circuit).find((one) => one.merchantId === pizzeria.id && one.name === name);
    await page.context().grantPermissions(['camera', 'notifications', 'geolocation']);
    await phone.signIn('Marco Esposito');
    await openTool(phone, 'Gestione', 'Driver');

    await press(/^Approva driver/);
    await press('Approva Yanis Leroy');
    await sees('Operazione confermata. Stato aggiornato.');
    assert.equal(driver('Yanis Leroy')?.status, 'approved');
    await back();

    await press('Leggi QR e approvazioni');
    await press(/^Karim Benali · /);
    await press('A chilometro');
    await type('Tariffa driver in euro', '0,40');
    await press('Confermo identità e tariffa: abilita');
    await sees('Driver abilitato e tariffa salvata.');
    assert.deepEqual(driver('Karim Benali')?.pay, { mode: 'per_km', rateMinor: 40 });
    await press(/^Karim Benali · /);
    await press('Guadagni e storico di questo driver');
    await sees('Guadagno di oggi');
    await back();

    await press('Tutti i driver · storico · Team e QR');
    await press('Team / timbratura QR');
    const emma = staffOf(circuit).profiles.find(({ displayName }) => displayName === 'Emma Dubois');
    assert.ok(emma);
    await phone.pointCameraAt(JSON.stringify({ type: 'employee', profile_id: emma.profileId }));
    await press('Entrata QR');
    await sees('Entrata registrata');
    assert.equal(emma.sessions.at(-1)?.clockOut, null);
    await press('Condividi riepilogo ore Nowjob');
    await sees(/Emma Dubois\s\d+\s[\d.]+\s1/);
    await press('Chiudi');
    await back();
    await back();

    await press('Report Km');
    await press('Sempre');
    await sees('Paolo Rinaldi');
    await back();
    await press('Storico');
    await sees('Guadagno di oggi');
  },
  { at: atLunch },
);
