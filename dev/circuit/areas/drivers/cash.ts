/*
 * Follows cash from the customer's door to the store's till, for managers only. Both commands
 * start from the store's runs and read two times on them, cashCollectedAt and then cashSettledAt.
 * The summary adds them up per driver; settling stamps the second time on what one driver holds,
 * so that money moves from collected to settled in the next summary.
 */
import { localDay } from '#/core/formats/storeTime';
import { commandArea, once } from '../../machine/commandArea';
import { isOpen, type Run } from '../../town/deliveries';
import { driversOf } from '../../town/drivers';
import { sumOf } from '../delivery/earnings';
import { type AtStore, needManager, runsAt } from '../delivery/runs';

/** The cash that drivers took at the door, and bring to the store's till. */
export const driverCash = commandArea('driver-cash', {
  summary,
  settle: once(settle, 'REQUEST_KEY_CONFLICT'),
});

const amount = ({ amountMinor }: Run) => amountMinor;
/**
 * Cash is with the driver between the two times. A settled run no longer matches, so settling
 * again finds nothing and returns 0.
 */
const isHeld = ({ cashCollectedAt, cashSettledAt }: Run) =>
  cashCollectedAt !== null && cashSettledAt === null;

function summary(command: AtStore) {
  needManager(command);
  const { body, circuit } = command;
  const today = localDay(new Date(circuit.now()));
  const inCash = runsAt(body.merchantId, circuit).filter(({ paymentMode }) => paymentMode === 'cash');
  // Runs are matched to drivers by user id, so a driver without an account has nothing to match
  // on.
  const drivers = driversOf(circuit)
    .filter(({ merchantId, userId }) => merchantId === body.merchantId && userId !== null)
    .map(({ userId, name }) => {
      const own = inCash.filter(({ driverUserId }) => driverUserId === userId);
      const total = (counts: (run: Run) => boolean) => String(sumOf(own.filter(counts), amount));
      return {
        userId,
        name,
        pendingMinor: total((run) => isOpen(run) && run.cashCollectedAt === null),
        collectedMinor: total(isHeld),
        settledTodayMinor: total(
          ({ cashSettledAt }) => cashSettledAt !== null && localDay(new Date(cashSettledAt)) === today,
        ),
      };
    });
  // The sums are text by now, so nothing to show means '0' and not 0.
  const hasCash = ({ pendingMinor, collectedMinor, settledTodayMinor }: (typeof drivers)[number]) =>
    [pendingMinor, collectedMinor, settledTodayMinor].some((minor) => minor !== '0');
  return { drivers: drivers.filter(hasCash) };
}

function settle(command: AtStore<{ driverUserId: string; requestKey: string }>) {
  needManager(command);
  const { body, circuit } = command;
  const brought = runsAt(body.merchantId, circuit).filter(
    (run) => run.driverUserId === body.driverUserId && isHeld(run),
  );
  // The list was filtered before this loop, so stamping the runs takes none of them out of the sum
  // and the count below.
  for (const run of brought) run.cashSettledAt = circuit.now();
  return { settledMinor: String(sumOf(brought, amount)), settledCount: brought.length };
}
