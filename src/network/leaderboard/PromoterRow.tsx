import type { LeaderboardEntry } from '#/member/progress';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { networkPoints } from '#/wallet/networkPoints';
import { rankBorder, rankIcon } from './rankMarks';

const red = colours.brand;
const grey = '#8f98a8';

export function PromoterRow({ entry }: { entry: LeaderboardEntry }) {
  const { memberId, name, avatarUrl, points, rank } = entry;
  return (
    <View style={[styles.row, styles[rankBorder(rank)]]}>
      <View style={styles.rank}>
        <Rank rank={rank} />
      </View>
      <MemberAvatar id={memberId} legacyUrl={avatarUrl} name={name} size={32} />
      <Written numberOfLines={2} style={styles.name}>
        {name}
      </Written>
      <Text style={styles.points}>{`${networkPoints(points)} NB`}</Text>
    </View>
  );
}

function Rank({ rank }: { rank: number }) {
  const icon = rankIcon(rank);
  if (icon === 'number') return <Text style={styles.number}>{String(rank)}</Text>;
  const colour = { 1: red, 2: '#ffffff' }[rank] ?? grey;
  return (
    <View accessibilityLabel={String(rank)} accessible>
      <ShellIcon color={colour} name={icon} size={20} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    alignItems: 'center',
    borderLeftColor: 'transparent',
    borderLeftWidth: 3,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 48,
    paddingLeft: space.s,
  },
  first: { borderLeftColor: red },
  second: { borderLeftColor: '#c4c7cc' },
  third: { borderLeftColor: grey },
  none: {},
  rank: { alignItems: 'center', minWidth: 24 },
  number: { color: colours.muted, fontSize: font.small, fontVariant: ['tabular-nums'], fontWeight: '700' },
  name: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '600', minWidth: 0 },
  points: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    color: colours.text,
    fontSize: font.small,
    fontVariant: ['tabular-nums'],
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
});
