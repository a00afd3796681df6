import { useEffect, useState } from 'react';
import { type GetToken, within } from '#/core/requests/exchange';
import { type EnrollmentReferrer, enrollmentReferrerInfo } from './enrollment';

type Lookup = { code: string; referrer?: EnrollmentReferrer };

/** Who stands behind the typed code. Looked up anew at each change; a failure just leaves nobody. */
export function useSponsor(origin: string, getToken: GetToken, code: string, wanted: boolean) {
  const [lookup, setLookup] = useState<Lookup>();

  useEffect(() => {
    if (!wanted) return;
    const left = new AbortController();
    const limit = { ms: 15_000, signal: left.signal, failure: () => new Error('CANCELLED') };
    within(limit, (signal) => enrollmentReferrerInfo(origin, getToken, code, signal))
      .catch(() => undefined)
      .then((referrer) => {
        if (!left.signal.aborted) setLookup({ code, referrer });
      });
    return () => {
      left.abort();
      setLookup(undefined);
    };
  }, [origin, getToken, code, wanted]);

  const current = wanted && lookup?.code === code ? lookup : undefined;
  return { referrer: current?.referrer, looking: wanted && !current };
}
