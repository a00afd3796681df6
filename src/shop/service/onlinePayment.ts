import { type Checked, object, oneOf } from '#/core/checks/check';
import { settings } from '#/core/settings';

const paymentState = oneOf(
  'none',
  'open',
  'processing',
  'expired',
  'failed',
  'completed',
  'paid_pending',
  'cancelled',
  'review',
);

export type OnlinePaymentState = Checked<typeof paymentState>;

/** Where an online payment stands; an open one says where the customer pays. */
export type OnlinePaymentResult =
  { state: 'open'; url: string } | { state: Exclude<OnlinePaymentState, 'open'>; url?: undefined };

/** The address of a hosted payment page, or null for any other address. */
export function checkoutUrl(value: unknown): string | null {
  if (typeof value !== 'string' || !URL.canParse(value)) return null;
  const url = new URL(value);
  const isPaymentPage =
    url.protocol === 'https:' &&
    url.host === settings.checkoutHost &&
    url.username === '' &&
    url.password === '';
  return isPaymentPage ? url.href : null;
}

const payment = object({ state: paymentState });

export function validOnlineResult(value: unknown): value is OnlinePaymentResult {
  if (!payment(value)) return false;
  const { url } = value as { url?: unknown };
  return value.state === 'open' ? checkoutUrl(url) !== null : url === undefined;
}
