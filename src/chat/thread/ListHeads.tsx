import { memo, type RefObject } from 'react';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { ChatRow, ThreadMessage } from '../threadRules';
import { type Watch, watched } from './watch';

/** What stands above a message when a day or the unread ones begin with it. */
export type Head = Exclude<ChatRow, { kind: 'message' }>;

export const ListHead = memo(function ListHead({ head, watch }: { head: Head; watch: RefObject<Watch> }) {
  if (head.kind === 'date') {
    return (
      <View {...watched(watch, head.key)} style={styles.day}>
        <Text style={styles.dayText}>{head.label}</Text>
      </View>
    );
  }
  return (
    <View {...watched(watch, head.key)} accessibilityRole="header" style={styles.unread}>
      <View style={styles.line} />
      <Text
        message={head.count === 1 ? '1 messaggio non letto' : '{count} messaggi non letti'}
        style={styles.unreadText}
        values={{ count: head.count }}
      />
      <View style={styles.line} />
    </View>
  );
});

type NoteProps = { message: ThreadMessage; watch: RefObject<Watch> };

/** What happened in the conversation itself. */
export function SystemNote({ message: { id, content }, watch }: NoteProps) {
  return (
    <View {...watched(watch, id)} style={styles.note}>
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
  day: { alignItems: 'center', padding: space.s },
  dayText: {
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    color: colours.muted,
    fontSize: font.small,
    overflow: 'hidden',
    paddingHorizontal: space.m,
    paddingVertical: 4,
  },
  unread: { alignItems: 'center', flexDirection: 'row', gap: space.s, padding: space.m },
  line: { backgroundColor: colours.accent, flex: 1, height: 1 },
  unreadText: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
  note: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: 6,
    justifyContent: 'center',
    paddingHorizontal: space.xl,
    paddingVertical: space.s,
  },
  noteText: { color: colours.muted, flexShrink: 1, fontSize: font.small, textAlign: 'center' },
  older: {
    alignItems: 'center',
    alignSelf: 'center',
    ...quietGround,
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
