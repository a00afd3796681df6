import { keepingSameParts } from '#/core/screen/sameParts';
import type { ShopOrder } from '../service/shopOrder';
import { paymentStage } from './orderFacts';

/** The last word on one order. */
export type OrderNote = {
  tone: 'ok' | 'error';
  text: string;
  /** A warning: the money was taken, or may have been, and nobody may be asked for it again. */
  mayBePaid?: boolean;
};

/** With the order as it stood when that was said; without it the note goes with the next list. */
type DeskNote = OrderNote & { order?: ShopOrder };

/** By the orders' ids. */
export type OrderNotes = Record<string, DeskNote>;

/** Those that stay when somebody has the orders read again: why nothing was done goes. */
export const notesWhileRead = (notes: OrderNotes) =>
  filtered(notes, ({ tone, mayBePaid }) => tone === 'ok' || mayBePaid === true);

/** Those that hold of the orders as a new list shows them. */
export const notesAfter = (notes: OrderNotes, orders: readonly ShopOrder[]) =>
  filtered(notes, (note, id) => {
    const order = orders.find((one) => one.id === id);
    return !order || holds(note, order);
  });

function holds({ order: before, mayBePaid }: DeskNote, order: ShopOrder): boolean {
  if (!before || paymentStage(order) !== paymentStage(before)) return false;
  // Nobody pays for a cancelled order any more.
  return mayBePaid ? order.status !== 'cancelled' : order.status === before.status;
}

function filtered(notes: OrderNotes, stays: (note: DeskNote, id: string) => boolean): OrderNotes {
  const left = Object.entries(notes).filter(([id, note]) => stays(note, id));
  return keepingSameParts(notes, Object.fromEntries(left));
}
