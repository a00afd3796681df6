import { type GetToken, within } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { enrollmentReferrerInfo } from './enrollment';

/** Who stands behind the typed code. Looked up anew at each change; a failure just leaves nobody. */
export function useSponsor(origin: string, getToken: GetToken, code: string, wanted: boolean) {
  const { value, loading } = useReading({
    about: [origin, getToken, code, wanted],
    read(signal) {
      const limit = { ms: 15_000, signal, failure: () => new Error('CANCELLED') };
      return within(limit, (limited) => enrollmentReferrerInfo(origin, getToken, code, limited));
    },
    enabled: wanted,
  });
  return { referrer: value, looking: loading };
}
