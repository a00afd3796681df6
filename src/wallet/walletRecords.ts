import {
  also,
  anyUuid,
  type Check,
  type Checked,
  either,
  flag,
  list,
  nullable,
  object,
  oneOf,
  optional,
  readableDate,
  text,
  whole,
} from '#/core/checks/check';
import { ApiError } from '#/core/requests/apiError';
import { isHttpsUrl } from '#/core/requests/httpsUrl';
import { nothing, pointsAmount, walletMovement } from '#/member/memberFormat';

const absent: Check<undefined> = (value): value is undefined => value === undefined;

const orderFields = {
  id: anyUuid,
  merchantName: nullable(text()),
  customerName: nullable(text()),
  amountMinor: pointsAmount,
  status: text(),
};

const orderLine = object({ name: text(), quantity: whole(1), totalMinor: pointsAmount });

/** Whoever only earned by an order sees no more than its summary. */
const orderBehind = either(
  object({
    ...orderFields,
    limited: oneOf(true),
    pointsSpent: nothing,
    cashbackPoints: nothing,
    lines: absent,
  }),
  object({
    ...orderFields,
    limited: oneOf(false),
    pointsSpent: pointsAmount,
    cashbackPoints: pointsAmount,
    lines: optional(list(orderLine, 50)),
  }),
);

const earning = also(
  walletMovement,
  ({ direction, kind }) => direction === 'credit' && (kind === 'cashback' || kind === 'commission'),
);

const entryDetail = also(
  object({ movement: walletMovement, related: list(earning, 10), order: nullable(orderBehind) }),
  ({ movement, related, order }) =>
    related.every(({ orderId }) => orderId === movement.orderId) &&
    (order === null || order.id === movement.orderId),
);

/** A movement with the order behind it, and what else that order brought. */
export type WalletEntryDetail = Checked<typeof entryDetail>;
export type OrderBehind = Checked<typeof orderBehind>;

export function walletDetail(body: unknown): WalletEntryDetail {
  if (!entryDetail(body)) throw new ApiError(502);
  return body;
}

const contact = object({
  id: anyUuid,
  name: text(),
  email: nullable(text()),
  username: nullable(text()),
  isFavorite: nullable(flag),
  totalSent: nullable(pointsAmount),
  totalReceived: nullable(pointsAmount),
  transactionCount: nullable(pointsAmount),
  lastTransactionAt: nullable(readableDate),
  avatarUrl: nullable(also(text(2048), isHttpsUrl)),
});

const contactList = also(
  object({
    state: oneOf('ready', 'not_migrated', 'not_provisioned'),
    memberId: nullable(anyUuid),
    items: list(contact, 50),
  }),
  ({ state, items }) => state === 'ready' || items.length === 0,
);

/** Somebody to send points to. */
export type WalletContact = Checked<typeof contact>;
export type WalletContactList = Checked<typeof contactList>;

export function walletContacts(body: unknown): WalletContactList {
  if (!contactList(body)) throw new ApiError(502);
  return body;
}
