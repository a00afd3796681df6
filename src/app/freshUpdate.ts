export const freshUpdateWaitMs = 15_000;
export const freshUpdateRetryMs = 600_000;
export const freshUpdateKey = 'zefo.fresh-update-tried';

/**
 * Whether a launch of the scripts built into the package should look for newer ones. An attempt of the
 * last minutes speaks against it: the system may just have fallen back to the built-in scripts.
 */
export function shouldFetchFreshUpdate(input: {
  embedded: boolean;
  enabled: boolean;
  development: boolean;
  lastTried: string | null;
  now: number;
}): boolean {
  if (!input.embedded || !input.enabled || input.development) return false;
  const tried = Number(input.lastTried ?? Number.NaN);
  const recent = Number.isFinite(tried) && input.now >= tried && input.now - tried < freshUpdateRetryMs;
  return !recent;
}
