/*
 * Makes a run from a ticket that didn't come from the shop. It checks the right to make it, then
 * the draft, the driver and whether the ticket is already known, and only then builds the run,
 * gives it to its driver and adds it to the store's runs. A repeated request key is caught by
 * once, before the search for duplicates could refuse it.
 */
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { kilometresBetween, placeOfLine } from '../../town/addresses';
import { isOpen, newRun } from '../../town/deliveries';
import { activeDriver } from '../../town/drivers';
import type { Store } from '../../town/stores';
import { addRun, operates, runsAt } from './runs';
import { give } from './steps';
import { announce } from './telling';

type Draft = {
  merchantId: string;
  driverUserId: string | null;
  requestKey: string;
  address: string;
  customerName: string;
  customerPhone: string;
  amountMinor: number;
  customerMemberId?: string;
  paymentMode: 'cash' | 'pos' | 'already_paid';
  fingerprint?: string;
  receiptReference?: string;
  oneWayMeters?: number;
  notes: string;
  pickupEtaMinutes?: number;
};

/** A run for a ticket from outside: the store gives it to a driver, or a driver to themselves. */
export function create({ person, body, circuit }: Command<{ draft: Draft }>) {
  // The request key lies inside the draft, so the draft becomes the body that once looks at.
  return createOnce({ person, body: body.draft, circuit });
}

const createOnce = once(({ person, body: draft, circuit }: Command<Draft>) => {
  const { merchantId, driverUserId, fingerprint, oneWayMeters } = draft;
  const store = circuit.stores.find(({ id }) => id === merchantId) as Store;
  const isOwn = driverUserId === person.userId && activeDriver(person.userId, merchantId, circuit);
  need(isOwn || operates(person, merchantId, circuit), 'FORBIDDEN');
  needSoundDraft(draft);
  const driver = activeDriver(driverUserId, merchantId, circuit);
  // Naming no driver is fine; naming one who isn't active at the store is not.
  need(!driverUserId || driver, 'DRIVER_NOT_READY');

  // A blank reference becomes null, so tickets without one don't count as the same.
  const receiptReference = draft.receiptReference?.trim() || null;
  // A fingerprint matches whatever run isn't cancelled, even a delivered one. A receipt reference
  // matches open runs alone, so a number may come back once its earlier run is over.
  const isKnown = runsAt(merchantId, circuit).some(
    (run) =>
      run.state !== 'cancelled' &&
      ((fingerprint && run.fingerprint === fingerprint) ||
        (isOpen(run) && receiptReference && run.receiptReference === receiptReference)),
  );
  need(!isKnown, 'DUPLICATE_TICKET');

  // Serves when the draft has no distance: 1.234 km to the store becomes 1234 metres. Without a
  // place the distance stays empty, to be measured when the run is completed.
  const place = placeOfLine(draft.address);
  const run = newRun({
    merchantId,
    createdAt: circuit.now(),
    address: draft.address.trim(),
    customerName: draft.customerName,
    customerPhone: draft.customerPhone,
    customerMemberId: draft.customerMemberId ?? null,
    amountMinor: draft.amountMinor,
    paymentMode: draft.paymentMode,
    fingerprint: fingerprint ?? null,
    receiptReference,
    oneWayMeters: oneWayMeters ?? (place && Math.round(kilometresBetween(place, store) * 1000)),
    notes: draft.notes || null,
    pickupEtaMinutes: draft.pickupEtaMinutes ?? null,
  });
  if (driver) give(run, driver);
  // A driver who made the run for themselves has it already and needs no announcement.
  if (isOwn) run.receivedAt = circuit.now();
  addRun(run, circuit);
  if (!isOwn) announce(run, circuit);
  return { id: run.id };
});

function needSoundDraft(draft: Draft): void {
  // The defaults lie within the ranges below, so leaving these two out passes.
  const { address, amountMinor, paymentMode, oneWayMeters = 1, pickupEtaMinutes = 0 } = draft;
  need(typeof address === 'string' && address.trim().length >= 5 && /\d/.test(address), 'INVALID_DELIVERY');
  need(['cash', 'pos', 'already_paid'].includes(paymentMode), 'INVALID_DELIVERY');
  need(isWhole(oneWayMeters, 1, 100_000) && isWhole(pickupEtaMinutes, 0, 240), 'INVALID_DELIVERY');
  // Zero is allowed only when the customer has already paid, as nothing is left to collect.
  need(isWhole(amountMinor, paymentMode === 'already_paid' ? 0 : 1, 5_000_000), 'INVALID_AMOUNT');
}

function isWhole(value: number, least: number, most: number): boolean {
  return Number.isInteger(value) && value >= least && value <= most;
}
