import { decimalEuros } from '#/core/formats/money';
import { cashAmount } from '#/core/requests/commands';
import type { DeliveryDraft } from './deliveryDraft';

/** What a ticket's form shows, all as typed. */
export type TicketForm = {
  address: string;
  name: string;
  phone: string;
  email: string;
  /** In euros. */
  amount: string;
  /** Minutes until the order is ready. */
  eta: string;
  notes: string;
  pay: DeliveryDraft['paymentMode'];
  /** The chosen driver's account; "" for the first who is free. */
  driver: string;
};

/** The run that is being written, with what stands beside the ticket's form. */
export type RunForm = TicketForm & {
  /** The customer's account, where it was scanned or found. */
  memberId: string;
  fingerprint: string;
  /** The ticket's number. */
  reference: string;
  /** In kilometres, one way. */
  distance: string;
};

export const emptyForm: RunForm = {
  address: '',
  name: '',
  phone: '',
  email: '',
  amount: '',
  eta: '20',
  notes: '',
  pay: 'cash',
  driver: '',
  memberId: '',
  fingerprint: '',
  reference: '',
  distance: '',
};

/** A name typed by hand is nobody's account any more. */
export function patched(form: RunForm, patch: Partial<TicketForm>): RunForm {
  return { ...form, ...patch, ...('name' in patch && { memberId: '' }) };
}

/** Another ticket's photo takes the last one's number away, also where it tells none of its own. */
export function withTicket(form: RunForm, ticket: Pick<RunForm, 'fingerprint' | 'reference'>): RunForm {
  const isOther = form.fingerprint !== '' && form.fingerprint !== ticket.fingerprint;
  return { ...form, ...ticket, reference: ticket.reference || (isOther ? '' : form.reference) };
}

const isWhole = (value: number, least: number, most: number) =>
  Number.isInteger(value) && value >= least && value <= most;

const isBlank = (text: string) => text.trim() === '';

const metersOf = ({ distance }: RunForm) => Math.round(Number(distance.replace(',', '.')) * 1000);

/** Refuses a form that no driver could find the way with. */
export function checkForm(form: RunForm): void {
  const address = form.address.trim();
  const isSound =
    address.length >= 5 &&
    /\d/.test(address) &&
    (isBlank(form.distance) || isWhole(metersOf(form), 1, 100_000)) &&
    (isBlank(form.eta) || isWhole(Number(form.eta), 0, 240));
  if (!isSound) throw new Error('INVALID_DELIVERY');
}

type Place = Pick<DeliveryDraft, 'merchantId' | 'driverUserId' | 'requestKey'>;

/** The draft of a checked form. Members without a value are left out when it is written. */
export function draftOf(form: RunForm, { merchantId, driverUserId, requestKey }: Place): DeliveryDraft {
  const isPaid = form.pay === 'already_paid' && isBlank(form.amount);
  return {
    merchantId,
    driverUserId,
    requestKey,
    address: form.address.trim(),
    customerName: form.name,
    customerPhone: form.phone,
    amountMinor: isPaid ? 0 : cashAmount(form.amount),
    customerMemberId: form.memberId || undefined,
    paymentMode: form.pay,
    fingerprint: form.fingerprint || undefined,
    receiptReference: isBlank(form.reference) ? undefined : form.reference,
    oneWayMeters: isBlank(form.distance) ? undefined : metersOf(form),
    notes: form.notes,
    pickupEtaMinutes: isBlank(form.eta) ? undefined : Number(form.eta),
  };
}

/** A kept draft as the form shows it. */
export function formOf(draft: DeliveryDraft): RunForm {
  const { oneWayMeters, pickupEtaMinutes } = draft;
  return {
    address: draft.address,
    name: draft.customerName,
    phone: draft.customerPhone,
    email: '',
    // Only what was paid already goes without a total.
    amount: draft.amountMinor === 0 ? '' : decimalEuros(draft.amountMinor),
    eta: String(pickupEtaMinutes ?? ''),
    notes: draft.notes,
    pay: draft.paymentMode,
    driver: draft.driverUserId ?? '',
    memberId: draft.customerMemberId ?? '',
    fingerprint: draft.fingerprint ?? '',
    reference: draft.receiptReference ?? '',
    distance: oneWayMeters === undefined ? '' : String(oneWayMeters / 1000),
  };
}
