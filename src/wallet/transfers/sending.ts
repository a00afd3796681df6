import type { CommandRules } from '#/core/kept/commandRun';
import { inOrder } from '#/core/kept/inOrder';
import { notKept } from '#/core/requests/apiError';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { transferStore } from './pendingTransfer';
import {
  type PendingTransfer,
  type TransferAccount,
  type TransferReceipt,
  transferAccount,
  transferFailureMessage,
  transferReceipt,
  transferRejected,
  transferRequest,
} from './transfers';

export type Sender = { origin: string; getToken: GetToken };

/** What the circuit says of the next transfer's key holds only once no other one is on its way. */
const onTheWay = 'transfers on their way';

export async function readTransferAccount({ origin, getToken }: Sender): Promise<TransferAccount> {
  return transferAccount(await inOrder(onTheWay, () => transferRequest(origin, getToken, 'context')));
}

export const toVerify = 'Un invio è da verificare. Recupera il suo esito prima di crearne un altro.';
export const unavailable = 'Trasferimenti non disponibili. Controlla l’accesso e riprova.';
const unreadable =
  'Richiesta salvata da verificare: non creare un altro invio. Torna indietro e richiedi la verifica del trasferimento precedente.';

const phoneTexts = {
  LEGACY_PENDING_TRANSFER: unreadable,
  INVALID_SAVED_TRANSFER: unreadable,
  TRANSFERS_UNAVAILABLE: unavailable,
  OTHER_TRANSFER_KEPT: toVerify,
  STORAGE_UNAVAILABLE: notKept,
};

type Rules = CommandRules<PendingTransfer, PendingTransfer, TransferReceipt>;

/** How a member's transfers are sent: kept first, and until the circuit has made them or refused them for good. */
export function transferRules({ origin, getToken }: Sender, memberId: string) {
  return {
    store: transferStore(origin, memberId),
    record: (transfer) => transfer,
    async send(transfer) {
      const send = () => transferRequest(origin, getToken, 'send', memberId, transfer.command);
      return transferReceipt(await inOrder(onTheWay, send), transfer);
    },
    isFinal: transferRejected,
    refused: 'goes',
    message: (failure) => errorText(failure, phoneTexts, transferFailureMessage(failure)),
    texts: {
      done: '',
      uncleared:
        'Trasferimento completato. La ricevuta è valida; la richiesta resta sul dispositivo e un retry recupererà lo stesso esito.',
    },
  } satisfies Partial<Rules>;
}
