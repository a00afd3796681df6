import { dateFormatter } from '#/core/formats/formatter';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font } from '#/ui/theme';
import type { ThreadMessage } from '../threadRules';

export const messageTime = dateFormatter({ hour: '2-digit', minute: '2-digit' });

/** When a message was written and, for one's own, how far it came. */
export function MessageMeta({ message }: { message: ThreadMessage }) {
  return (
    <View style={styles.meta}>
      <Text style={styles.time}>{messageTime(new Date(message.at))}</Text>
      <Way {...message} />
    </View>
  );
}

function Way({ pending, mine, deleted, readByOther }: ThreadMessage) {
  if (pending) return <ShellIcon color={colours.muted} name="Clock" size={13} />;
  if (!mine || deleted) return null;
  if (readByOther) return <ShellIcon color="#22d3ee" name="CheckCheck" size={15} />;
  return <ShellIcon color={colours.violet} name="Check" size={15} />;
}

const styles = StyleSheet.create({
  meta: { alignItems: 'center', flexDirection: 'row', gap: 4, minHeight: 18, paddingHorizontal: 4 },
  time: { color: colours.muted, fontSize: font.tiny },
});
