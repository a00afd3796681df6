import { useAppPreferences } from '#/ui/AppPreferences';
import { Text } from '#/ui/kit';
import { smallPrint } from '#/ui/theme';
import type { StaffPermissionProfile } from './staffPermissions';

export const bindingLabels: Record<StaffPermissionProfile['bindingStatus'], string> = {
  linked: 'Account collegato',
  unlinked: 'Account non collegato',
  disabled: 'Account disabilitato',
  role_revoked: 'Ruolo staff revocato',
  mismatch: 'Collegamento cambiato: deleghe precedenti non attive',
};

const statusLabels = new Map([
  ['active', 'Attivo'],
  ['inactive', 'Non attivo'],
]);

export const statusLabel = (status: string): string => statusLabels.get(status) ?? status;

type Props = {
  /** With the place of the account: "Account: {account}". */
  message: string;
  account: Pick<StaffPermissionProfile, 'linkedUserId' | 'linkedAccountName'>;
};

/** The account behind a profile, with its id: rights go to the account and not to the name. */
export function AccountName({ message, account }: Props) {
  const { t } = useAppPreferences();
  const { linkedAccountName, linkedUserId } = account;
  return (
    <Text
      message={message}
      selectable
      style={smallPrint}
      values={{ account: `${linkedAccountName || t('Account ZEFO')} · ${linkedUserId}` }}
    />
  );
}
