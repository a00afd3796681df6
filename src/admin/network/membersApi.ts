import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { type AdminCommand, createAdminApi } from '../adminApi';
import { useAdminClient } from '../useAdminClient';
import type { Account } from '../useToolReading';

/** Where the console reads and changes the members of the circuit. */
export const membersPath = '/api/mobile/v1/admin-members';

const createMembersApi = (origin: string, getToken: GetToken) =>
  createAdminApi(origin, getToken, membersPath);

export function useMembersApi({ origin, getToken }: Account) {
  return useAdminClient(createMembersApi, origin, getToken);
}

/** A report about the members. Asked for otherwise, it is read again; what was shown stays until then. */
export function useMembersReport<Report>(account: Account, command: AdminCommand) {
  const api = useMembersApi(account);
  return useReading<Report>({
    about: [account.origin, account.getToken],
    again: [JSON.stringify(command)],
    read: () => api().call(command) as Promise<Report>,
  });
}
