import { type GetToken, within } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import type { NetworkDashboard } from '#/member/networkFormat';
import { ensureInviteCode } from '#/onboarding/enrollment';
import type { CodeState } from '../MissingCode';

const longestWait = 15_000;

type Subject = { origin: string; getToken: GetToken; enrollmentEnabled: boolean };

/** The code that the member invites with. Who has none yet gets one, once their profile is complete. */
export function useShareCode(network: NetworkDashboard | undefined, subject: Subject) {
  const { origin, getToken, enrollmentEnabled } = subject;
  const known = network?.inviteCode ?? network?.referralCode ?? null;
  const isDue = enrollmentEnabled && network?.profileComplete === true && !known;
  const memberId = isDue ? network.memberId : null;
  const { value, failure, read } = useReading({
    about: [origin, getToken, memberId],
    read: memberId
      ? (signal) =>
          within({ ms: longestWait, signal, failure: () => new Error('RESULT_UNKNOWN') }, (cancelled) =>
            ensureInviteCode(origin, getToken, memberId, cancelled),
          )
      : undefined,
  });

  const shareCode = known ?? value ?? null;
  let codeState: CodeState;
  if (memberId && !shareCode) codeState = failure ? 'error' : 'loading';
  return { shareCode, codeState, onRetryCode: read };
}
