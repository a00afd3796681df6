import { grouped } from '#/core/formats/money';
import { Alert } from '#/ui/kit';
import type { PendingTransfer } from './transfers';

export type TransferNotice = {
  transfer: PendingTransfer;
  message: string;
  /** Nobody knows what became of it. */
  isOpen: boolean;
};

/** Tells somebody who may be on any screen of a transfer that was not made, or may not have been. */
export function tellTransfer(
  { transfer, message, isOpen }: TransferNotice,
  t: (text: string) => string,
  buttons?: Parameters<typeof Alert.alert>[2],
): void {
  const { displayName, command } = transfer;
  const what = `${displayName}: ${grouped(BigInt(command.points))} ${t('punti')}`;
  const title = isOpen ? 'Invio da verificare' : 'Invio non eseguito';
  Alert.alert(t(title), `${what}\n\n${t(message)}`, buttons);
}
