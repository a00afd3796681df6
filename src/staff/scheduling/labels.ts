import { dateFormatter } from '#/core/formats/formatter';
import { asWritten, counted, type Translate } from '#/i18n/filled';
import { colours } from '#/ui/theme';
import { calendarRange, daysFrom, weekBegin, weekdayIndex } from './calendar';
import type { OpenShift } from './schedulingRecords';

type StatusView = { label: string; tone: 'muted' | 'good' | 'bad' | 'outline' };
type PlanStatusView = { label: string; color: string; bg: string; border: string };
type UrgencyTone = 'danger' | 'primary' | 'muted';

const urgencies = new Map<string, [label: string, tone: UrgencyTone]>([
  ['low', ['Bassa', 'muted']],
  ['high', ['Alta', 'primary']],
  ['urgent', ['URGENTE', 'danger']],
]);

export const urgencyLabel = (urgency: string): string => urgencies.get(urgency)?.[0] ?? 'Normale';
export const urgencyTone = (urgency: string): UrgencyTone => urgencies.get(urgency)?.[1] ?? 'muted';

export function placesLabel(remaining: number, t: Translate = asWritten): string {
  return remaining > 0 ? counted(t, '{count} posto/i disponibile/i', remaining) : t('Completo');
}

/** How the person's own application to an open shift stands; nothing when they may apply again. */
export function applicationView(status?: string): StatusView | undefined {
  switch (status) {
    case 'pending':
      return { label: 'Candidatura in attesa...', tone: 'muted' };
    case 'approved':
      return { label: 'Candidatura accettata', tone: 'good' };
    case 'rejected':
      return { label: 'Candidatura rifiutata', tone: 'bad' };
  }
}

/** How the exchange of a plan stands. */
export function swapStatusView(status?: string): StatusView {
  switch (status) {
    case 'pending':
      return { label: 'In attesa', tone: 'muted' };
    case 'approved':
      return { label: 'Approvato', tone: 'good' };
    case 'rejected':
      return { label: 'Rifiutato', tone: 'bad' };
    default:
      return { label: 'Disponibile', tone: 'outline' };
  }
}

const scheduled = {
  label: 'Programmato',
  color: colours.violet,
  bg: 'rgba(139,92,246,.15)',
  border: 'rgba(139,92,246,.3)',
};
const running = {
  label: 'In corso',
  color: '#22c55e',
  bg: 'rgba(34,197,94,.15)',
  border: 'rgba(34,197,94,.3)',
};
const over = {
  label: 'Completato',
  color: '#cbd5e1',
  bg: 'rgba(255,255,255,.05)',
  border: 'rgba(255,255,255,.08)',
};

export function planStatusView(status: string): PlanStatusView {
  if (status === 'scheduled') return scheduled;
  return status === 'in_progress' ? running : over;
}

export function openShiftTitle(shift: Pick<OpenShift, 'start' | 'end' | 'offeredRateMinor'>): string {
  return `${shift.start} - ${shift.end} • €${shift.offeredRateMinor / 100}/h`;
}

export const firstName = (name: string): string => name.trim().split(/\s+/)[0] ?? '';

/** From Monday, in Italian. */
export const weekdayShort = ['Lun', 'Mar', 'Mer', 'Gio', 'Ven', 'Sab', 'Dom'];

/** Writes a day of the stores' calendar, in whatever zone the phone is; a text that is no day stays as it is. */
function dayText(options: Intl.DateTimeFormatOptions) {
  const write = dateFormatter({ ...options, timeZone: 'UTC' });
  return (day: string): string => {
    const [, year, month, date] = /^(\d{4})-(\d\d)-(\d\d)$/.exec(day) ?? [];
    return year ? write(Date.UTC(Number(year), Number(month) - 1, Number(date), 12)) : day;
  };
}

const withoutStop = (text: string) => text.replace('.', '');

const dayAndShortMonth = dayText({ day: '2-digit', month: 'short' });
const weekdayAndDay = dayText({ weekday: 'short', day: 'numeric' });
const monthAndYear = dayText({ month: 'long', year: 'numeric' });

export const shortDay = (day: string): string => withoutStop(dayAndShortMonth(day));
export const dayLabel = dayText({ day: '2-digit', month: 'long', year: 'numeric' });
/** The same without its year. */
export const dayOfYear = dayText({ day: '2-digit', month: 'long' });
export const longDay = dayText({ weekday: 'long', day: '2-digit', month: 'long' });
/** When a shift is, in words: "martedì 12 gennaio · 17:30 → 22:30". */
export const shiftTime = ({
  date,
  start,
  end,
}: {
  date: string | null;
  start: string | null;
  end: string | null;
}) => [date && longDay(date), start && end && `${start} → ${end}`].filter(Boolean).join(' · ') || '—';
export const weekdayDay = (day: string): string => withoutStop(weekdayAndDay(day));

/** A month's days, and how many weekdays come before the first of them. */
export function monthLayout(day: string): { title: string; offset: number; dates: string[] } {
  const { fromDate, toDate } = calendarRange(day, 'month');
  return {
    title: monthAndYear(fromDate),
    offset: weekdayIndex(fromDate),
    dates: daysFrom(fromDate, Number(toDate.slice(8))),
  };
}

export function weekLayout(day: string): { title: string; dates: string[] } {
  const dates = daysFrom(weekBegin(day), 7);
  return { title: [dates[0], dates[6]].map((end) => shortDay(end as string)).join(' — '), dates };
}
