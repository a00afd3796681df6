import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '../Written';
import type { Head } from './entries';

/** What stands between messages: the day that begins, and where the unread ones do. */
export function ListHeads({ heads }: { heads: Head[] }) {
  return heads.map((head) =>
    head.kind === 'date' ? (
      <Text key={head.key} style={styles.day}>
        {head.label}
      </Text>
    ) : (
      <View accessibilityRole="header" key={head.key} style={styles.unread}>
        <View style={styles.line} />
        <Text
          message={head.count === 1 ? '1 messaggio non letto' : '{count} messaggi non letti'}
          style={styles.unreadText}
          values={{ count: head.count }}
        />
        <View style={styles.line} />
      </View>
    ),
  );
}

/** What happened in the conversation itself. */
export function SystemNote({ content }: { content: string }) {
  return (
    <View style={styles.note}>
      <ShellIcon color={colours.muted} name="Users" size={14} />
      <Written style={styles.noteText}>{content}</Written>
    </View>
  );
}

export function OlderButton({ busy, onPress }: { busy: boolean; onPress(): void }) {
  return (
    <Pressable
      accessibilityMessage="Messaggi precedenti"
      accessibilityRole="button"
      accessibilityState={{ busy, disabled: busy }}
      disabled={busy}
      onPress={onPress}
      style={[styles.older, busy && styles.off]}
    >
      <ShellIcon color={colours.text} name="ArrowUp" size={16} />
      <Text message="Messaggi precedenti" style={styles.olderText} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  day: {
    alignSelf: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    color: colours.muted,
    fontSize: font.small,
    marginVertical: space.s,
    overflow: 'hidden',
    paddingHorizontal: space.m,
    paddingVertical: 4,
  },
  unread: { alignItems: 'center', flexDirection: 'row', gap: space.s, padding: space.m },
  line: { backgroundColor: colours.accent, flex: 1, height: 1 },
  unreadText: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
  note: {
    alignItems: 'center',
    alignSelf: 'center',
    flexDirection: 'row',
    gap: 6,
    maxWidth: '86%',
    paddingVertical: space.s,
  },
  noteText: { color: colours.muted, flexShrink: 1, fontSize: font.small, textAlign: 'center' },
  older: {
    alignItems: 'center',
    alignSelf: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    flexDirection: 'row',
    gap: 6,
    marginVertical: space.s,
    minHeight: 44,
    paddingHorizontal: space.l,
  },
  off: { opacity: 0.5 },
  olderText: { color: colours.text, fontSize: font.small, fontWeight: '700' },
});
