import { asWritten, type Translate } from '#/i18n/filled';
import type { WalletMovement } from '#/member/memberFormat';
import { colours } from '#/ui/theme';

const unknownKind = 'Movimento NB';

export const walletLabels: ReadonlyMap<string, string> = new Map([
  ['cashback', 'Cashback'],
  ['commission', 'Commissione'],
  ['redemption', 'Speso'],
  ['spend', 'Speso'],
  ['transfer', 'Trasferimento punti'],
  ['expiry', 'NB scaduti'],
  ['decay', 'Decadimento NB'],
  ['point_purchase', 'Acquisto Coin'],
  ['admin_adjustment', 'Rettifica punti'],
  ['reversal', 'Storno'],
  ['merchant_recovery', 'NB recuperati'],
]);

const detailLabels = new Map([
  ['cashback', 'Cashback cliente'],
  ['commission', 'Commissione network'],
  ['spend', 'Spesa NB'],
  ['redemption', 'Spesa NB'],
  ['point_purchase', 'Acquisto NB'],
]);

export type MovementRow = { icon: string; tone: 'success' | 'primary'; sign: '+' | '-' };

const gain = (icon: string): MovementRow => ({ icon, tone: 'success', sign: '+' });
const loss = (icon: string): MovementRow => ({ icon, tone: 'primary', sign: '-' });

const rows = new Map([
  ['cashback', gain('Gift')],
  ['commission', gain('Team')],
  ['spend', loss('ShoppingCart')],
  ['redemption', loss('ShoppingCart')],
  ['point_purchase', gain('Coins')],
  ['merchant_recovery', gain('RotateCcw')],
  ['expiry', loss('TrendingDown')],
  ['decay', loss('TrendingDown')],
]);

const kindColors = new Map([
  ['cashback', '#34d399'],
  ['commission', '#60a5fa'],
  ['spend', '#f43f5e'],
  ['redemption', '#f43f5e'],
  ['point_purchase', colours.violet],
  ['purchase', colours.warning],
]);

/** Without the level, where that stands beside it. */
export function walletKindLabel(kind: string, level?: number | null): string {
  if (kind === 'commission' && level === 0) return 'Commissioni amministrative';
  return walletLabels.get(kind) ?? unknownKind;
}

export function walletMovementLabel({ kind, level }: Pick<WalletMovement, 'kind' | 'level'>): string {
  const label = walletKindLabel(kind, level);
  return level ? `${label} · Liv. ${level}` : label;
}

export function walletDetailLabel(kind: string): string {
  return detailLabels.get(kind) ?? walletKindLabel(kind);
}

/** A known kind looks the same whichever way its points went. */
export function walletRow({ kind, direction }: Pick<WalletMovement, 'kind' | 'direction'>): MovementRow {
  return rows.get(kind) ?? (direction === 'credit' ? gain('Coins') : loss('Coins'));
}

export function walletKindColor(kind: string, direction: WalletMovement['direction']): string {
  return kindColors.get(kind) ?? (direction === 'credit' ? '#34d399' : '#f43f5e');
}

type Origin = Pick<WalletMovement, 'sourceName' | 'merchantName' | 'description' | 'orderId'>;

/**
 * The person, store, text or order that a movement comes from, whichever of them is told first. What people call
 * themselves and their stores stays as it is in every language.
 */
export function walletSource(
  { sourceName, merchantName, description, orderId }: Origin,
  t: Translate = asWritten,
): string {
  const order = orderId ? `${t('Ordine')} #${shortOrderId(orderId)}` : '';
  if (sourceName) return sourceName;
  if (merchantName) return orderId ? `${merchantName} · ${order}` : merchantName;
  return description ? t(description) : order || t('Origine non disponibile');
}

export function shortOrderId(orderId: string): string {
  return orderId.slice(0, 8).toUpperCase();
}
