import { hexadecimal } from '#/core/kept/hexadecimal';
import { codeOf } from '#/core/requests/errorText';
import { type GetToken, within } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { getItem, setItem } from '#/platform/secureStorage';
import { enrollmentContextData, enrollmentRequest } from './enrollment';

/** "needs": the identity has no profile at the service yet, and the welcome must make one. */
type FirstRun = 'unknown' | 'done' | 'needs';

/** Under it the phone keeps that this identity has a profile. */
export function linkedKey(origin: string, subject: string): string {
  return `zefo.linked.${hexadecimal(`${origin}|${subject}`)}`;
}

export function firstRunFromError(failure: unknown): FirstRun {
  return codeOf(failure) === 'IDENTITY_NOT_LINKED' ? 'needs' : 'done';
}

async function isLinked(key: string): Promise<boolean> {
  const flag = await getItem(key).catch(() => null);
  return flag === '1';
}

async function probe(
  origin: string,
  getToken: GetToken,
  key: string,
  signal: AbortSignal,
): Promise<FirstRun> {
  if (await isLinked(key)) return 'done';
  try {
    const reply = await enrollmentRequest(origin, getToken, 'context', undefined, undefined, signal);
    enrollmentContextData(reply);
  } catch (failure) {
    // Only a clear answer holds a person back; a failing probe never locks anyone out.
    return firstRunFromError(failure);
  }
  if (!signal.aborted) await setItem(key, '1').catch(() => {});
  return 'done';
}

/** Whether the signed-in identity already has a profile at the service. */
export function useFirstRun(
  origin: string | undefined,
  getToken: GetToken | undefined,
  subject: string | undefined,
  enabled: boolean,
) {
  const canProbe = enabled && origin && getToken && subject;
  const { value = 'unknown', change } = useReading<FirstRun>({
    about: [origin, subject, enabled],
    again: [getToken],
    read: canProbe
      ? (signal) => {
          const limit = { ms: 15_000, signal, failure: () => new Error('CANCELLED') };
          const key = linkedKey(origin, subject);
          return within(limit, (limited) => probe(origin, getToken, key, limited)).catch(firstRunFromError);
        }
      : undefined,
  });

  return {
    state: value,
    finish() {
      if (origin && subject) setItem(linkedKey(origin, subject), '1').catch(() => {});
      change(() => 'done');
    },
  };
}
