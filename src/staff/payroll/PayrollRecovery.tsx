/*
 * Shows a batch that is still kept, with what is left of it, and lets the person resume it, stop
 * it or ask to close it. Closing goes through the discard question instead of happening at once.
 */
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Text, View } from '#/ui/kit';
import { employeeLocale } from '../onboarding/employeeLabels';
import { teamButtons, teamStyles } from '../teamStyles';
import { PayrollItems } from './PayrollItems';
import { payrollMoney, payrollSum } from './payrollFormats';
import { isPayment, restOf } from './payrollRun';
import type { EmployeePayroll } from './useEmployeePayroll';

/** The batch that the phone keeps: how far it has come, and the ways to go on. */
export function PayrollRecovery({ payroll }: { payroll: EmployeePayroll }) {
  // Resuming is possible with stale data, since it repeats requests already made; closing refused
  // ones is not. The stop button appears while running, which at that point can only mean a
  // payment, as ratings under way have returned early.
  const { preferences, t } = useAppPreferences();
  const { kept, running, loading, stale, refused } = payroll;
  // A rating on its way is over in a moment, and somebody may be rating the next one.
  if (!kept || (running && !isPayment(kept.batch))) return null;
  // Count, list and sum below all cover the remainder alone. With 2 done and 3 left, the heading
  // counts 2 as confirmed and the sum is that of the other 3.
  const rest = restOf(kept);
  const sum = payrollMoney(
    payrollSum(rest.map(({ amountMinor }) => amountMinor)),
    employeeLocale(preferences.language),
  );
  return (
    <View style={teamStyles.recovery}>
      <Text accessibilityRole="header" message="Operazione conservata" style={teamStyles.name} />
      <Text accessibilityLiveRegion="polite" style={teamStyles.label}>
        {`${counted(t, '{count} confermati', kept.completed)} · ${rest.length} ${t('da riprendere')} · ${sum}`}
      </Text>
      <PayrollItems items={rest} />
      <Text
        message="Riprendi le stesse richieste. Chiudere la schermata non annulla le registrazioni già effettuate."
        style={teamStyles.detail}
      />
      <Button
        disabled={running || loading}
        look={teamButtons}
        message="Riprendi richieste conservate"
        onPress={payroll.resume}
      />
      {running ? (
        <Button
          kind="secondary"
          look={teamButtons}
          message="Interrompi dopo la richiesta in corso"
          onPress={payroll.stop}
        />
      ) : null}
      {refused ? (
        <Button
          disabled={running || stale}
          kind="secondary"
          look={teamButtons}
          message="Chiudi richieste rifiutate"
          onPress={payroll.askToDiscard}
        />
      ) : null}
    </View>
  );
}
