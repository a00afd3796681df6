import { colours } from '#/ui/theme';

/** The named colours of the home's blocks. */
export const nb = {
  card: '#171c26',
  border: '#2a3240',
  primary: colours.brand,
  muted: '#9aa3b2',
  fg: colours.text,
  cardA20: 'rgba(23,28,38,0.2)',
  cardA40: 'rgba(23,28,38,0.4)',
  borderA40: 'rgba(42,50,64,0.4)',
  borderA50: 'rgba(42,50,64,0.5)',
  // These two are the border's colour too, whatever their names say.
  mutedA40: 'rgba(42,50,64,0.4)',
  mutedA50: 'rgba(42,50,64,0.5)',
  primaryA10: 'rgba(230,30,75,0.1)',
} as const;
