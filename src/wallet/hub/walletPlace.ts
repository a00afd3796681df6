export type WalletPage = 'history' | 'earnings' | 'contacts' | 'send' | 'receive';

/** Where the member is in the wallet, and whom they chose to send points to. */
export type WalletPlace = { page: WalletPage; recipient?: string };

/** Where the back key leads from each page but the first. */
export const pageAbove = {
  history: 'history',
  earnings: 'history',
  contacts: 'history',
  send: 'contacts',
  receive: 'contacts',
} as const;

/** Sending and receiving belong to the contacts. */
export function tabOf(page: WalletPage) {
  return page === 'send' || page === 'receive' ? 'contacts' : page;
}
