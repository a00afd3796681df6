import { assign } from '../../dev/circuit/areas/supervision/missions';
import { missionsOf } from '../../dev/circuit/areas/supervision/storeMissions';
import { openSession, staffOf } from '../../dev/circuit/town/staff';
import type { Phone } from '../support/browser';
import { fillIn, openOwnMission, openStoreMissions } from '../support/missions';
import { screens } from '../support/shots';

screens('supervision', async (manager, shot) => {
  const { page, press, type, sees } = manager;
  await manager.signIn('Marco Esposito');
  await openStoreMissions(manager);
  await shot('01-registers');
  await shot('02-registers-whole', { height: 2600 });
  await press('Anomalie');
  await shot('03-issues');
  await press('Gestisci anomalia');
  await type('Motivo e nota', 'Guarnizione cambiata.');
  await shot('04-issue', { height: 1100 });
  await press('Verifica operazione');
  await sees('Conferma operazione');
  await shot('05-confirmation');
  await press('Annulla conferma');
  await press('Annulla');
  await press('Supervisori');
  await shot('06-supervisors', { height: 1500 });
  await press('Checklist e guida');
  await press('Modifica checklist e guida');
  await shot('07-checklist', { height: 1700 });
  await press('Annulla');
  await press('Storia del punto vendita');
  await shot('08-history', { height: 1700 });
  await press('Registri');
  await page
    .getByRole('button', { name: 'Assegna missione', exact: true })
    .and(page.locator(':not([aria-disabled=true])'))
    .click();
  await shot('09-assignment');
  await press('Verifica operazione');
  await press('Conferma operazione');
  await sees('Luca Moretti · Da compilare');
});

/** The mission that his manager gives Luca for the shift that he works. */
function assignToLuca({ circuit }: Phone): void {
  const luca = staffOf(circuit).profiles.find(({ displayName }) => displayName === 'Luca Moretti');
  const session = luca && openSession(luca);
  if (!session) throw new Error('Luca is not at work.');
  const manager = { actorId: circuit.person('Marco Esposito').userId, at: new Date().toISOString() };
  assign(missionsOf(luca.merchantId, circuit), luca, session, '', manager);
}

screens('supervision-worker', async (phone, shot) => {
  const { circuit, press, sees, signIn } = phone;
  assignToLuca(phone);
  await signIn('Luca Moretti');
  await openOwnMission(phone);
  await sees('Ho letto la guida');
  await shot('01-mission', { height: 1500 });
  await press('Ho letto la guida');
  await press('Conferma operazione');
  await sees(/^Guida confermata: /);
  await fillIn(phone);
  await shot('02-answers', { height: 2400 });
  await press('Riepilogo e invio');
  await shot('03-declaration', { height: 1500 });
  circuit.fail({ action: 'submit', kind: 'lost' });
  await press('Confermo la dichiarazione e invio');
  await sees(/^Esito non confermato/);
  await shot('04-unanswered', { height: 1300 });
  await press('Riprendi richiesta conservata');
  await sees('Luca Moretti · Inviato con anomalie');
  await press('Aggiungi rettifica');
  await shot('05-amendment');
});

screens('supervision-small-french', async (phone, shot) => {
  const small = { width: 360, height: 1600 };
  assignToLuca(phone);
  await phone.signIn('Luca Moretti');
  await phone.press('Altro');
  await phone.press('Français');
  await phone.press('Services');
  await phone.press('Pointer la sortie');
  await phone.press(/^Luca Moretti/);
  await phone.press('Ouvrir la mission de ce service');
  await phone.sees('J’ai lu le guide');
  await shot('01-register', small);
});
