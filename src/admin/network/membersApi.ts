import type { Check } from '#/core/checks/check';
import { type AdminCommand, createAdminApi } from '#/core/requests/adminApi';
import type { GetToken } from '#/core/requests/exchange';
import { useAdminClient } from '#/core/requests/useAdminClient';
import { useReading } from '#/core/screen/useReading';
import type { Account } from '../useToolReading';
import { withParts } from '../withParts';

/** Where the console reads and changes the members of the circuit. */
export const membersPath = '/api/mobile/v1/admin-members';

const createMembersApi = (origin: string, getToken: GetToken) =>
  createAdminApi(origin, getToken, membersPath);

export function useMembersApi({ origin, getToken }: Account) {
  return useAdminClient(createMembersApi, origin, getToken);
}

/** A report about the members. Asked for otherwise, it is read again; what was shown stays until then. */
export function useMembersReport<Report>(account: Account, command: AdminCommand, parts: Check<unknown>) {
  const api = useMembersApi(account);
  return useReading<Report>({
    about: [account.origin, account.getToken],
    again: [JSON.stringify(command)],
    read: async () => withParts<Report>(await api().call(command), parts),
    onReturn: 60_000,
    // What one search found is no answer to the next.
    afterFailure: 'query' in command ? 'dropOther' : 'keep',
  });
}
