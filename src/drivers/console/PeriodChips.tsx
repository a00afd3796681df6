import { Chip } from '#/ui/Chip';
import { StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';

const names = { today: 'Oggi', '7d': '7 giorni', '30d': '30 giorni' };

type Period = keyof typeof names;

type Props<P extends Period> = { periods: readonly P[]; chosen: P; onChoose(period: NoInfer<P>): void };

export function PeriodChips<P extends Period>({ periods, chosen, onChoose }: Props<P>) {
  return (
    <View style={styles.chips}>
      {periods.map((period) => (
        <Chip
          key={period}
          message={names[period]}
          onPress={() => onChoose(period)}
          selected={period === chosen}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({ chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s } });
