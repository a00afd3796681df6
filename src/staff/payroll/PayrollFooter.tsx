/*
 * Sums up the chosen shifts at the foot of the unpaid list and offers the button that asks for
 * confirmation. Pressing it sends the selection to askToPay, and PayrollQuestion shows what then
 * has to be confirmed.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { employeeLocale } from '../onboarding/employeeLabels';
import { teamButtons, teamStyles } from '../teamStyles';
import { payrollMoney, payrollSum } from './payrollFormats';
import type { EmployeePayroll } from './useEmployeePayroll';

/** What the next payment comes to, and the way to it. */
export function PayrollFooter({ payroll }: { payroll: EmployeePayroll }) {
  // Count and sum are read from due, while the button works on selected.
  const { due, selected, running, locked, askToPay } = payroll;
  const { preferences } = useAppPreferences();
  // One unknown amount makes the whole sum null, which is shown as a dash rather than as a total
  // that is too low.
  const sum = payrollSum(due.map(({ amountMinor }) => amountMinor));
  // A running operation takes precedence over the selection in the label.
  let label = 'Seleziona i compensi da pagare';
  if (running) label = 'Registrazione in corso…';
  else if (selected.length > 0) label = 'Conferma pagamenti selezionati';
  return (
    <View accessibilityMessage="Riepilogo pagamenti selezionati" style={teamStyles.footer}>
      <View style={styles.sum}>
        <Text message="{count} compensi selezionati" style={teamStyles.text} values={{ count: due.length }} />
        <Text style={teamStyles.name}>{payrollMoney(sum, employeeLocale(preferences.language))}</Text>
      </View>
      <Button
        disabled={locked || selected.length === 0}
        look={teamButtons}
        message={label}
        onPress={() => askToPay(selected)}
      />
      <Text message="Registra pagamenti già effettuati; non invia denaro." style={teamStyles.small} />
    </View>
  );
}

const styles = StyleSheet.create({
  sum: { alignItems: 'center', flexDirection: 'row', gap: 8, justifyContent: 'space-between' },
});
