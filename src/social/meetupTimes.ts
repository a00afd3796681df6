import { twoDigits } from '#/core/formats/twoDigits';
import { asWritten, counted, filled, type Translate } from '#/i18n/filled';
import type { Meetup } from './meetups';

const MINUTE = 60_000;

/** How long an offer still waits for its answer. */
export function offerRemaining(
  expiresAt: string | null | undefined,
  now: number,
  t: Translate = asWritten,
): string {
  const left = Date.parse(expiresAt ?? '') - now;
  if (Number.isNaN(left)) return '';
  if (left <= 0) return t('Scaduta');
  if (left < MINUTE) return t('Scade tra meno di un minuto');
  const minutes = Math.ceil(left / MINUTE);
  return minutes === 1 ? t('Scade tra 1 minuto') : counted(t, 'Scade tra {count} minuti', minutes);
}

/** Why an offer is refused as long as one of the two has another meet-up: `live` is the member's own. */
export function busyMessage(
  live: Meetup | null,
  otherName: string | undefined,
  now: number,
  t: Translate = asWritten,
): string {
  if (!live) {
    const text = otherName
      ? t(
          '{name} ha già un’offerta o un incontro in corso. Le offerte senza risposta scadono dopo 30 minuti: riprova più tardi.',
        )
      : t(
          'Questa persona ha già un’offerta o un incontro in corso. Le offerte senza risposta scadono dopo 30 minuti: riprova più tardi.',
        );
    return filled(text, { name: otherName ?? '' });
  }
  if (live.status === 'active') {
    return t('Hai già un incontro in corso. Chiudila o annullala prima di farne un’altra.');
  }
  const remaining = offerRemaining(live.expiresAt, now, t);
  const left = remaining && ` (${remaining.charAt(0).toLowerCase()}${remaining.slice(1)})`;
  return filled(t('Hai già un’offerta in attesa{left}. Chiudila o annullala prima di farne un’altra.'), {
    left,
  });
}

/** The clock of a meet-up under way: "1:15". */
export function mmss(seconds: number): string {
  return `${Math.floor(seconds / 60)}:${twoDigits(seconds % 60)}`;
}

export function secondsSince(startedAt: string | null, now: number): number {
  return Math.max(0, Math.round((now - Date.parse(startedAt ?? '')) / 1000)) || 0;
}
