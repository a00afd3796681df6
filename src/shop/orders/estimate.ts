import {
  also,
  type Check,
  type Checked,
  either,
  flag,
  object,
  oneOf,
  optional,
  readableDate,
  text,
  whole,
} from '#/core/checks/check';

const average: Check<number> = (value): value is number =>
  typeof value === 'number' && value > 0 && value < 120;

const asked = { storeId: text(), orderId: optional(text()), asOf: readableDate };

const unneeded = object({ ...asked, state: oneOf('not_applicable') });
const scheduled = also(
  object({ ...asked, state: oneOf('scheduled'), pickupAt: readableDate }),
  ({ pickupAt, asOf }) => Date.parse(pickupAt) > Date.parse(asOf),
);
const ready = also(
  object({
    ...asked,
    state: oneOf('ready'),
    minimumMinutes: whole(10),
    maximumMinutes: whole(10),
    queueLength: whole(0),
    sampleSize: whole(0),
    averagePreparationMinutes: average,
    rushHour: flag,
    confidence: oneOf('high', 'medium'),
    remainingMinutes: optional(whole(0)),
  }),
  (estimate) =>
    estimate.maximumMinutes >= estimate.minimumMinutes &&
    (estimate.confidence === 'high') === estimate.sampleSize > 5 &&
    (estimate.remainingMinutes === undefined) === (estimate.orderId === undefined),
);

export type ReadyEstimate = Checked<typeof ready>;

const forOrder = either(unneeded, scheduled, ready);

/** How long a store needs for a cart, or still needs for an order. */
export type PreparationEstimateView = Checked<typeof forOrder>;

/** Gives the reply as it came when it is an estimate of just this order, or of a cart when there is none. */
export function preparationEstimate(
  reply: unknown,
  storeId: string,
  orderId?: string,
): PreparationEstimateView {
  const valid: Check<PreparationEstimateView> = orderId === undefined ? ready : forOrder;
  if (!valid(reply) || reply.storeId !== storeId || reply.orderId !== orderId) {
    throw new Error('INVALID_PREPARATION_ESTIMATE');
  }
  return reply;
}
