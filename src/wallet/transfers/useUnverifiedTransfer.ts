import { useEffect, useEffectEvent } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { transferStore } from './pendingTransfer';
import { readTransferAccount, type Sender, toVerify } from './sending';
import { tellTransfer } from './tellTransfer';
import type { PendingTransfer } from './transfers';

/** The first screen goes first. */
const startMs = 1_000;

async function keptTransfer(sender: Sender): Promise<PendingTransfer | null> {
  const { memberId } = await readTransferAccount(sender);
  return transferStore(sender.origin, memberId).restore();
}

/**
 * Should the app have ended while points were on their way, their sender learns at the next start that nobody
 * knows what became of them. Without a sender there is nothing to tell.
 */
export function useUnverifiedTransfer(
  sender: Partial<Sender>,
  isTransferOpen: boolean,
  openTransfer: () => void,
): void {
  const { origin, getToken } = sender;
  const { t } = useAppPreferences();
  const tell = useEffectEvent((transfer: PendingTransfer) => {
    if (isTransferOpen) return;
    tellTransfer({ transfer, message: toVerify, isOpen: true }, t, [
      { text: t('Più tardi'), style: 'cancel' },
      { text: t('Apri'), onPress: openTransfer },
    ]);
  });

  useEffect(() => {
    if (!origin || !getToken) return;
    let isCurrent = true;
    const timer = setTimeout(() => {
      keptTransfer({ origin, getToken }).then(
        (transfer) => void (transfer && isCurrent && tell(transfer)),
        // The transfer's own screen says what stands in its way.
        () => {},
      );
    }, startMs);
    return () => {
      isCurrent = false;
      clearTimeout(timer);
    };
  }, [origin, getToken]);
}
