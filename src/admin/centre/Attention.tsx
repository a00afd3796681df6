import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { AdminAttentionItem, AdminOverview } from './overview';

type TopProps = {
  signal: NonNullable<AdminOverview['topPriority']>;
  index?: number;
  onNavigate(id: string): void;
};

/** What comes before everything else. */
export function TopSignal({ signal, index = 0, onNavigate }: TopProps) {
  const { t } = useAppPreferences();
  const { target, label, detail, actionLabel, impactLabel, count } = signal;
  return (
    <Pressable accessibilityRole="button" onPress={() => onNavigate(target)} style={[styles.row, styles.top]}>
      <View style={styles.index}>
        <Text style={styles.indexText}>{String(index)}</Text>
      </View>
      <View style={styles.words}>
        <Text message="Priorità n.1" style={styles.caption} />
        <Text adjustsFontSizeToFit message={label} numberOfLines={1} style={styles.label} />
        <Text message={detail} numberOfLines={1} style={smallPrint} />
      </View>
      <View style={styles.end}>
        <Text message={actionLabel || 'Apri'} style={styles.action} />
        <Written style={smallPrint}>
          {impactLabel ? t(impactLabel) : counted(t, '{count} casi', count)}
        </Written>
      </View>
      <ShellIcon color={colours.muted} name="ArrowRight" size={18} />
    </Pressable>
  );
}

type RowProps = { item: AdminAttentionItem; onNavigate(id: string): void };

export function AttentionRow({ item, onNavigate }: RowProps) {
  const { dot, figure } = severities[item.severity] ?? low;
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => onNavigate(item.target)}
      style={[styles.row, { backgroundColor: `${dot}1a`, borderColor: `${dot}40` }]}
    >
      <View style={[styles.dot, { backgroundColor: dot }]} />
      <View style={styles.words}>
        <View style={styles.line}>
          <Text adjustsFontSizeToFit message={item.label} numberOfLines={1} style={styles.label} />
          <Text style={styles.score}>{`P${item.priorityScore}`}</Text>
        </View>
        <Text message={item.detail} numberOfLines={1} style={smallPrint} />
      </View>
      <View style={styles.end}>
        <Text style={[styles.count, { color: figure }]}>{String(item.count)}</Text>
        <Text message={item.actionLabel} style={smallPrint} />
      </View>
      <ShellIcon color={colours.muted} name="ArrowRight" size={18} />
    </Pressable>
  );
}

const low = { dot: '#3b82f6', figure: '#60a5fa' };
const severities: Partial<Record<string, typeof low>> = {
  critical: { dot: '#ef4444', figure: colours.danger },
  high: { dot: '#f97316', figure: colours.warning },
  medium: { dot: '#f59e0b', figure: '#fbbf24' },
  low,
};

const styles = StyleSheet.create({
  row: {
    alignItems: 'center',
    borderRadius: radius.medium,
    borderWidth: 1,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 64,
    padding: space.m,
  },
  top: { backgroundColor: colours.accentGround, borderColor: colours.accent },
  index: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.small,
    height: 42,
    justifyContent: 'center',
    width: 42,
  },
  indexText: { color: '#fff', fontSize: font.strong, fontWeight: '800' },
  words: { flex: 1, gap: 1 },
  caption: { color: colours.accentText, fontSize: font.tiny, fontWeight: '800' },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.xs },
  label: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  end: { alignItems: 'flex-end' },
  action: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
  dot: { borderRadius: radius.round, height: 9, width: 9 },
  score: {
    backgroundColor: colours.raised,
    borderRadius: 6,
    color: colours.muted,
    flexShrink: 0,
    fontSize: font.tiny,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: 5,
  },
  count: { fontSize: font.title, fontWeight: '800' },
});
