import assert from 'node:assert/strict';
import { type Transfer, transfersOf } from '../dev/circuit/town/ledger';
import { type Member, memberOf } from '../dev/circuit/town/members';
import { holdUp } from './support/circuit';
import { openContacts, openTransfer, openTransferAgain } from './support/transfers';
import { type Phone, walk } from './support/walk';

const marco = 'c72f5b19-6ea4-4038-8d1c-5092be7fa402';

/** What Giulia has sent since her phone was opened, the latest first. */
function sentFrom({ circuit }: Phone): () => Pick<Transfer, 'recipientId' | 'points'>[] {
  const giulia = memberOf(circuit.person('Giulia Ferrari'), circuit) as Member;
  const before = transfersOf(giulia, circuit).length;
  return () => {
    const transfers = transfersOf(giulia, circuit);
    return transfers
      .slice(0, transfers.length - before)
      .map(({ recipientId, points }) => ({ recipientId, points }));
  };
}

async function confirm({ press, sees }: Phone): Promise<void> {
  await press('Verifica destinatario');
  await sees('Marco Esposito');
  await press('Conferma invio');
}

walk('points go to a member whose code is typed, scanned or found among the contacts', async (phone) => {
  const { page, press, type, sees } = phone;
  const sent = sentFrom(phone);
  await phone.signIn('Giulia Ferrari');
  const other = await phone.another();
  await other.signIn('Marco Esposito');

  await openTransfer(phone);
  await type('Codice ZEFO del destinatario', marco.toUpperCase());
  await press('Invia 100 punti');
  await confirm(phone);
  await sees('Trasferimento completato');
  await press('Torna indietro');

  await openTransferAgain(phone);
  await page.context().grantPermissions(['camera']);
  await phone.pointCameraAt(marco);
  await press('Scansiona QR destinatario');
  await page
    .getByLabel('Codice ZEFO del destinatario')
    .and(page.locator(`[value="${marco}"]`))
    .waitFor();
  await press('Invia 500 punti');
  await confirm(phone);
  await sees('Trasferimento completato');

  await openContacts(phone);
  await type('Cerca contatti', 'marco esp');
  await press('Invia punti a Marco Esposito');
  await type('Punti da inviare', '7');
  await confirm(phone);
  await sees('Trasferimento completato');
  const to = (points: bigint) => ({ recipientId: marco, points });
  assert.deepEqual(sent(), [to(7n), to(500n), to(100n)]);

  await other.press('Altro');
  await other.press(/^Notifiche/);
  await other.sees('Hai ricevuto 500 Nubix');
});

walk(
  'points are sent once though the answer is lost and the app killed, and the phone forgets them then',
  async (phone) => {
    const { circuit, page, press, type, sees, seesNo } = phone;
    const sent = sentFrom(phone);
    await phone.signIn('Giulia Ferrari');
    await openTransfer(phone);
    let letGo = () => {};
    for (const [times, kind] of (['unreachable', 'lost', 'late'] as const).entries()) {
      await type('Codice ZEFO del destinatario', marco);
      await press('Invia 500 punti');
      if (kind === 'late') letGo = holdUp(circuit, { action: 'send' });
      else circuit.fail({ action: 'send', kind });
      await confirm(phone);
      if (kind !== 'late') await sees(/^Esito da verificare/);
      await phone.restart();
      await sees(/^Marco Esposito: 500 punti/);
      await press('Apri');
      await sees('Un invio è da verificare. Recupera il suo esito prima di crearne un altro.');
      await press('Verifica e riprova lo stesso invio');
      await sees('Trasferimento completato');
      assert.equal(sent().length, times + 1);
      const kept = await page.evaluate(() =>
        Object.keys(localStorage).filter((key) => key.includes('transfer')),
      );
      assert.deepEqual(kept, []);
      await press('Torna indietro');
      await openTransferAgain(phone);
    }
    letGo();
    await page.waitForTimeout(300);
    assert.equal(sent().length, 3);
    await seesNo('Verifica e riprova lo stesso invio');
  },
);
