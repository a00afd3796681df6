/*
 * Writes one line of name and amount for each item of a batch, for both the payment question and
 * the kept batch. The item key has to be unique in the list, and an unknown amount appears as a
 * dash.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { employeeLocale } from '../onboarding/employeeLabels';
import { teamStyles } from '../teamStyles';
import type { PayrollBatch } from './payrollBatch';
import { payrollMoney } from './payrollFormats';

/** Who gets what, a line for each shift. */
export function PayrollItems({ items }: { items: PayrollBatch['items'] }) {
  const { preferences } = useAppPreferences();
  const locale = employeeLocale(preferences.language);
  return (
    <View style={styles.items}>
      {items.map(({ key, name, amountMinor }) => (
        <Text key={key} style={teamStyles.text}>{`${name} · ${payrollMoney(amountMinor, locale)}`}</Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ items: { gap: 2 } });
