import type { ReactNode } from 'react';
import { useAppPreferences } from './AppPreferences';
import { Pressable, StyleSheet, Text, View } from './kit';
import { colours, font, radius, smallPrint, space } from './theme';

type Props = {
  label: string;
  /** The label as a screen reader says it. */
  spoken: string;
  hint?: string;
  on: boolean;
  disabled: boolean;
  onPress(): void;
  /** Stands before the switch. */
  children?: ReactNode;
};

/** Something that is on or off, with its switch at the end of the line. */
export function SwitchRow({ label, spoken, hint = '', on, disabled, onPress, children }: Props) {
  const { t } = useAppPreferences();
  return (
    <Pressable
      accessibilityLabel={spoken}
      accessibilityRole="switch"
      accessibilityState={{ checked: on, disabled }}
      accessibilityValue={{ text: t(hint) }}
      disabled={disabled}
      onPress={onPress}
      style={styles.row}
    >
      <View style={styles.words}>
        <Text message={label} style={styles.label} />
        {hint ? <Text message={hint} style={styles.hint} /> : null}
      </View>
      {children}
      <View style={[styles.track, on ? styles.on : styles.off]}>
        <View style={styles.knob} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 48 },
  words: { flex: 1, gap: 2 },
  label: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  hint: smallPrint,
  track: { borderRadius: radius.round, height: 28, padding: 3, width: 48 },
  on: { alignItems: 'flex-end', backgroundColor: '#16a06f' },
  off: { alignItems: 'flex-start', backgroundColor: '#64748b' },
  knob: { backgroundColor: '#ffffff', borderRadius: radius.round, height: 22, width: 22 },
});
