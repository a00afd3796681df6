import { unread } from '#/core/requests/apiError';
import { errorText } from '#/core/requests/errorText';
import { calendarDay } from './activity';

type Known = { memberId: string; name: string; email: string };

export type FirstPurchaseReport = {
  /** `rate` in percent. */
  stats: { never: number; recent: number; rate: number };
  /** Joined so many days ago, and never bought. A hundred at most, as in the other list. */
  never: (Known & { daysAgo: number })[];
  /** Bought for the first time within thirty days. */
  recent: (Known & { purchasedOn: string; bonus: number })[];
  truncated: boolean;
};

export const shortDay = calendarDay({ day: '2-digit', month: 'short' });

export const firstPurchaseMessage = (failure: unknown) =>
  errorText(
    failure,
    {
      MEMBERS_INTERFACE_DISABLED: 'Monitor primo acquisto non ancora disponibile.',
      ACTIVITY_FORBIDDEN: 'Questo account non ha i permessi necessari.',
    },
    unread,
  );
