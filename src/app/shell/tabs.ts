import { colours } from '#/ui/theme';
import type { Tab } from './navigation';

/** The colour of each tab's icon, its marker and its label when selected. */
export const tabColours: Record<Tab | 'Tasti veloci', string> = {
  Home: '#e91b4c',
  'Tasti veloci': colours.warning,
  Ordina: colours.gold,
  Chat: colours.brand,
  Rete: colours.info,
  Wallet: colours.good,
  Gestione: colours.warning,
  Altro: colours.violet,
};

/** The tabs that have a button in the bar, in its order; "Tasti veloci" follows the first. */
export const tabsInBar = ['Home', 'Ordina', 'Chat', 'Rete', 'Altro'] as const;
