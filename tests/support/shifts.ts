import type { Phone } from './browser';

/** The shifts of the store that somebody runs, from the tabs. */
export async function openStoreShifts({ press, sees }: Phone): Promise<void> {
  await press('Altro');
  await press('Punto vendita');
  await sees('Ordini del negozio');
  await press(/^Ordini$/);
  await press('Gestione');
  await press('Team');
  await press('Turni');
  await sees('Calendario Turni');
}

/** One part of somebody's own shifts, from the tabs. */
export async function openOwnShifts(
  { press, sees }: Phone,
  part: 'Aperti' | 'Scambi' | 'Richieste',
): Promise<void> {
  await press('Altro');
  await press('Turni');
  await press(part);
  await sees('Aggiorna turni');
}

/** Writes an offer for the days named, up to its summary. */
export async function writeOffer({ press }: Phone, days: string[]): Promise<void> {
  await press('Pubblica Turno Scoperto');
  await press('Cameriere/a');
  await press('Confermo che le informazioni di questa offerta sono ancora valide.');
  await press('Continua');
  for (const day of days) await press(day);
  await press('Continua');
  await press('Continua');
}

/** Takes what is filled in through its check and the last question. */
export async function confirm({ press }: Phone): Promise<void> {
  await press('Verifica operazione');
  await press('Conferma operazione');
}
