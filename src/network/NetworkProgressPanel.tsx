import type { GetToken } from '#/core/requests/exchange';
import { ActivityFeed } from './activity/ActivityFeed';
import { LeaderboardPage } from './leaderboard/LeaderboardPage';

type Props = { kind: 'activity' | 'leaderboard'; origin: string; getToken: GetToken };

/** What the people a member referred have brought, or who of all promoters has brought most. */
export function NetworkProgressPanel({ kind, ...account }: Props) {
  return kind === 'activity' ? <ActivityFeed {...account} /> : <LeaderboardPage {...account} />;
}
