import { numberFormatter } from '#/core/formats/formatter';
import { errorText } from '#/core/requests/errorText';
import { calendarDay } from './activity';

export type Period = 'week' | 'month';

/** A part whose source could not be read is null. */
export type NetworkStatsReport = {
  period: Period;
  /** Some of the sources could not be read. */
  incomplete: boolean;
  totals: {
    /** Points with the members, in the stores' stock, and earned in all. */
    coins: number;
    pvStock: number;
    earned: number;
    users: number;
    /** In the career, or not yet. */
    activated: number;
    neverActivated: number;
    /** Stores. */
    pv: number;
  } | null;
  /** Who joined; `change` in percent. */
  week: { thisWeek: number; lastWeek: number; change: number } | null;
  /** By week or month, each told by its first day. */
  growth: { start: string; count: number }[] | null;
  /** `ratePercent` of what the order cost. */
  commissionByLevel: { level: number; ratePercent: number; points: number }[] | null;
  career: { level: string; count: number }[] | null;
  /** Who earned most, first. */
  top: { memberId: string; name: string; earned: number; direct: number; network: number }[] | null;
};

export const networkStatsMessage = (failure: unknown) =>
  errorText(
    failure,
    {
      MEMBERS_INTERFACE_DISABLED: 'Statistiche rete non ancora disponibili.',
      ACTIVITY_FORBIDDEN: 'Questo account non ha i permessi necessari.',
    },
    'Statistiche non disponibili. Controlla la connessione e riprova.',
  );

export const amount = numberFormatter();

/** How a bar of the growth is called. */
export const periodLabel: Record<Period, (start: string) => string> = {
  week: calendarDay({ day: '2-digit', month: '2-digit' }),
  month: calendarDay({ month: 'short' }),
};

/** How far each bar goes, in percent of the longest: what is there at all shows. */
export function barLengths(values: number[]): number[] {
  const most = Math.max(1, ...values);
  return values.map((value) => Math.max(value > 0 ? 3 : 0, Math.round((value / most) * 100)));
}
