import type { AdminApi } from '#/core/requests/adminApi';
import { errorText } from '#/core/requests/errorText';
import { mayBeDone, sentOnceMore } from '#/core/requests/mayBeDone';
import { isRefusal, Refusal } from '#/core/requests/refusal';
import { newChatKey } from '#/core/requests/requestKey';
import { counted, filled, named, type Translate } from '#/i18n/filled';
import type { ActivityCommand } from '../network/activity';
import { longestMs } from '../useAdminCommand';
import { bulkErrors } from './bulk';

export type Suspended = { memberId: string; email: string };
type Failed = { email: string; failure: unknown };

/** The keys of suspensions whose outcome is open, by what they say. */
export type OpenKeys = Map<string, string>;

/**
 * Suspends one member after the other, whatever becomes of each; gives those that failed. Once the line is dead the
 * others are not sent: nobody waits for each of them in turn.
 */
export async function suspendMany(
  api: AdminApi,
  members: readonly Suspended[],
  reason: string,
  keys: OpenKeys,
): Promise<Failed[]> {
  const failed: Failed[] = [];
  let isDead = false;
  for (const { memberId, email } of members) {
    if (isDead) {
      failed.push({ email, failure: new Refusal('NOT_SENT') });
      continue;
    }
    const body: Omit<ActivityCommand, 'requestKey'> = { action: 'suspend', memberId, reason };
    const signature = JSON.stringify(body);
    const requestKey = keys.get(signature) ?? newChatKey();
    keys.set(signature, requestKey);
    const begunAt = Date.now();
    try {
      await sentOnceMore(() => api.call({ ...body, requestKey }));
      keys.delete(signature);
    } catch (failure) {
      isDead = mayBeDone(failure) && Date.now() - begunAt > longestMs;
      if (isRefusal(failure)) keys.delete(signature);
      failed.push({ email, failure });
    }
  }
  return failed;
}

/** What a run came to, with the reason of each failure. */
export function suspensionsDone(t: Translate, total: number, failed: readonly Failed[]): string {
  const done = total - failed.length;
  if (failed.length === 0) return counted(t, '{count} sospesi. Nessuno storico è stato eliminato.', done);
  const reasons = failed.map(({ email, failure }) => named(t, email, t(reasonOf(failure))));
  const incomplete = counted(t, '{count} non completati — {reasons}', failed.length, {
    reasons: reasons.join(' · '),
  });
  return filled(t('{done}; {incomplete}'), { done: counted(t, '{count} sospesi', done), incomplete });
}

/** Without an answer the member may be suspended nevertheless. */
const reasonOf = (failure: unknown) =>
  errorText(mayBeDone(failure) ? new Error('RESULT_UNKNOWN') : failure, bulkErrors, 'non sospeso');
