import { hexadecimal } from '#/core/kept/hexadecimal';
import { isUnsound, keptAt } from '#/core/kept/kept';
import { type CommandStore, keptCommand } from '#/core/kept/keptCommand';
import { apiOrigin } from '#/core/requests/origin';
import { deleteItem, getItem, setItem } from '#/platform/secureStorage';
import { type PendingTransfer, restoredTransfer } from './transfers';

/** The key in the phone's keystore, for one member in one circuit. */
export function pendingTransferKey(origin: string, memberId: string): string {
  if (apiOrigin(origin) !== origin || !/^[0-9a-f-]{36}$/.test(memberId)) {
    throw new Error('INVALID_STORAGE_SCOPE');
  }
  return `zefo-transfer-v2-${hexadecimal(origin, 2)}-${memberId}`;
}

/** Names what went wrong with the phone's keystore, unless what lies there is the trouble. */
const failingAs = (code: string) => (failure: unknown) => {
  throw isUnsound(failure) ? failure : new Error(code);
};

/**
 * Where a member's transfer is kept until the circuit has confirmed it or refused it for good. There is one at a
 * time: a screen that comes with another is refused, and finds the first.
 */
export function transferStore(origin: string, memberId: string): CommandStore<PendingTransfer> {
  const key = pendingTransferKey(origin, memberId);
  const olderKey = `zefo-transfer-${new URL(origin).hostname}-${memberId}`;

  async function read() {
    const stored = await getItem(key);
    if (stored !== null) return restoredTransfer(stored, memberId);
    // An earlier version of the app may have sent what lies there, in a form that is not known any more.
    if ((await getItem(olderKey)) !== null) throw new Error('LEGACY_PENDING_TRANSFER');
    return null;
  }

  const kept = keptAt<PendingTransfer>(key, {
    read: () => read().catch(failingAs('TRANSFERS_UNAVAILABLE')),
    write: (pending) => setItem(key, JSON.stringify(pending)).catch(failingAs('STORAGE_UNAVAILABLE')),
    remove: () => deleteItem(key),
    check: (pending) => restoredTransfer(JSON.stringify(pending), memberId),
  });
  return keptCommand(kept, 'OTHER_TRANSFER_KEPT');
}
