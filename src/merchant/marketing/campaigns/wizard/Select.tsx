import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';

type Props<T extends string | number> = {
  value: T;
  options: readonly T[];
  labels: Record<T, string>;
  onChange(value: T): void;
};

/** One of a few fixed choices; they open below it. */
export function Select<T extends string | number>({ value, options, labels, onChange }: Props<T>) {
  const [isOpen, setOpen] = useState(false);

  function choose(option: T) {
    onChange(option);
    setOpen(false);
  }

  return (
    <View style={styles.select}>
      <Pressable
        accessibilityMessage={labels[value]}
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setOpen(!isOpen)}
        style={styles.row}
      >
        <Text message={labels[value]} style={styles.text} />
        <ShellIcon color={colours.muted} name="ChevronDown" size={18} />
      </Pressable>
      {isOpen ? (
        <View style={styles.menu}>
          {options.map((option) => {
            const selected = option === value;
            return (
              <Pressable
                accessibilityRole="radio"
                accessibilityState={{ checked: selected }}
                key={option}
                onPress={() => choose(option)}
                style={[styles.row, selected && styles.selected]}
              >
                <Text message={labels[option]} style={styles.text} />
                {selected ? <ShellIcon color={colours.good} name="Check" size={18} /> : null}
              </Pressable>
            );
          })}
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  select: {
    backgroundColor: colours.ground,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    overflow: 'hidden',
  },
  row: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: space.s,
    minHeight: 50,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  menu: { borderTopColor: colours.line, borderTopWidth: 1 },
  selected: { backgroundColor: colours.raised },
  text: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '600' },
});
