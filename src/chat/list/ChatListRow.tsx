/*
 * Draws one conversation as a single pressable row: avatar, title and time above, and below them
 * who is writing or what was last said, with a badge for unread messages. It keeps no state of its
 * own; pressing it hands the conversation's id to `onOpen`.
 */
import { counted, filled } from '#/i18n/filled';
import type { ChatConversation } from '#/member/sectionRecords';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { ChatAvatar } from './ChatAvatar';

type Props = {
  chat: ChatConversation;
  /** When something was last said, in short. */
  time: string;
  /** Who is writing there, or "". */
  typing: string;
  onOpen(id: string): void;
};

export function ChatListRow({ chat, time, typing, onOpen }: Props) {
  const { id, title, unread, muted, lastMessage } = chat;
  const { t } = useAppPreferences();
  // Decides on the spoken hint, the bolder styles and the badge together, so they can't disagree.
  // The badge stops at 9: 9 unread show "9" and 12 show "9+", while the hint is given the full 12.
  const isNew = unread > 0;
  // A screen reader takes the row as one element with its own label, so the preview and the time
  // are given again as its value. Both the value and the visible line prefer `typing`, then
  // `lastMessage`, then "Nessun messaggio"; an empty message counts as none.
  return (
    <Pressable
      accessibilityHint={isNew ? counted(t, '{count} messaggi non letti', unread) : undefined}
      accessibilityLabel={filled(t('Apri chat {title}'), { title })}
      accessibilityRole="button"
      accessibilityValue={{ text: [typing || lastMessage || t('Nessun messaggio'), time].join(', ') }}
      onPress={() => onOpen(id)}
      style={styles.row}
    >
      <ChatAvatar chat={chat} />
      <View style={styles.about}>
        <View style={styles.line}>
          <Written numberOfLines={1} style={[styles.title, isNew && styles.newTitle]}>
            {title}
          </Written>
          {muted ? <ShellIcon color={colours.muted} name="BellOff" size={15} /> : null}
          <Text style={[styles.time, isNew && styles.newTime]}>{time}</Text>
        </View>
        <View style={styles.line}>
          {typing ? (
            <Text numberOfLines={1} style={[styles.last, styles.typing]}>
              {typing}
            </Text>
          ) : lastMessage ? (
            <Written numberOfLines={1} style={[styles.last, isNew && styles.newLast]}>
              {lastMessage}
            </Written>
          ) : (
            <Text message="Nessun messaggio" style={styles.last} />
          )}
          {isNew ? (
            <View style={styles.badge}>
              <Text style={styles.count}>{unread > 9 ? '9+' : String(unread)}</Text>
            </View>
          ) : null}
        </View>
      </View>
    </Pressable>
  );
}

/**
 * The `new…` styles and `typing` come second in their arrays and override just what they name.
 * `flex: 1` on `title` and `last` leaves the rest of the line to them, which keeps time and badge
 * at its end.
 */
const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 72, paddingVertical: space.s },
  about: { flex: 1, gap: 3 },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '600' },
  newTitle: { fontWeight: '800' },
  time: { color: colours.muted, fontSize: font.small },
  newTime: { color: colours.accentText, fontWeight: '700' },
  last: { color: colours.muted, flex: 1, fontSize: font.body },
  newLast: { color: colours.text, fontWeight: '600' },
  typing: { color: colours.good },
  badge: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.round,
    height: 22,
    justifyContent: 'center',
    minWidth: 22,
    paddingHorizontal: 6,
  },
  count: { color: '#fff', fontSize: font.small, fontWeight: '800' },
});
