import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { onTeamChanged } from '../teamChanges';
import { readTeamView, teamCall } from './teamView';

export type TeamStore = { origin: string; getToken: GetToken; actorId: string; merchantId: string };

/**
 * The store's day, for whoever may see it. It is read anew when somebody of the team clocks or asks for a shift; what
 * is being written on the screen stays there meanwhile.
 */
export function useTeamView({ origin, getToken, actorId, merchantId }: TeamStore, enabled: boolean) {
  const call = teamCall(origin, getToken, actorId);
  const reading = useReading({
    about: [origin, getToken, actorId, merchantId],
    enabled,
    read: () => readTeamView(call, merchantId),
    on: onTeamChanged,
    onReturn: 60_000,
    whenSilent: 'tell',
  });
  return { call, reading };
}

export type TeamReading = ReturnType<typeof useTeamView>['reading'];
