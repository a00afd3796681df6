import { snapshotTime } from '#/core/formats/snapshotTime';
import type { ActivityItem } from '#/member/progress';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';

const titles: Record<ActivityItem['type'], string> = {
  new_referral: 'Nuovo referral',
  referral_purchase: 'Acquisto referral',
  commission_earned: 'Commissione',
  referral_active: 'Referral attivo',
  commission: 'Attività',
};

export function ActivityRow({ item }: { item: ActivityItem }) {
  const { kind, type, title, message, level, isRead, at } = item;
  return (
    <View style={styles.row}>
      <View style={styles.head}>
        <Text message={title || titles[type]} style={styles.title} />
        {isRead === false ? <Text message="Nuova" style={styles.badge} /> : null}
      </View>
      <Text style={styles.message}>
        {kind === 'commission' ? [...levelParts(level), ' · ', message] : message}
      </Text>
      <Text style={smallPrint}>{snapshotTime(at)}</Text>
    </View>
  );
}

/** In parts, each of which is translated. */
function levelParts(level: number | null): string[] {
  if (level === null) return ['Commissione senza livello'];
  return level === 0 ? ['Commissioni amministrative'] : ['Commissione liv.', ` ${level}`];
}

const styles = StyleSheet.create({
  row: { borderTopColor: colours.line, borderTopWidth: 1, gap: 2, paddingTop: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  badge: {
    backgroundColor: colours.accent,
    borderRadius: radius.round,
    color: '#ffffff',
    fontSize: font.tiny,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: 2,
  },
  message: { color: colours.muted, fontSize: font.body, lineHeight: 21 },
});
