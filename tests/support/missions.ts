import type { Phone } from './browser';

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
  await press('Turni');
  await press('Timbra Uscita');
  await press(/^Luca Moretti/);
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
