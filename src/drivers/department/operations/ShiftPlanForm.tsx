import { localParts } from '#/core/formats/storeTime';
import type { OperationsPlan } from '#/staff/hub/operationsView';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { workSpan } from './storeWork';
import type { OperationsDesk } from './useOperations';

/** Another shift for an employee, and those that are planned. */
export function ShiftPlanForm({ desk, profileId }: { desk: OperationsDesk; profileId: string }) {
  const { work, isCurrent, busy, forms, write, send } = desk;
  const { date, start, end } = forms;
  const plans = work.plans.filter(({ employee_id }) => employee_id === profileId);

  function isPlanned({ employee_id, starts_at, ends_at }: OperationsPlan): boolean {
    const from = localParts(new Date(starts_at ?? ''));
    const to = localParts(new Date(ends_at ?? ''));
    return employee_id === profileId && from.day === date && from.time === start && to.time === end;
  }

  const save = () =>
    send(
      () => ({ action: 'planShift', profileId, date, start, end, requestKey: work.requestKey }),
      (now) => now.plans.some(isPlanned),
    );

  return (
    <Card>
      <Text message="Pianifica turno · data AAAA-MM-GG, orari Bruxelles" style={smallPrint} />
      <Field onChangeText={(typed) => write({ date: typed })} placeholderMessage="AAAA-MM-GG" value={date} />
      <View style={styles.times}>
        <View style={styles.time}>
          <Field
            accessibilityMessage="Inizio turno"
            onChangeText={(typed) => write({ start: typed })}
            value={start}
          />
        </View>
        <View style={styles.time}>
          <Field
            accessibilityMessage="Fine turno"
            onChangeText={(typed) => write({ end: typed })}
            value={end}
          />
        </View>
      </View>
      {/* The next shift needs a key of its own, which comes with the store's records. */}
      <Button disabled={busy || !isCurrent} message="Salva turno" onPress={() => void save()} />
      {plans.map(({ id, starts_at, ends_at }) => (
        <Written key={id} style={smallPrint}>
          {workSpan(starts_at, ends_at)}
        </Written>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  times: { flexDirection: 'row', gap: space.s },
  time: { flex: 1 },
});
