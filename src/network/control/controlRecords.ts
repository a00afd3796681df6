import {
  anything,
  anyUuid,
  type Checked,
  either,
  flag,
  list,
  matching,
  nullable,
  object,
  oneOf,
  text,
  whole,
} from '#/core/checks/check';
import { instant, record } from '#/core/checks/personalChecks';

const digits = matching(/^\d+$/);
const id = nullable(anyUuid);

const person = object({
  id: anyUuid,
  name: text(),
  status: text(),
  disabled: flag,
  parentId: id,
  sponsorId: id,
  slot: nullable(whole()),
});

const directory = object({
  kind: oneOf('directory'),
  snapshotAt: instant,
  items: list(person, 25),
  nextCursor: id,
});

/** Everybody above somebody, nearest first, as far as the circuit followed. */
const chain = object({ items: list(person, 100), cycle: flag, truncated: flag });

const member = object({
  kind: oneOf('member'),
  snapshotAt: instant,
  person,
  walletId: id,
  enrollment: nullable(record),
  activity: record,
  issues: list(anything),
  commissions: object({ items: list(record, 25), nextCursor: id }),
  unmatchedCommissions: object({ total: digits, items: list(record, 25) }),
  physical: chain,
  sponsors: chain,
});

const settlement = object({
  kind: oneOf('settlement'),
  snapshotAt: instant,
  order: object({ id: anyUuid }),
  allocations: list(record, 5),
  ledger: list(record, 100),
  check: object({ state: oneOf('consistent', 'inconsistent'), issues: list(anything) }),
});

const expiryKind = oneOf('promo', 'general', 'stock');

const receipt = object({
  id: anyUuid,
  kind: expiryKind,
  requestedPoints: digits,
  debitedPoints: digits,
  asOf: instant,
  recordedAt: instant,
  linksVerified: flag,
  issues: list(anything),
  sources: list(record, 100_000),
  movements: list(record, 100_000),
});

const decay = object({
  kind: oneOf('decay'),
  data: object({
    account: record,
    policies: record,
    balance: digits,
    unmatchedDebitCount: digits,
    ledgerBalance: text(),
    balanceVariance: text(),
    items: list(receipt, 50),
    nextCursor: nullable(object({ id: anyUuid, kind: expiryKind })),
  }),
});

const controlData = either(directory, member, settlement, decay);

export type ControlData = Checked<typeof controlData>;
export type ControlPerson = Checked<typeof person>;
export type ControlChain = Checked<typeof chain>;
export type ControlAnswer<Kind extends ControlData['kind']> = Extract<ControlData, { kind: Kind }>;

/** Whether a reply is a whole answer of one of the four kinds. */
export function validControlData(body: unknown): body is ControlData {
  return controlData(body);
}
