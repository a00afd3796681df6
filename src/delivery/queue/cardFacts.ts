import { type Delivery, minutesBetween, num } from '#/drivers/runs/deliveries';

/** How long a trip takes or took, beside its estimate. */
export function tripTimes(run: Delivery, now: number) {
  const estimate = num(run.estimated_delivery_minutes) || null;
  const elapsed = elapsedMinutes(run, now);
  // Either may have decimals, which a subtraction would leave with a tail.
  const difference = elapsed !== null && estimate !== null ? Number((elapsed - estimate).toFixed(2)) : null;
  return { estimate, elapsed, difference };
}

function elapsedMinutes(run: Delivery, now: number): number | null {
  if (run.state === 'delivered') return num(run.delivery_minutes);
  return run.state === 'in_transit' && run.started_at ? minutesBetween(run.started_at, now) : null;
}

/** There and back, in kilometres. */
export function paidDistance({ one_way_meters }: Delivery): number | null {
  return one_way_meters == null ? null : (one_way_meters * 2) / 1000;
}

/** The customer's number as a phone dials it, or null when it is none. */
export function dialable(phone: string): string | null {
  const number = phone.replace(/[\s().-]/g, '');
  return /^\+?\d{8,15}$/.test(number) ? number : null;
}

/** When the kitchen has a waiting order ready, on the phone's own clock. */
export function pickupTime({ state, created_at, pickup_eta_minutes }: Delivery): string | null {
  if (state !== 'pending' || !pickup_eta_minutes) return null;
  const ready = new Date(Date.parse(created_at) + pickup_eta_minutes * 60_000);
  return ready.toLocaleTimeString(undefined, { hour: '2-digit', minute: '2-digit' });
}
