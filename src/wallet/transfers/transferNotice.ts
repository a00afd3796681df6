import { grouped } from '#/core/formats/money';
import type { PendingTransfer } from './transfers';

/** What is to be known about a transfer, for somebody who doesn't have it before them. */
export function transferNotice(transfer: PendingTransfer, message: string, t: (text: string) => string) {
  const { displayName, command } = transfer;
  return `${displayName}: ${grouped(BigInt(command.points))} ${t('punti')}\n\n${t(message)}`;
}
