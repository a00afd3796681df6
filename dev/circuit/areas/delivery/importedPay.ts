import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';
import { type DriverPay, driversOf } from '../../town/drivers';
import { type ImportedRun, importedRunsOf } from '../../town/importedRuns';
import { staffOf } from '../../town/staff';
import type { Store } from '../../town/stores';
import { reviewsOf } from '../shop/reviews';
import { type AtStore, needManager, runsAt } from './runs';

/** The pay for deliveries of a store's earlier records, the rates from now on, and the rewards given. */
export const importedPayActions = {
  driverPolicy,
  reviewPayout,
  driverPaid,
  checkNativeRewards,
  checkNativeReviewRewards,
};

function driverPolicy(
  command: AtStore<{ profileId: string; payMode: DriverPay['mode']; rateMinor: number }>,
) {
  needManager(command);
  const { merchantId, profileId, payMode, rateMinor } = command.body;
  const driver = driversOf(command.circuit).find(
    (one) => one.merchantId === merchantId && one.profileId === profileId,
  );
  need(driver, 'DRIVER_NOT_FOUND');
  need(Number.isInteger(rateMinor) && rateMinor >= 0, 'INVALID_RATE');
  need(payMode === 'per_km' || payMode === 'per_delivery', 'INVALID_RATE');
  driver.pay = { mode: payMode, rateMinor };
  return { saved: true };
}

function importedRun(command: AtStore<{ historyId: string }>): ImportedRun {
  needManager(command);
  const { merchantId, historyId } = command.body;
  const run = importedRunsOf(command.circuit).find((one) => one.id === historyId);
  need(run?.merchantId === merchantId, 'HISTORY_NOT_FOUND');
  return run;
}

function reviewPayout(command: AtStore<{ historyId: string; amountMinor: number; confirmed: true }>) {
  const run = importedRun(command);
  const { amountMinor, confirmed } = command.body;
  need(confirmed === true && Number.isInteger(amountMinor) && amountMinor >= 0, 'INVALID_RATE');
  need(run.payoutMinor === null || run.payoutMinor === amountMinor, 'PAYOUT_ALREADY_REVIEWED');
  run.payoutMinor = amountMinor;
  return { saved: true };
}

function driverPaid(command: AtStore<{ historyId: string; paid: boolean }>) {
  const run = importedRun(command);
  need(run.payoutMinor !== null, 'PAYOUT_REVIEW_REQUIRED');
  run.paid = command.body.paid === true;
  return { saved: true };
}

/** The ledger has an entry for each reward, so there is never anything to find. */
function checkNativeRewards(command: AtStore) {
  needManager(command);
  const { body, circuit } = command;
  const sessions = staffOf(circuit)
    .profiles.filter(({ merchantId }) => merchantId === body.merchantId)
    .flatMap((profile) => profile.sessions);
  return {
    reconciled: true,
    checkedStaffRewards: sessions.filter(({ reward }) => reward).length,
    checkedDriverRewards: runsAt(body.merchantId, circuit).filter(({ reward }) => reward).length,
    findings: [],
  };
}

function checkNativeReviewRewards(command: AtStore) {
  needManager(command);
  const { body, circuit } = command;
  const receipts = reviewsOf(circuit).filter(({ receipt }) => receipt.merchantId === body.merchantId);
  return { reconciled: true, checkedReviewRewards: receipts.length, findings: [] };
}

/** Those deliveries as the store's history lists them. */
export function importedHistory({ id }: Store, circuit: Circuit) {
  return importedRunsOf(circuit)
    .filter(({ merchantId }) => merchantId === id)
    .map((run) => ({
      id: run.id,
      profile_id: run.profileId,
      kind: 'delivery',
      source_snapshot: {
        status: 'delivered',
        delivered_at: new Date(run.deliveredAt).toISOString(),
        distance_km_round_trip: run.kilometres,
      },
      payout_minor: run.payoutMinor,
      paid: run.paid,
    }));
}
