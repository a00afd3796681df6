import type { Phone } from './walk';

/** Writes a campaign up to its last step. */
export async function writeCampaign({ press, type, sees }: Phone) {
  await press('Nuova Campagna');
  await type('Nome Campagna', 'Pizza del lunedì');
  await press('Avanti →');
  await press('Avanti →');
  await press('Avanti →');
  await type('Titolo Annuncio', 'Lunedì pizza a 5 euro');
  await type('Descrizione', 'Margherita o marinara, fino alle 22.');
  await press('Avanti →');
  await sees('Stima: ~100 impressioni');
}
