import { csvCell } from '#/core/formats/csvCell';
import type { WalletMovement } from '#/member/memberFormat';
import { shareTable } from '#/platform/shareTable';
import { walletDate } from '../movementDates';
import { walletMovementLabel, walletSource } from '../movements';
import { nbValue } from '../points';

const headings = ['Data', 'Tipo', 'Importo NB', 'Valore sconto', 'Origine', 'Ordine'];

export function shareCSV(movements: readonly WalletMovement[]) {
  return shareTable('ZEFO cronologia', walletCSV(movements));
}

/** The movements as a spreadsheet reads them. */
export function walletCSV(movements: readonly WalletMovement[]): string {
  const rows = movements.map((movement) => [
    walletDate(movement.createdAt),
    walletMovementLabel(movement),
    movement.direction === 'credit' ? movement.points : `-${movement.points}`,
    nbValue(movement.points, 'it-IT'),
    walletSource(movement),
    movement.orderId ?? '',
  ]);
  return [headings, ...rows].map((row) => row.map(csvCell).join(',')).join('\n');
}
