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

const twoDigits = (value: number) => String(value).padStart(2, '0');
const midnight = (date: Date) => new Date(date.getFullYear(), date.getMonth(), date.getDate()).getTime();

/** The end of a pause in words, by the phone's own clock. */
export function pauseUntilLabel(instant: string, now: Date | number = Date.now()): string {
  const end = new Date(instant);
  if (end.getFullYear() >= 9999) return 'fino a nuovo avviso';
  const time = `${twoDigits(end.getHours())}:${twoDigits(end.getMinutes())}`;
  const days = Math.round((midnight(end) - midnight(new Date(now))) / 86_400_000);
  if (days <= 0) return `fino alle ${time}`;
  if (days === 1) return `fino a domani alle ${time}`;
  return `fino al ${twoDigits(end.getDate())}/${twoDigits(end.getMonth() + 1)} alle ${time}`;
}

/** What a customer is told; null when nothing is paused. */
export function pauseNotice({ orders, delivery }: StorePause, now: Date | number = Date.now()) {
  if (orders) {
    const until = pauseUntilLabel(orders, now);
    return `Ordini in pausa ${until}. Il punto vendita non accetta ordini in questo momento.`;
  }
  if (delivery) return `Consegne in pausa ${pauseUntilLabel(delivery, now)}. Puoi ordinare da asporto.`;
  return null;
}
