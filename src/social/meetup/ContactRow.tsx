import { dateFormatter } from '#/core/formats/formatter';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { CountBadge } from '#/ui/CountBadge';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { PastContact } from './pastContacts';

type Props = {
  contact: PastContact;
  busy: boolean;
  onOpen?(conversationId: string): void;
  onToggle(contact: PastContact): void;
};

/** Somebody whom the member has met: what they last wrote, and whether they may write again. */
export function ContactRow({ contact, busy, onOpen, onToggle }: Props) {
  const { t } = useAppPreferences();
  const { name, conversationId, entry } = contact;
  const isBlocked = entry.blocked === true;
  const unread = isBlocked ? 0 : (entry.unread ?? 0);
  const date = entry.lastMessageAt ? shortDate(entry.lastMessageAt) : '';
  const said = isBlocked ? t('Contatto bloccato') : entry.lastMessage || t('Nessun messaggio ancora');
  return (
    <View style={styles.row}>
      <Pressable
        accessibilityLabel={`${t('Apri chat con')} ${name}`}
        accessibilityRole="button"
        accessibilityState={{ disabled: !onOpen }}
        accessibilityValue={{ text: [said, date].filter(Boolean).join(', ') }}
        disabled={!onOpen}
        onPress={() => onOpen?.(conversationId)}
        style={styles.person}
      >
        <View>
          <MemberAvatar
            id={entry.otherMemberId}
            name={name}
            ring={isBlocked ? '#6b7280' : unread > 0 ? '#fb7185' : '#22c55e'}
            size={44}
          />
          {isBlocked ? (
            <View style={styles.shade}>
              <ShellIcon color="#ffffff" name="Shield" size={18} />
            </View>
          ) : null}
          <CountBadge count={unread} />
        </View>
        <View style={styles.words}>
          <View style={styles.line}>
            <Written numberOfLines={1} style={styles.name}>
              {name}
            </Written>
            {date ? <Text style={smallPrint}>{date}</Text> : null}
          </View>
          <Written
            numberOfLines={isBlocked ? undefined : 1}
            style={[smallPrint, unread > 0 && styles.unread]}
          >
            {said}
          </Written>
        </View>
      </Pressable>
      <Pressable
        accessibilityLabel={`${t(isBlocked ? 'Riattiva' : 'Blocca')} ${name}`}
        accessibilityRole="button"
        accessibilityState={{ disabled: busy }}
        disabled={busy}
        onPress={() => onToggle(contact)}
        style={[styles.toggle, busy && styles.off]}
      >
        <Text message={isBlocked ? 'Riattiva' : 'Blocca'} style={styles.link} />
      </Pressable>
    </View>
  );
}

const timeOfDay = dateFormatter({ hour: '2-digit', minute: '2-digit' });
const dayAndMonth = dateFormatter({ day: '2-digit', month: '2-digit' });

/** The time for what was today, else the day. */
function shortDate(at: string): string {
  const date = new Date(at);
  const isToday = date.toDateString() === new Date().toDateString();
  return (isToday ? timeOfDay : dayAndMonth)(date);
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  person: { alignItems: 'center', flex: 1, flexDirection: 'row', gap: space.m, minHeight: 56 },
  shade: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.55)',
    borderRadius: 22,
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 2 },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  name: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  unread: { color: colours.text, fontWeight: '700' },
  toggle: { justifyContent: 'center', minHeight: 44, paddingHorizontal: space.xs },
  link: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
  off: { opacity: 0.5 },
});
