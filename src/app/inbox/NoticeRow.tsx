import { notificationDate } from '#/core/formats/notificationDate';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { lookOf, type NotificationItem } from './notices';

type Props = {
  notice: NotificationItem;
  /** Pressing it leads somewhere. */
  leads: boolean;
  deleting: boolean;
  onPress(): void;
  onDelete(): void;
};

export function NoticeRow({ notice, leads, deleting, onPress, onDelete }: Props) {
  const { t } = useAppPreferences();
  const look = lookOf(notice.type);
  const unread = !notice.isRead;
  return (
    <View style={[styles.row, unread && styles.unread]}>
      <Pressable accessibilityRole="button" onPress={onPress} style={styles.entry}>
        <View style={[styles.tile, { backgroundColor: look.tile }]}>
          <ShellIcon color={look.color} name={look.icon} />
        </View>
        <View style={styles.words}>
          <View style={styles.line}>
            {unread ? <View style={styles.dot} /> : null}
            <Text numberOfLines={1} style={styles.title}>
              {notice.title}
            </Text>
          </View>
          <Text style={styles.message}>{notice.message}</Text>
          <Text style={styles.origin}>
            {look.label}
            {` • ${notificationDate(notice.createdAt, t)}`}
          </Text>
        </View>
        {leads ? <ShellIcon color={colours.muted} name="ChevronRight" size={16} /> : null}
      </Pressable>
      <Pressable
        accessibilityMessage="Elimina notifica"
        accessibilityRole="button"
        accessibilityState={{ disabled: deleting }}
        disabled={deleting}
        onPress={onDelete}
        style={[styles.delete, deleting && styles.dimmed]}
      >
        <ShellIcon color={colours.muted} name="Trash" size={18} />
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    marginBottom: space.m,
  },
  unread: { backgroundColor: '#261823' },
  entry: { alignItems: 'center', flex: 1, flexDirection: 'row', gap: space.m, padding: space.m },
  tile: {
    alignItems: 'center',
    alignSelf: 'flex-start',
    borderRadius: radius.medium,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  words: { flex: 1, gap: 3 },
  line: { alignItems: 'center', flexDirection: 'row', gap: 6 },
  dot: { backgroundColor: colours.accent, borderRadius: radius.round, height: 8, width: 8 },
  title: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '700' },
  message: { color: '#c3cad6', fontSize: font.small, lineHeight: 19 },
  origin: {
    color: colours.muted,
    fontSize: font.tiny,
    fontWeight: '600',
    letterSpacing: 0.4,
    marginTop: 2,
    textTransform: 'uppercase',
  },
  delete: { alignItems: 'center', justifyContent: 'center', width: 48 },
  dimmed: { opacity: 0.35 },
});
