import { type Phone, walk } from './walk';

/** Opens the missions of the store that somebody runs. */
export async function openStoreMissions({ press, sees }: Phone): Promise<void> {
  await press('Altro');
  await press('Punto vendita');
  await sees('Ordini del negozio');
  await press('Ordini');
  await press('Gestione');
  await press('Controllo PV');
  await sees('Sessioni aperte');
}

/** Opens the mission of the shift that somebody works, from their time clock. */
export async function openOwnMission({ press, sees }: Phone): Promise<void> {
  await press('Altro');
  await press('Timbro');
  await press('Apri la missione di questo turno');
  await sees('Registro di supervisione');
}

/** Answers everything, with one refrigerator that is too warm. */
export async function fillIn({ page, press, type }: Phone): Promise<void> {
  await press('Compila il registro');
  const answers = (name: string) => page.getByRole('button', { name, exact: true });
  await answers('Fatto').first().waitFor();
  for (const done of await answers('Fatto').all()) await done.click();
  await answers('Non fatto').nth(4).click();
  await type('Problema riscontrato', 'Il frigorifero segna 9 °C.');
  await type('Intervento o segnalazione', 'Merce spostata.');
  await press('Responsabile PV');
}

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
    await manager.sees('Réfrigérateurs et équipements · Risolta');
    await manager.press('Storia del punto vendita');
    await manager.sees('Guarnizione cambiata.');
    for (const step of ['Registro inviato', 'Guida confermata', 'Missione assegnata'])
      await manager.sees(step);
  },
);
