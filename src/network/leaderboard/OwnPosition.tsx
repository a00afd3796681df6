import type { LeaderboardEntry } from '#/member/progress';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { networkPoints } from '#/wallet/networkPoints';

/** Where the member stands among all promoters. */
export function OwnPosition({ position }: { position: LeaderboardEntry | null }) {
  if (!position) {
    return <Text message="La tua posizione non è presente nello snapshot." style={smallPrint} />;
  }
  return (
    <View style={styles.card}>
      <ShellIcon color={colours.text} name="User" size={22} />
      <View style={styles.about}>
        <Text message="La tua posizione" style={styles.title} />
        <Text style={smallPrint}>{[`${networkPoints(position.points)} NB `, 'ricaricati']}</Text>
      </View>
      <Text style={styles.rank}>{`#${position.rank}`}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.m,
    padding: space.l,
  },
  about: { flex: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  rank: {
    backgroundColor: colours.accent,
    borderRadius: radius.round,
    color: '#ffffff',
    fontSize: font.strong,
    fontWeight: '800',
    overflow: 'hidden',
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
});
