import { hexadecimal } from '#/core/kept/hexadecimal';
import { isUnsound, type Kept } from '#/core/kept/kept';
import { keptValue } from '#/core/kept/keptValue';
import type { GetToken } from '#/core/requests/exchange';
import { type CashContext, type Cashier, type CashSaleCommand, ownSale, readContext } from './cashSale';

/**
 * The one sale that a phone keeps for an account. It has to be settled before the next one; all tills of the app
 * take their turn with it.
 */
export function savedSale({ origin, actorId }: Pick<Cashier, 'origin' | 'actorId'>): Kept<CashSaleCommand> {
  return keptValue(`zefo.cash.v1.${hexadecimal(`${origin}.${actorId}`, 4)}`, {
    parse: (saved) => ownSale(JSON.parse(saved), actorId),
    unreadable: 'stays',
  });
}

/** A settled sale that the phone can't let go of is found settled when it is next resumed. */
export async function forgetSettled(cashier: Cashier, { command }: CashSaleCommand): Promise<void> {
  // A late answer must not take away the sale that was saved after its own.
  const isOther = (kept: CashSaleCommand | null) => kept?.command.requestKey !== command.requestKey;
  await savedSale(cashier)
    .change((kept) => (isOther(kept) ? kept : null))
    .catch(() => {});
}

export type Till = {
  context: CashContext;
  /** What has to be brought to its end before anything new is sold. */
  sale?: CashSaleCommand;
};

export async function openTill(origin: string, getToken: GetToken): Promise<Till> {
  const context = await readContext(origin, getToken);
  const { actorId } = context;
  const saved = await savedSale({ origin, actorId }).read();
  return { context, sale: saved ?? heldSale(context) };
}

function heldSale({ actorId, pendingOrder: command }: CashContext): CashSaleCommand | undefined {
  return command ? ownSale({ actorId, command }, actorId) : undefined;
}

/**
 * Lets go of a saved sale that can't be resumed, as long as the service holds none open. False when it does: then
 * nothing is lost, unless the saved one can never be booked and the service's takes its place.
 */
export async function giveUpSale(origin: string, getToken: GetToken): Promise<boolean> {
  const context = await readContext(origin, getToken);
  const saved = savedSale({ origin, actorId: context.actorId });
  const held = heldSale(context);
  if (!held) {
    await saved.clear();
    return true;
  }
  const isLost = await saved.read().then((kept) => kept !== null && hasLostItsKey(kept, held), isUnsound);
  if (isLost) await saved.write(held);
  return isLost;
}

/** Another till of the same account was faster, and the service knows another sale by this one's key. */
function hasLostItsKey({ command: kept }: CashSaleCommand, { command: held }: CashSaleCommand): boolean {
  const isSame =
    kept.merchantId === held.merchantId &&
    kept.customerMemberId === held.customerMemberId &&
    kept.grossMinor === held.grossMinor &&
    (kept.pointsSpent ?? 0) === (held.pointsSpent ?? 0);
  return kept.requestKey === held.requestKey && !isSame;
}
