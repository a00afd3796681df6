import type { Check } from '#/core/checks/check';
import { type AdminApi, type AdminCommand, createAdminApi } from '#/core/requests/adminApi';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { useAdminClient } from '#/core/requests/useAdminClient';
import { type ReadingOptions, useReading } from '#/core/screen/useReading';
import { withParts } from '../withParts';

export type ReportProps = { origin: string; getToken: GetToken };

/**
 * A report that the service makes for administrators, read again `every` so many milliseconds. What was read
 * stays beside a failure, unless something else was looked for.
 */
export function useReport<Report>(
  props: ReportProps,
  command: AdminCommand,
  parts: Check<unknown>,
  every?: number,
) {
  return useReports(props, async (api) => withParts<Report>(await api.call(command), parts), {
    again: [JSON.stringify(command)],
    every,
  });
}

/** The same for one that takes several requests. */
export function useReports<Report>(
  { origin, getToken }: ReportProps,
  read: (api: AdminApi, isWanted: () => boolean) => Promise<Report>,
  options: Pick<ReadingOptions<Report>, 'again' | 'every'>,
) {
  const client = useAdminClient(createReadsApi, origin, getToken);
  return useReading<Report>({
    about: [origin, getToken],
    onReturn: options.every ?? 60_000,
    ...options,
    read: (signal) => read(client(), () => !signal.aborted),
    afterFailure: 'dropOther',
    whenSilent: 'tell',
  });
}

const createReadsApi = (origin: string, getToken: GetToken) =>
  createAdminApi(origin, getToken, '/api/mobile/v1/admin-reads');

/** The texts of a report's failures: of the service that isn't there yet, and of what nobody foresaw. */
export const reportMessage =
  (disabled: string, otherwise: string, own: Record<string, string> = {}) =>
  (failure: unknown): string =>
    errorText(
      failure,
      {
        ADMIN_READ_DISABLED: disabled,
        ADMIN_READ_FORBIDDEN: 'Questo account non ha i permessi necessari.',
        RESULT_UNKNOWN: 'Esito non ricevuto. Riprova.',
        ...own,
      },
      otherwise,
    );
