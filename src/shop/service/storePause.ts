import { twoDigits } from '#/core/formats/twoDigits';
import { filled } from '#/i18n/filled';

/** Until when a store refuses orders, or only deliveries; null where no pause is in force. */
export type StorePause = { orders: string | null; delivery: string | null };

type PausedStore = { ordersPausedUntil?: string | null; deliveryPausedUntil?: string | null };

/** The pauses that a store can choose, with the words on their buttons. */
export const pauseDurations = [
  ['1h', '1 ora'],
  ['2h', '2 ore'],
  ['1d', '1 giorno'],
  ['indefinite', 'Fino a riattivazione'],
] as const;

export function storePause(store: PausedStore | null | undefined, now: number = Date.now()): StorePause {
  const inForce = (until: string | null | undefined) => (until && Date.parse(until) > now ? until : null);
  return { orders: inForce(store?.ordersPausedUntil), delivery: inForce(store?.deliveryPausedUntil) };
}

const asWritten = (text: string) => text;
const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/** The end of a pause in words, by the phone's own clock. */
export function pauseUntilLabel(instant: string, now: Date | number = Date.now(), t = asWritten): string {
  const end = new Date(instant);
  if (end.getFullYear() >= 9999) return t('fino a nuovo avviso');
  const time = `${twoDigits(end.getHours())}:${twoDigits(end.getMinutes())}`;
  const days = Math.round((midnight(end) - midnight(new Date(now))) / 86_400_000);
  if (days <= 0) return filled(t('fino alle {time}'), { time });
  if (days === 1) return filled(t('fino a domani alle {time}'), { time });
  const day = `${twoDigits(end.getDate())}/${twoDigits(end.getMonth() + 1)}`;
  return filled(t('fino al {day} alle {time}'), { day, time });
}

/** What a customer is told; null when nothing is paused. */
export function pauseNotice(
  { orders, delivery }: StorePause,
  now: Date | number = Date.now(),
  t = asWritten,
) {
  if (orders) {
    const text = t('Ordini in pausa {until}. Il punto vendita non accetta ordini in questo momento.');
    return filled(text, { until: pauseUntilLabel(orders, now, t) });
  }
  if (delivery) {
    const text = t('Consegne in pausa {until}. Puoi ordinare da asporto.');
    return filled(text, { until: pauseUntilLabel(delivery, now, t) });
  }
  return null;
}
