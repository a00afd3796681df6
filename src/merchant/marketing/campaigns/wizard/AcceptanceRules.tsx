import { toggleChoice } from '#/core/toggleChoice';
import { Button } from '#/ui/Button';
import { Field as Line } from '#/ui/Field';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, radius, space } from '#/ui/theme';
import type { AcceptanceRule } from '../campaign';
import { DayChips } from './DayChips';
import { Field } from './Field';
import { leadingWhole } from './NumberInput';
import type { StepProps } from './useCampaignWizard';

/** How much of a bill the store lets its customers pay in Nubix, by day of the week. */
export function AcceptanceRules({ draft: { acceptance }, change }: StepProps) {
  const { schedule } = acceptance;
  const set = (next: AcceptanceRule[]) => change({ acceptance: { ...acceptance, schedule: next } });
  return (
    <>
      <Text message="Imposta % massima NB accettati per giorno della settimana" style={prose} />
      <Button
        kind="quiet"
        message="+ Aggiungi Regola"
        onPress={() => set([...schedule, { days: [], percentage: 50 }])}
      />
      {schedule.map((rule, place) => (
        <Rule
          // biome-ignore lint/suspicious/noArrayIndexKey: a rule is known by its place, and keeps nothing of its own
          key={place}
          onChange={(part) => set(schedule.map((other) => (other === rule ? { ...rule, ...part } : other)))}
          onRemove={() => set(schedule.filter((other) => other !== rule))}
          rule={rule}
        />
      ))}
    </>
  );
}

type RuleProps = { rule: AcceptanceRule; onChange(part: Partial<AcceptanceRule>): void; onRemove(): void };

function Rule({ rule: { days, percentage }, onChange, onRemove }: RuleProps) {
  return (
    <View style={styles.rule}>
      <View style={styles.head}>
        <Text message="Giorni" style={styles.label} />
        <IconButton icon="Close" message="Rimuovi regola" onPress={onRemove} />
      </View>
      <DayChips days={days} onToggle={(day) => onChange({ days: toggleChoice(days, day) })} short />
      <Field label="% Massima NB Accettati">
        <Line
          accessibilityMessage="% Massima NB Accettati"
          keyboardType="number-pad"
          onChangeText={(text) => onChange({ percentage: Math.min(100, leadingWhole(text)) })}
          selectTextOnFocus
          value={String(percentage)}
        />
      </Field>
    </View>
  );
}

const styles = StyleSheet.create({
  rule: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.s, padding: space.m },
  head: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between' },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
