import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { EmployeeActivation, EmployeeRoster } from '../../lifecycle/employeeRecords';
import { payrollDate } from '../../payroll/payrollFormats';
import { teamButtons, teamStyles } from '../../teamStyles';
import { decisionOn, type Verdict } from './decisions';
import { contactOf } from './peopleOrder';
import type { PeopleRegister } from './usePeopleRegister';

export function pendingRequests(roster: EmployeeRoster | undefined): EmployeeActivation[] {
  return roster?.activations.filter(({ status }) => status === 'pending_approval') ?? [];
}

/** People whom the store’s earlier records name, and about whom nobody has decided yet. */
export function ImportedRequests({ register }: { register: PeopleRegister }) {
  const { roster, locked, open } = register;
  const { t } = useAppPreferences();
  const waiting = roster?.profiles.filter(
    ({ status, provenance, allowedActions }) =>
      status === 'pending_approval' &&
      provenance === 'imported' &&
      allowedActions.includes('reviewImportedEmployee'),
  );
  return waiting?.map((profile) => (
    <View key={profile.profileId} style={teamStyles.card}>
      <Text accessibilityRole="header" style={teamStyles.name}>
        {`${t('Richiesta importata')} · ${profile.displayName}`}
      </Text>
      <Text style={teamStyles.text}>{contactOf(profile)}</Text>
      <Text message="Il contatto importato non dimostra l’identità dell’account." style={teamStyles.detail} />
      <Verdicts
        disabled={locked}
        name={profile.displayName}
        onDecide={(verdict) => open(decisionOn.imported(profile, verdict))}
        verdicts={['approve', 'reject']}
      />
    </View>
  ));
}

/** People who have scanned the store's activation code. */
export function JoinRequests({ register }: { register: PeopleRegister }) {
  const { roster, locked, locale, open } = register;
  const { t } = useAppPreferences();
  const requests = pendingRequests(roster);
  if (requests.length === 0) return null;
  return (
    <View style={teamStyles.card}>
      <Text accessibilityRole="header" style={teamStyles.name}>
        {`${t('Richieste da approvare')} (${requests.length})`}
      </Text>
      <Text
        message="La persona ha scansionato il QR. L’accesso richiede approvazione."
        style={teamStyles.detail}
      />
      {requests.map((request) => (
        <View key={request.activationId} style={styles.request}>
          <Written style={teamStyles.label}>{request.displayName}</Written>
          <Text selectable style={teamStyles.detail}>
            {named(t, 'Account', request.accountId)}
          </Text>
          <Text style={teamStyles.detail}>{payrollDate(request.requestedAt, locale)}</Text>
          <Verdicts
            disabled={locked}
            name={request.displayName}
            onDecide={(verdict) => open(decisionOn.request(request, verdict))}
            verdicts={request.allowedActions}
          />
        </View>
      ))}
    </View>
  );
}

type VerdictsProps = {
  name: string;
  verdicts: readonly Verdict[];
  disabled: boolean;
  onDecide(verdict: Verdict): void;
};

const words = { approve: 'Approva', reject: 'Rifiuta' };

function Verdicts({ name, verdicts, disabled, onDecide }: VerdictsProps) {
  return (['approve', 'reject'] as const)
    .filter((verdict) => verdicts.includes(verdict))
    .map((verdict) => (
      <Button
        disabled={disabled}
        key={verdict}
        kind={verdict}
        look={teamButtons}
        message={`${words[verdict]} ${name}`}
        onPress={() => onDecide(verdict)}
      />
    ));
}

const styles = StyleSheet.create({ request: { gap: space.s, paddingTop: space.s } });
