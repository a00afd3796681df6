import { ageOf } from '#/core/ageOf';
import { madeOnce } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';
import { translateFor } from '#/i18n/translate';
import type { HomeSummary, MemberView, WalletMovement, WalletPage } from '#/member/memberFormat';

type Today = HomeSummary['today'];
type LevelFigures = Pick<Today['levels'][number], 'level' | 'count' | 'points'>;

export const PULSE_INTERVAL_MS = 20_000;
/** A little less, so that a tick doesn't miss its turn because the last answer took a moment. */
const leastAge = PULSE_INTERVAL_MS - 500;

export function shouldPoll(appState: string, lastSuccess: number, now = Date.now()): boolean {
  return appState === 'active' && ageOf(lastSuccess, now) >= leastAge;
}

/** The movements that came since the last answer; none for the first one, which only tells how things stand. */
export function freshMovementIds(
  known: ReadonlySet<string> | null,
  movements: readonly Pick<WalletMovement, 'id'>[],
): string[] {
  return known ? movements.map(({ id }) => id).filter((id) => !known.has(id)) : [];
}

export function isEarningMovement(
  { direction, kind }: Pick<WalletMovement, 'direction' | 'kind'>,
  kinds: ReadonlySet<string>,
): boolean {
  return direction === 'credit' && kinds.has(kind);
}

export function levelsOfCommissions(
  movements: readonly Pick<WalletMovement, 'direction' | 'kind' | 'level'>[],
): number[] {
  return movements.flatMap(({ direction, kind, level }) =>
    kind === 'commission' && direction === 'credit' && level && level >= 1 && level <= 5 ? [level] : [],
  );
}

export function cashbackToday(today?: Today): { count: string; points: string } {
  return today?.cashback ?? { count: '0', points: '0' };
}

export function levelCells(levels: readonly LevelFigures[] = []) {
  return [1, 2, 3, 4, 5].map((level) => {
    const { count = '0', points = '0' } = levels.find((figures) => figures.level === level) ?? {};
    return { level, count, points, earned: (amountOf(points) ?? 0n) > 0n };
  });
}

export type Direction = 'up' | 'down';

export function moveDirection(before?: string | null, after?: string | null): Direction | null {
  const [from, to] = [amountOf(before), amountOf(after)];
  if (from === null || to === null || from === to) return null;
  return to > from ? 'up' : 'down';
}

function amountOf(points?: string | null): bigint | null {
  return /^-?\d+$/.test(points ?? '') ? BigInt(points as string) : null;
}

/** The figures whose moves the card shows. */
export type Readings = { total: string | null; commission: string | null; cashback: string };

type PulseAnswer = { me: MemberView; wallet: WalletPage };

export function readingsOf({ me, wallet }: PulseAnswer): Readings {
  const today = me.home?.today;
  return {
    total: wallet.balancePoints ?? me.balancePoints,
    commission: today?.points ?? null,
    cashback: cashbackToday(today).points,
  };
}

/** Where an answer's figures moved from: those of a new day begin at nothing, which is no loss. */
export function readingsBefore(before: PulseAnswer, after: PulseAnswer): Readings {
  const [lastDay, day] = [before.me.home?.day, after.me.home?.day];
  const readings = readingsOf(before);
  return lastDay && day && lastDay !== day ? { ...readings, commission: '0', cashback: '0' } : readings;
}

const dayFormat = madeOnce(
  (locale: string) =>
    new Intl.DateTimeFormat(locale, { day: 'numeric', month: 'short', timeZone: shopTimeZone }),
);

export function relativeTime(instant: string, now = Date.now(), locale = 'it'): string {
  const time = Date.parse(instant);
  if (Number.isNaN(time)) return '';
  const seconds = Math.max(0, Math.round((now - time) / 1000));
  const t = translateFor(locale);
  if (seconds < 60) return t('ora');
  if (seconds < 3600) return `${Math.floor(seconds / 60)} ${t('min fa')}`;
  if (seconds < 86_400) return `${Math.floor(seconds / 3600)} ${t('h fa')}`;
  return dayFormat(locale).format(time);
}

export function creditsLabel(count: string, locale = 'it'): string {
  return translateFor(locale)(count === '1' ? 'accredito' : 'accrediti');
}
