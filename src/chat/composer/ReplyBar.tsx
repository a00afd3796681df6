import type { ChatMessage } from '#/member/sectionRecords';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { messagePreview } from '../threadRules';

/** The message that the next one quotes. */
export function ReplyBar({ message, onClear }: { message: ChatMessage; onClear(): void }) {
  return (
    <View style={styles.bar}>
      <View style={styles.about}>
        {message.mine ? (
          <Text message="Rispondi a te" style={styles.to} />
        ) : (
          <Text
            message="Rispondi a {name}"
            numberOfLines={1}
            style={styles.to}
            values={{ name: message.senderName }}
          />
        )}
        <MessagePreview message={message} />
      </View>
      <IconButton
        colour={colours.muted}
        icon="Close"
        message="Annulla risposta"
        onPress={onClear}
        size={18}
      />
    </View>
  );
}

function MessagePreview({ message }: { message: ChatMessage }) {
  const isWritten = !message.deleted && message.mediaType === null && message.content.trim() !== '';
  const Line = isWritten ? Written : Text;
  return (
    <Line numberOfLines={1} style={smallPrint}>
      {messagePreview(message)}
    </Line>
  );
}

const styles = StyleSheet.create({
  bar: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderLeftColor: colours.accentText,
    borderLeftWidth: 3,
    borderRadius: radius.small,
    flexDirection: 'row',
    marginHorizontal: space.s,
    paddingLeft: space.m,
  },
  about: { flex: 1, paddingVertical: space.s },
  to: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
});
