import { Chip, type ChipLook } from '#/ui/Chip';
import { StyleSheet, View } from '#/ui/kit';
import { colours, font, quietGround, radius, solid, space } from '#/ui/theme';
import { DAY_LABELS, DAY_SHORT, WEEK_DAYS, type WeekDay } from '../../../weekDays';

type Props = { days: readonly WeekDay[]; onToggle(day: WeekDay): void; short?: boolean };

/** The days of the week, each chosen or not. */
export function DayChips({ days, onToggle, short = false }: Props) {
  const labels = short ? DAY_SHORT : DAY_LABELS;
  return (
    <View style={styles.row}>
      {WEEK_DAYS.map((day) => (
        <Chip
          key={day}
          look={short ? shortLook : longLook}
          message={labels[day]}
          onPress={() => onToggle(day)}
          selected={days.includes(day)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 } });

function lookWith(chosen: string, paddingHorizontal: number): ChipLook {
  return {
    chip: {
      ...quietGround,
      alignItems: 'center',
      borderRadius: radius.round,
      justifyContent: 'center',
      minHeight: 44,
      minWidth: 44,
      paddingHorizontal,
    },
    text: { color: colours.text, fontSize: font.small, fontWeight: '700' },
    chosen: { chip: solid(chosen), text: { color: '#ffffff' } },
    pressed: 0.8,
    off: 0.5,
  };
}

const longLook = lookWith('#a16207', space.m);
const shortLook = lookWith('#15803d', space.s);
