import type { NetworkDashboard } from '#/member/networkFormat';
import { colours } from '#/ui/theme';

/**
 * The career, the lowest level first: how many people who have bought something it takes, among those whom the
 * member invited and in the five levels of the network.
 */
export const CAREER_LEVELS = [
  { name: 'Cliente', minDirect: 0, minNetwork: 0 },
  { name: 'Promotore', minDirect: 1, minNetwork: 0 },
  { name: 'Leader', minDirect: 5, minNetwork: 15 },
  { name: 'Manager', minDirect: 5, minNetwork: 50 },
  { name: 'Direttore', minDirect: 5, minNetwork: 120 },
] as const;

export type CareerLevel = (typeof CAREER_LEVELS)[number];
type Career = NonNullable<NetworkDashboard['career']>;

/** The career of somebody with so many buyers among their invited people and in their network. */
export function careerQualification(directPurchased: number, networkPurchased: number): Career {
  const areCounts = [directPurchased, networkPurchased].every(
    (count) => Number.isSafeInteger(count) && count >= 0,
  );
  if (!areCounts) throw new Error('INVALID_CAREER_COUNTS');
  const reached = CAREER_LEVELS.findLastIndex(
    ({ minDirect, minNetwork }) => minDirect <= directPurchased && minNetwork <= networkPurchased,
  );
  const next = CAREER_LEVELS[reached + 1];
  return {
    level: (CAREER_LEVELS[reached] as CareerLevel).name,
    directPurchased,
    networkPurchased,
    next: next
      ? {
          level: next.name,
          missingDirect: Math.max(0, next.minDirect - directPurchased),
          missingNetwork: Math.max(0, next.minNetwork - networkPurchased),
        }
      : null,
  };
}

/** How far the member has come towards the next level, in percent; null outside the circuit. */
export function careerProgress({ career }: Pick<NetworkDashboard, 'career'>) {
  if (!career) return null;
  const target = CAREER_LEVELS.find(({ name }) => name === career.next?.level);
  const directPercent = percentOf(career.directPurchased, target?.minDirect);
  const networkPercent = percentOf(career.networkPurchased, target?.minNetwork);
  const percent = target?.minNetwork ? (directPercent + networkPercent) / 2 : directPercent;
  return { percent, directPercent, networkPercent };
}

function percentOf(count: number, needed = 0): number {
  return needed === 0 ? 100 : Math.min(100, (count / needed) * 100);
}

/** From red at the beginning of the way to green near its end. */
export function networkCareerTone(percent: number): string {
  if (percent >= 80) return '#23c483';
  if (percent >= 50) return colours.gold;
  return percent >= 25 ? colours.info : colours.brand;
}
