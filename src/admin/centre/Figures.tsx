import { Figure } from '#/ui/Figures';
import { StyleSheet, View } from '#/ui/kit';
import { colours, radius, space } from '#/ui/theme';
import type { AdminOverview } from './overview';

/** The circuit in four numbers. */
export function Figures({ overview }: { overview?: AdminOverview }) {
  const waiting = overview?.attentionAreas ?? 0;
  const urgency = overview?.priorityIndex ?? 0;
  const figures = [
    { label: 'Aree da gestire', value: waiting, colour: waiting > 0 ? colours.danger : colours.good },
    { label: 'PV operativi', value: overview?.approvedPV ?? 0, colour: colours.text },
    { label: 'Player reali', value: overview?.players ?? 0, colour: colours.text },
    { label: 'Indice priorità', value: urgency, colour: urgencyColour(urgency) },
  ];
  return (
    <View style={styles.strip}>
      {figures.map(({ label, value, colour }) => (
        <Figure
          caption={label}
          colour={overview ? colour : colours.muted}
          ground="none"
          isDense
          isCentred
          key={label}
          style={styles.figure}
          value={overview ? String(value) : '…'}
        />
      ))}
    </View>
  );
}

function urgencyColour(index: number): string {
  if (index >= 75) return colours.danger;
  return index >= 50 ? colours.gold : colours.good;
}

const styles = StyleSheet.create({
  strip: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.s,
    padding: space.m,
  },
  figure: { flexBasis: 0 },
});
