import { dateFormatter } from '#/core/formats/formatter';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font } from '#/ui/theme';
import type { ThreadMessage } from '../threadRules';

export const messageTime = dateFormatter({ hour: '2-digit', minute: '2-digit' });

/** When a message was written and, for one's own, how far it came. */
export function MessageMeta({ message }: { message: ThreadMessage }) {
  const written = <Text style={styles.time}>{messageTime(new Date(message.at))}</Text>;
  const way = wayOf(message);
  if (!way) return written;
  return (
    <View style={styles.meta}>
      {written}
      <ShellIcon {...way} />
    </View>
  );
}

function wayOf({ pending, mine, deleted, readByOther }: ThreadMessage) {
  if (pending) return { color: colours.muted, name: 'Clock', size: 13 };
  if (!mine || deleted) return null;
  if (readByOther) return { color: '#22d3ee', name: 'CheckCheck', size: 15 };
  return { color: colours.violet, name: 'Check', size: 15 };
}

const styles = StyleSheet.create({
  meta: { alignItems: 'center', flexDirection: 'row' },
  time: { color: colours.muted, fontSize: font.tiny, lineHeight: 18, paddingHorizontal: 4 },
});
