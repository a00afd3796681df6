import { useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import type { MemberView } from '#/member/memberFormat';
import type { HistorySubject } from '../history/useHistory';
import { readWalletScreen } from '../walletService';

export type WalletSubject = Omit<HistorySubject, 'initial'>;

const interval = 30_000;

/** What the wallet's screen shows, read again silently while it is open. */
export function useWalletScreen({ origin, getToken, orderId }: WalletSubject) {
  const [asked, setAsked] = useState(0);
  const [isHistoryInUse, setHistoryInUse] = useState(false);
  const { value, failure, loading, refresh } = useReading({
    about: [origin, getToken, orderId],
    again: [asked],
    read: async (signal) => ({ ...(await readWalletScreen(origin, getToken, signal, orderId)), asked }),
    every: interval,
    afterFailure: 'drop',
    whenSilent: 'leave',
  });
  const points = value?.me.balancePoints;
  // A refresh that fails takes away what it should have renewed, not the transfer or the code that somebody is at.
  const me = useHeldWhile(value === undefined, value?.me);
  const historyPoints = useHeldWhile(isHistoryInUse, points);
  return {
    screen: value,
    memberId: me?.memberId,
    ...balancesOf(me),
    /**
     * What the screen is made of begins anew with each edition: when somebody has asked for it, or the balance
     * is another. A reading that brings neither moves nothing.
     */
    edition: `${value?.asked} ${points}`,
    /** The history waits for its next one while somebody reads or looks for something in it. */
    historyEdition: `${value?.asked} ${historyPoints}`,
    onHistoryUse: setHistoryInUse,
    failure,
    loading,
    readAnew: () => setAsked((times) => times + 1),
    refresh,
  };
}

/** The value as it was when the hold began, until that ends. */
function useHeldWhile<T>(isHeld: boolean, value: T): T {
  const [held, hold] = useState(value);
  if (!isHeld && held !== value) hold(value);
  return isHeld ? held : value;
}

export type ShownWallet = ReturnType<typeof useWalletScreen>;

function balancesOf(me: MemberView | undefined) {
  const ready = me?.walletState === 'ready';
  const balance = BigInt(me?.balancePoints ?? 0);
  const held = BigInt(me?.heldPoints ?? 0);
  const left = balance > held ? balance - held : 0n;
  return { ready, balance, held, available: BigInt(me?.availablePoints ?? left) };
}
