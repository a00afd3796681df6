import { useState } from 'react';
import { toggleChoice } from '#/core/toggleChoice';
import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { DAY_SHORT, WEEK_DAYS } from '../../weekDays';

export type Campaign = { name: string; multiplier: string; days: string[] };

type Props = {
  name: string;
  onName(name: string): void;
  disabled: boolean;
  onCreate(campaign: Campaign): void;
};

/** A new campaign. Its multiplier and days stay for the next one. */
export function CampaignEditor({ name, onName, disabled, onCreate }: Props) {
  const [multiplier, setMultiplier] = useState('2');
  const [days, setDays] = useState<string[]>([]);
  useUnsaved(name.trim(), backLevel.panel, !disabled);
  return (
    <View style={styles.editor}>
      <Text accessibilityRole="header" message="Nuova campagna" style={styles.title} />
      <Field
        editable={!disabled}
        maxLength={100}
        onChangeText={onName}
        placeholderMessage="Nome campagna"
        value={name}
      />
      <Text message="Moltiplicatore (da 1 a 100)" style={styles.label} />
      <Field
        accessibilityMessage="Moltiplicatore punti"
        editable={!disabled}
        keyboardType="decimal-pad"
        maxLength={6}
        onChangeText={setMultiplier}
        value={multiplier}
      />
      <Text message="Giorni: nessuna selezione = tutti. Calendario UTC." style={smallPrint} />
      <View style={styles.days}>
        {WEEK_DAYS.map((day) => (
          <Chip
            disabled={disabled}
            key={day}
            message={DAY_SHORT[day]}
            onPress={() => setDays(toggleChoice(days, day))}
            role="checkbox"
            selected={days.includes(day)}
          />
        ))}
      </View>
      <Button
        disabled={disabled || !name.trim()}
        message="Crea campagna"
        onPress={() => onCreate({ name, multiplier, days })}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  editor: { gap: space.s },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  label: { color: colours.text, fontSize: font.body },
  days: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
