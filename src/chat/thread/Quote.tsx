/*
 * Draws the sender's name on one line and a preview of at most two lines in a single pressable
 * box. It keeps no state: a press hands the quoted message's id to the caller, who decides how to
 * get there.
 */
import { filled } from '#/i18n/filled';
import type { ChatMessage } from '#/member/sectionRecords';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text } from '#/ui/kit';
import { font, radius } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { messagePreview } from '../threadRules';

type Props = {
  /**
   * A message may answer none, so the caller checks replyTo before drawing this.
   */
  quoted: NonNullable<ChatMessage['replyTo']>;
  /** Stands in a message of the member's own. */
  mine: boolean;
  /**
   * Receives the id of the quoted message, not of the one that holds the quote.
   */
  onPress(messageId: string): void;
};

/** The message that another one answers. */
export function Quote({ quoted, mine, onPress }: Props) {
  const { t } = useAppPreferences();
  const { id, senderName, content, mediaType } = quoted;
  // Deletion is inferred from having neither text nor media. A photo without a caption still has
  // its mediaType, so it doesn't count as deleted.
  const deleted = !content && !mediaType;
  // Written is kept for plain text messages, as for the sender's name. Any media goes through
  // Text, even a photo with a caption.
  const Preview = deleted || mediaType ? Text : Written;
  return (
    <Pressable
      accessibilityLabel={filled(t('Vai al messaggio citato di {name}'), { name: senderName })}
      accessibilityRole="button"
      onPress={() => onPress(id)}
      style={[styles.quote, mine && styles.mine]}
    >
      <Written numberOfLines={1} style={styles.name}>
        {senderName}
      </Written>
      <Preview numberOfLines={2} style={styles.text}>
        {messagePreview({ content, deleted, mediaType })}
      </Preview>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  quote: {
    backgroundColor: 'rgba(0,0,0,0.28)',
    borderLeftColor: '#22d3ee',
    borderLeftWidth: 3,
    borderRadius: radius.small,
    paddingHorizontal: 9,
    paddingVertical: 6,
  },
  // So dark that the texts stay light in either theme.
  mine: { backgroundColor: 'rgba(0,0,0,0.4)' },
  name: { color: '#67e8f9', fontSize: font.small, fontWeight: '700' },
  text: { color: '#e5e7eb', fontSize: font.small, lineHeight: 18 },
});
