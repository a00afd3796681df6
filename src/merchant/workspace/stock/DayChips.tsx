import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Chip, type ChipLook } from '#/ui/Chip';
import { StyleSheet, View } from '#/ui/kit';
import { colours, font, quietGround, radius, solid, space } from '#/ui/theme';

type Props<T extends number> = {
  days: readonly T[];
  chosen: T;
  /** What a screen reader says, with the place of the days. */
  spoken: string;
  onChoose(days: NoInfer<T>): void;
};

/** How many days something is about. */
export function DayChips<T extends number>({ days, chosen, spoken, onChoose }: Props<T>) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.row}>
      {days.map((count) => (
        <Chip
          key={count}
          look={look}
          onPress={() => onChoose(count)}
          selected={count === chosen}
          spoken={filled(t(spoken), { days: count })}
        >
          {filled(t('{days} g'), { days: count })}
        </Chip>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: space.xs } });

/** Five of them share one line of a small phone. */
const look: ChipLook = {
  chip: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.round,
    flex: 1,
    justifyContent: 'center',
    minHeight: 44,
  },
  text: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  chosen: { chip: solid(colours.accent), text: { color: '#fff' } },
  pressed: 0.8,
  off: 0.5,
};
