import { also, type Checked, holding, matching, object, text } from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';
import { errorText } from '#/core/requests/errorText';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { post } from '#/core/requests/post';
import { refusalCode } from '#/core/requests/refusal';
import { pointsAmount } from '#/member/memberFormat';

/** Whole points above 0, as digits: no more than a number can hold exactly. */
export function validTransferPoints(points: unknown): points is string {
  return matching(/^[1-9]\d{0,15}$/)(points) && Number.isSafeInteger(Number(points));
}

const command = object({
  recipientId: cashUuid,
  points: validTransferPoints,
  requestKey: also(text(160, 1), (key) => key.trim() === key),
});

/** Points for another member. The circuit knows a transfer by its key: sent again, it is the same one. */
export type TransferCommand = Checked<typeof command>;

export function validTransferCommand(sent: unknown, memberId: string): sent is TransferCommand {
  return cashUuid(memberId) && command(sent) && sent.recipientId !== memberId;
}

const account = object({ memberId: cashUuid, balancePoints: pointsAmount, requestKey: cashUuid });

/** Whose points are sent, how many there are, and the key of the next transfer. */
export type TransferAccount = Checked<typeof account>;

export function transferAccount(body: unknown): TransferAccount {
  if (!account(body)) throw new Error('INVALID_RESPONSE');
  return body;
}

/** The name that the circuit has for the recipient. */
export function recipientName(body: unknown, { recipientId, points }: TransferCommand): string {
  const isEcho = holding({ recipientId, points })(body) && object({ displayName: text() })(body);
  if (!isEcho) throw new Error('INVALID_RESPONSE');
  return body.displayName;
}

/** A transfer as the phone keeps it, from before it is sent until its outcome is known. */
export type PendingTransfer = { memberId: string; command: TransferCommand; displayName: string };

export function restoredTransfer(stored: string, memberId: string): PendingTransfer {
  const pending: unknown = JSON.parse(stored);
  const isSound =
    holding({ memberId })(pending) &&
    object({ displayName: text() })(pending) &&
    validTransferCommand((pending as { command?: unknown }).command, memberId);
  if (!isSound) throw new Error('INVALID_SAVED_TRANSFER');
  return pending as unknown as PendingTransfer;
}

const receipt = object({
  transferId: cashUuid,
  senderId: cashUuid,
  recipientId: cashUuid,
  points: text(),
  requestKey: text(),
  senderBalanceAfter: pointsAmount,
});

export type TransferReceipt = Checked<typeof receipt>;

export function transferReceipt(body: unknown, { memberId, command }: PendingTransfer): TransferReceipt {
  const { recipientId, points, requestKey } = command;
  const isOwn = holding({ senderId: memberId, recipientId, points, requestKey })(body);
  if (!isOwn || !receipt(body)) throw new Error('INVALID_RESPONSE');
  return body;
}

export class TransferApiError extends Error {
  override name = 'TransferApiError';
  readonly code: string;
  /** Of the circuit's answer, if it gave one. */
  readonly status?: number;

  constructor(code: string, status?: number) {
    super(code);
    this.code = code;
    if (status !== undefined) this.status = status;
  }
}

/** Gives the answer's body unchecked. "preview" and "send" need the sender and the transfer. */
export async function transferRequest(
  origin: string,
  getToken: GetToken,
  action: 'context' | 'preview' | 'send',
  memberId?: string,
  command?: TransferCommand,
  request?: HttpClient,
): Promise<unknown> {
  if (action !== 'context' && !validTransferCommand(command, memberId ?? '')) {
    throw new TransferApiError('INVALID_REQUEST', 400);
  }
  const { ok, status, reply } = await post({
    origin,
    path: '/api/mobile/v1/transfers',
    getToken,
    headers: memberId ? { 'X-Zefo-Member': memberId } : undefined,
    body: { action, ...command },
    ms: 15_000,
    request,
    unanswered: (why) => new TransferApiError(why),
  });
  if (ok) return reply;
  throw new TransferApiError(refusalCode(reply), status);
}

const stateRefusals = ['INSUFFICIENT_WALLET', 'TRANSFER_RECIPIENT_UNAVAILABLE', 'WALLET_MISSING'];
const requestRefusals = [
  'INVALID_REQUEST',
  'INVALID_POINTS',
  'INVALID_REQUEST_KEY',
  'INVALID_MEMBER_ID',
  'MEMBER_REQUIRED',
  'SELF_TRANSFER',
];

/** The circuit has not made this transfer, and never will. After any other failure it may have. */
export function transferRejected(error: unknown): boolean {
  if (!(error instanceof TransferApiError)) return false;
  const { code, status } = error;
  return (
    (status === 409 && stateRefusals.includes(code)) || (status === 400 && requestRefusals.includes(code))
  );
}

const notAllowed = 'Account non abilitato. La richiesta resta salvata per lo stesso account.';

const failureTexts: Record<string, string> = {
  UNAUTHENTICATED:
    'Accesso scaduto. Esci e accedi di nuovo con lo stesso account per verificare questo invio.',
  TRANSFER_FORBIDDEN: notAllowed,
  INSUFFICIENT_SCOPE: notAllowed,
  IDENTITY_NOT_LINKED: notAllowed,
  TRANSFER_REQUEST_CONFLICT:
    'Chiave e richiesta non corrispondono. Invio interrotto: conserva la richiesta per la verifica.',
  TRANSFERS_DISABLED:
    'Trasferimenti disattivati. La richiesta resta salvata; riprova quando saranno disponibili.',
  INSUFFICIENT_WALLET: 'Saldo insufficiente. Nessun nuovo trasferimento eseguito.',
  TRANSFER_RECIPIENT_UNAVAILABLE: 'Destinatario non disponibile. Nessun nuovo trasferimento eseguito.',
  WALLET_MISSING: 'Wallet non disponibile. Nessun nuovo trasferimento eseguito.',
};

export function transferFailureMessage(error: unknown): string {
  const isOpen = 'Esito da verificare. Riprova lo stesso invio: non verrà duplicato.';
  if (!(error instanceof TransferApiError)) return isOpen;
  if (error.status === 400 && requestRefusals.includes(error.code)) {
    return 'Richiesta non valida. Nessun nuovo trasferimento eseguito.';
  }
  return errorText(error, failureTexts, isOpen);
}
