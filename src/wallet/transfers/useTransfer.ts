import { useEffect, useState } from 'react';
import type { Done } from '#/core/kept/commandRun';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import { codeOf } from '#/core/requests/errorText';
import { changeEvent } from '#/core/screen/changeEvent';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { readTransferAccount, type Sender, toVerify, transferRules } from './sending';
import type { TransferNotice } from './tellTransfer';
import {
  type PendingTransfer,
  recipientName,
  type TransferAccount,
  type TransferReceipt,
  transferRequest,
  validTransferCommand,
} from './transfers';

/**
 * The account that points are sent from. As long as the screen is open the next transfer keeps its key: should one
 * that was refused reach the circuit late after all, only one of the two is made.
 */
export function useTransferAccount(sender: Sender) {
  return useReading<TransferAccount>({
    about: [sender.origin, sender.getToken],
    read: async (_signal, held) => {
      const account = await readTransferAccount(sender);
      return { ...account, requestKey: held?.requestKey ?? account.requestKey };
    },
  });
}

type Made = Done<PendingTransfer, TransferReceipt>;

const madeElsewhere = changeEvent<[Made]>();

/** The receipt of a transfer whose screen had closed, for its sender who has come back meanwhile. */
export function useLateReceipt(): Made | undefined {
  const [receipt, show] = useState<Made>();
  useEffect(() => madeElsewhere.on(show), []);
  return receipt;
}

type Options = Sender & {
  account: TransferAccount;
  /** Reads the account again. */
  refresh(): void;
  /** Tells somebody who has left the screen of a transfer that did not go through, or may not have. */
  tell(notice: TransferNotice): void;
};

/** One transfer, from its review to the receipt. */
export function useTransfer({ account, refresh, tell, ...sender }: Options) {
  const { memberId, requestKey, balancePoints } = account;
  const [reviewed, setReviewed] = useState<PendingTransfer | null>(null);
  /** What the form has to say; null leaves the word to the last sending. */
  const [notice, setNotice] = useState<string | null>(null);
  const [reviews, count] = useState(0);
  const reviewing = useOneAction();

  const rules = transferRules(sender, memberId);
  const sending = useKeptCommand<PendingTransfer, PendingTransfer, TransferReceipt>({
    ...rules,
    send(transfer) {
      // From here on it shows for as long as the phone keeps it.
      setReviewed(null);
      return rules.send(transfer);
    },
    async refresh() {
      refresh();
      return {};
    },
    tell({ done, message, pending }, transfer) {
      if (sender.getToken.hasLeft?.()) return;
      if (done) return madeElsewhere.emit(done);
      tell({ transfer, message, isOpen: pending !== null });
    },
  });

  async function check(recipient: string, amount: string) {
    const command = { recipientId: recipient.trim().toLowerCase(), points: amount.trim(), requestKey };
    const isSound = validTransferCommand(command, memberId);
    if (!isSound || BigInt(command.points) > BigInt(balancePoints)) {
      // Some may have come in since the balance was read.
      if (isSound) refresh();
      return setNotice(
        'Controlla il destinatario e inserisci punti interi positivi entro il saldo disponibile.',
      );
    }
    try {
      const reply = await transferRequest(sender.origin, sender.getToken, 'preview', memberId, command);
      setReviewed({ memberId, command, displayName: recipientName(reply, command) });
    } catch {
      setNotice('Controlla il codice ZEFO, i punti e la connessione.');
      refresh();
    }
  }

  const { pending, ready, done } = sending;
  const isKept = pending !== null && !sending.fresh;
  return {
    ready,
    /** The transfer that was made, and its receipt. */
    done,
    transfer: pending ?? reviewed,
    /** The phone keeps the transfer, and nobody knows what became of it. */
    isKept,
    /** The circuit knows its key from another one: sent again from here it would only be refused again. */
    isBlocked: codeOf(sending.outcome) === 'TRANSFER_REQUEST_CONFLICT',
    busy: reviewing.busy || sending.busy,
    message: notice ?? (sending.message || (isKept && !sending.busy ? toVerify : '')),
    /** How often a recipient was checked: the same refusal is told each time. */
    reviews,
    setNotice,
    review: (recipient: string, amount: string) =>
      reviewing.run(async () => {
        setNotice('');
        count((now) => now + 1);
        await check(recipient, amount);
      }),
    edit() {
      setReviewed(null);
      setNotice('');
    },
    send() {
      setNotice(null);
      return sending.send(reviewed ?? undefined);
    },
  };
}
