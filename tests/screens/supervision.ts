import { openStoreMissions } from '../missions';
import { screens } from '../shots';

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

screens('supervision-worker', async (manager, shot) => {
  await manager.signIn('Luca Moretti');
  const { press, sees } = manager;
  await press('Altro');
  await press('Turni');
  await shot('01-hub');
  await press('La mia supervisione');
  await sees('Luca Moretti · Inviato');
  await shot('02-own', { height: 1300 });
  await press('Apri registro');
  await sees('Storia del registro');
  await shot('03-register', { height: 3200 });
  await press('Aggiungi rettifica');
  await shot('04-amendment');
});
