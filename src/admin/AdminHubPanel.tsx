import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { readMember } from '#/member/memberViews';
import { Card } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { prose } from '#/ui/theme';
import { AdminCentre } from './centre/AdminCentre';
import { CentreHead } from './centre/CentreHead';

type Props = {
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

/** The administrators' console; anyone else sees only that it isn't theirs. */
export function AdminHubPanel({ origin, getToken, onClose }: Props) {
  const role = useReading({
    about: [origin, getToken],
    read: (signal) => readIsAdmin(origin, getToken, signal),
    afterFailure: 'drop',
  });
  const isAdmitted = !role.loading && role.value === true;
  useNativeBack(!isAdmitted, onClose, backLevel.tool);

  if (isAdmitted) return <AdminCentre getToken={getToken} onClose={onClose} origin={origin} />;
  return (
    <>
      <CentreHead onClose={onClose} />
      {role.loading ? (
        <Spinner accessibilityMessage="Caricamento" />
      ) : (
        <>
          {role.failure ? <Notice message={apiMessage(role.failure)} /> : null}
          <Card>
            <Text
              message="L’amministrazione richiede il ruolo amministratore globale corrente."
              style={prose}
            />
            <TextLink message="Riprova" onPress={role.read} />
          </Card>
        </>
      )}
    </>
  );
}

async function readIsAdmin(origin: string, getToken: GetToken, signal: AbortSignal): Promise<boolean> {
  const view = await readMember(
    origin,
    'network-dashboard',
    getToken,
    signal,
    undefined,
    undefined,
    undefined,
    true,
  );
  return view.roles?.admin === true;
}
