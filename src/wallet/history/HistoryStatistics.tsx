import { appLocale } from '#/core/formats/locale';
import { grouped } from '#/core/formats/money';
import type { WalletMovement } from '#/member/memberFormat';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { walletTotals } from '../movementSums';
import { nbValue } from '../points';

const green = '#34d399';
const red = '#f43f5e';

/** What came in, what went out, and what is left of the movements that are shown. */
export function HistoryStatistics({ movements }: { movements: readonly WalletMovement[] }) {
  const { received, spent, net } = walletTotals(movements);
  const isLoss = net.startsWith('-');
  return (
    <View style={styles.chips}>
      <Sum color={green} icon="TrendingUp" label="Ricevuti" points={received} sign="+" />
      <Sum color={red} icon="TrendingDown" label="Spesi" points={spent} sign="−" />
      <Sum
        color={isLoss ? red : green}
        icon="Coins"
        label="Netto"
        points={net.replace('-', '')}
        sign={isLoss ? '−' : '+'}
      />
    </View>
  );
}

type SumProps = { label: string; icon: string; color: string; sign: string; points: string };

function Sum({ label, icon, color, sign, points }: SumProps) {
  return (
    <View style={styles.chip}>
      <View style={styles.head}>
        <ShellIcon color={color} name={icon} size={14} />
        <Text message={label} style={styles.label} />
      </View>
      <Text style={[styles.value, { color }]}>
        {sign}
        {nbValue(points, appLocale())}
      </Text>
      <Text style={styles.label}>{grouped(BigInt(points))} NB</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  chip: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexBasis: '30%',
    flexGrow: 1,
    gap: space.xs,
    minWidth: 96,
    padding: space.m,
  },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.xs },
  label: { color: colours.muted, fontSize: 12 },
  value: { fontSize: font.small, fontVariant: ['tabular-nums'], fontWeight: '800' },
});
