import type { Tab } from './navigation';

/** The colour of each tab's icon, its marker and its label when selected. */
export const tabColours: Record<Tab | 'Tasti veloci', string> = {
  Home: '#e91b4c',
  'Tasti veloci': '#fb923c',
  Ordina: '#f5bf38',
  Chat: '#e61e4b',
  Rete: '#629de8',
  Wallet: '#41c99a',
  Gestione: '#fb923c',
  Altro: '#a78bfa',
};

/** The tabs that have a button in the bar, in its order; "Tasti veloci" follows the first. */
export const tabsInBar = ['Home', 'Ordina', 'Chat', 'Rete', 'Altro'] as const;
