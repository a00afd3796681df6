import type { NetworkControlQuery } from '#/network/control/controlDocument';

export type ControlKind = 'walletId' | 'merchantId';

const identifier = /^[\da-f]{8}-(?:[\da-f]{4}-){3}[\da-f]{12}$/i;

/** What the network's audit is asked for about a typed identifier: an order's payout, or what ran out where. */
export function adminControlParams(
  tool: 'order' | 'decay',
  id: string,
  kind: ControlKind = 'walletId',
): NetworkControlQuery {
  const typed = id.trim();
  if (!identifier.test(typed)) throw new Error('INVALID_CONTROL_ID');
  return tool === 'order' ? { action: 'settlement', orderId: typed } : { action: 'decay', [kind]: typed };
}
