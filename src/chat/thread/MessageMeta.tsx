import { dateFormatter } from '#/core/formats/formatter';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font } from '#/ui/theme';
import type { ThreadMessage } from '../threadRules';

export const messageTime = dateFormatter({ hour: '2-digit', minute: '2-digit' });

/** When a message was written and, for one's own, how far it came. */
export function MessageMeta({ message }: { message: ThreadMessage }) {
  const { t } = useAppPreferences();
  const { mine, senderName, at } = message;
  const time = messageTime(new Date(at));
  const way = wayOf(message);
  const spoken = [mine ? t('Tu') : senderName, time, way && t(way.spoken)].filter(Boolean).join(', ');
  const written = (
    <Text accessibilityLabel={spoken} style={styles.time}>
      {time}
    </Text>
  );
  if (!way) return written;
  return (
    <View style={styles.meta}>
      {written}
      <ShellIcon {...way.icon} />
    </View>
  );
}

function wayOf({ pending, mine, deleted, readByOther }: ThreadMessage) {
  if (pending) return { icon: { color: colours.muted, name: 'Clock', size: 13 }, spoken: 'in invio' };
  if (!mine || deleted) return null;
  if (readByOther) return { icon: { color: '#22d3ee', name: 'CheckCheck', size: 15 }, spoken: 'letto' };
  return { icon: { color: colours.violet, name: 'Check', size: 15 }, spoken: 'inviato' };
}

const styles = StyleSheet.create({
  meta: { alignItems: 'center', flexDirection: 'row' },
  time: { color: colours.muted, fontSize: font.tiny, lineHeight: 18, paddingHorizontal: 4 },
});
