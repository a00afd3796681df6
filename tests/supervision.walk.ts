import { fillIn, openOwnMission, openStoreMissions } from './support/missions';
import { walk } from './support/walk';

walk(
  'a mission goes from its manager to the worker, who signs it, and back as an anomaly',
  async (manager) => {
    await manager.signIn('Marco Esposito');
    await openStoreMissions(manager);
    await manager.page
      .getByRole('button', { name: 'Assegna missione', exact: true })
      .and(manager.page.locator(':not([aria-disabled=true])'))
      .click();
    await manager.press('Verifica operazione');
    await manager.press('Conferma operazione');
    await manager.sees('Luca Moretti · Da compilare');

    const worker = await manager.another();
    await worker.signIn('Luca Moretti');
    await openOwnMission(worker);
    await worker.press('Ho letto la guida');
    await worker.press('Conferma operazione');
    await worker.sees(/^Guida confermata: /);
    await fillIn(worker);
    await worker.press('Riepilogo e invio');
    await worker.sees('Il frigorifero segna 9 °C.');
    await worker.press('Home');
    await worker.sees(/^Modifiche non salvate/);
    worker.circuit.fail({ action: 'submit', kind: 'lost' });
    await worker.press('Confermo la dichiarazione e invio');
    await worker.sees(/^Esito non confermato/);
    await worker.press('Riprendi richiesta conservata');
    await worker.sees('Luca Moretti · Inviato con anomalie');

    await manager.press('Aggiorna supervisione');
    await manager.sees('Luca Moretti · Inviato con anomalie');
    await manager.press('Anomalie');
    await manager.sees('Il frigorifero segna 9 °C.');
    await manager.page.getByRole('button', { name: 'Gestisci anomalia' }).first().click();
    await manager.press('Risolta');
    await manager.type('Motivo e nota', 'Guarnizione cambiata.');
    await manager.press('Verifica operazione');
    await manager.press('Conferma operazione');
    await manager.sees('Frigoriferi e attrezzature · Risolta');
    await manager.press('Storia del punto vendita');
    await manager.sees('Guarnizione cambiata.');
    for (const step of ['Registro inviato', 'Guida confermata', 'Missione assegnata'])
      await manager.sees(step);
  },
);
