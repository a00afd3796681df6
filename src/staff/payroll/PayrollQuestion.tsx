/*
 * Puts the open question on screen and passes the answer to the hook. There are two kinds: closing
 * requests left on the device, or recording payments already made. Both are answered through the
 * same confirm and drop, so it is the hook's question that settles what a confirmation means.
 */
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Text, View } from '#/ui/kit';
import { employeeLocale } from '../onboarding/employeeLabels';
import { teamButtons, teamStyles } from '../teamStyles';
import { PayrollItems } from './PayrollItems';
import type { PayrollBatch } from './payrollBatch';
import { payrollMoney, payrollSum } from './payrollFormats';
import type { EmployeePayroll } from './useEmployeePayroll';

/** What has to be confirmed before it is done. */
export function PayrollQuestion({ payroll }: { payroll: EmployeePayroll }) {
  // Null is no question, the word 'discard' is the one about leftover requests, and anything else
  // is a batch with its items. A new kind has to be told apart here, or it would be drawn as a
  // payment.
  const { question } = payroll;
  if (question === null) return null;
  return (
    <View style={teamStyles.recovery}>
      {question === 'discard' ? (
        <DiscardQuestion payroll={payroll} />
      ) : (
        <PaymentQuestion items={question.items} payroll={payroll} />
      )}
    </View>
  );
}

function DiscardQuestion({ payroll }: { payroll: EmployeePayroll }) {
  // Stale data shuts the confirmation but not the way back: the requests can still be kept, and
  // the register refreshed first.
  const { running, stale, confirm, drop } = payroll;
  return (
    <>
      <Text
        message="Chiudere le richieste residue sul dispositivo? I compensi già registrati restano pagati. Verifica i dati aggiornati prima di una nuova conferma."
        style={teamStyles.text}
      />
      <Button
        disabled={running || stale}
        kind="reject"
        look={teamButtons}
        message="Conferma chiusura richieste residue"
        onPress={confirm}
      />
      <Button
        disabled={running}
        kind="secondary"
        look={teamButtons}
        message="Mantieni richieste"
        onPress={drop}
      />
    </>
  );
}

/**
 * The items come from the question itself and not from the current selection, so what is listed is
 * what was asked.
 */
type PaymentProps = { payroll: EmployeePayroll; items: PayrollBatch['items'] };

function PaymentQuestion({ payroll, items }: PaymentProps) {
  // Confirming needs up-to-date data and no running operation; cancelling is open at any time.
  const { running, stale, confirm, drop } = payroll;
  const { preferences, t } = useAppPreferences();
  // Added up from the same items that are listed below, so list, count and sum agree. If one
  // amount is unknown, the sum is a dash.
  const sum = payrollMoney(
    payrollSum(items.map(({ amountMinor }) => amountMinor)),
    employeeLocale(preferences.language),
  );
  return (
    <>
      <Text
        accessibilityRole="header"
        message={
          items.length === 1
            ? 'Confermi di aver già pagato questo compenso?'
            : 'Confermi che questi compensi sono già stati pagati?'
        }
        style={teamStyles.name}
      />
      <PayrollItems items={items} />
      <Text style={teamStyles.label}>{`${counted(t, '{count} compensi', items.length)} · ${sum}`}</Text>
      <Text
        message="Già pagati fuori app. Questa azione registra i pagamenti, non esegue bonifici."
        style={teamStyles.detail}
      />
      <Button
        disabled={running || stale}
        kind="approve"
        look={teamButtons}
        message="Confermo: già pagati fuori app"
        onPress={confirm}
      />
      <Button kind="secondary" look={teamButtons} message="Annulla conferma" onPress={drop} />
    </>
  );
}
