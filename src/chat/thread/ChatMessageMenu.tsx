import type { ChatMessage } from '#/member/sectionRecords';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, radius, space } from '#/ui/theme';
import { ChatSheet } from '../sheets/ChatSheet';
import { SheetTile } from '../sheets/SheetTile';
import { messagePreview, reactionEmoji, reactionKeys } from '../threadRules';

type Props = {
  message: ChatMessage;
  /** One of the two has blocked the other. */
  blocked: boolean;
  onClose(): void;
  onReact(reaction: string | null): void;
  onReply(): void;
  onForward(): void;
  onShare(): void;
  onDelete(scope: 'me' | 'all'): void;
};

/** What can be done with one message. */
export function ChatMessageMenu(props: Props) {
  const { message, blocked, onClose, onReact, onReply, onForward, onShare, onDelete } = props;
  return (
    <ChatSheet onClose={onClose} title={messagePreview(message)} written={message.mediaType === null}>
      {blocked ? null : <ReactionRow message={message} onReact={onReact} />}
      {blocked ? null : (
        <SheetTile
          color="#22d3ee"
          hint="Il tuo messaggio citerà questo"
          icon="Reply"
          label="Rispondi"
          onPress={onReply}
        />
      )}
      <SheetTile
        color={colours.violet}
        hint="Mandalo in un'altra tua chat"
        icon="Forward"
        label="Inoltra"
        onPress={onForward}
      />
      {message.content ? (
        <SheetTile
          color="#60a5fa"
          hint="Apre le opzioni del telefono, con «Copia»"
          icon="Copy"
          label="Copia o condividi"
          onPress={onShare}
        />
      ) : null}
      <SheetTile
        color="#fb7185"
        hint="Sparisce solo dal tuo telefono"
        icon="Trash"
        label="Elimina per me"
        onPress={() => onDelete('me')}
      />
      {message.mine ? (
        <SheetTile
          color="#ef4444"
          hint="Nessuno potrà più leggerlo"
          icon="Trash"
          label="Elimina per tutti"
          onPress={() => onDelete('all')}
        />
      ) : null}
    </ChatSheet>
  );
}

function ReactionRow({ message, onReact }: Pick<Props, 'message' | 'onReact'>) {
  const { t } = useAppPreferences();
  const own = message.reactions?.find(({ mine }) => mine)?.key;
  return (
    <View accessibilityMessage="Reazione" accessibilityRole="radiogroup" style={styles.reactions}>
      {reactionKeys.map((key) => {
        const selected = key === own;
        return (
          <Pressable
            accessibilityLabel={`${t('Reazione')} ${reactionEmoji[key]}`}
            accessibilityRole="radio"
            accessibilityState={{ checked: selected, selected }}
            key={key}
            onPress={() => onReact(selected ? null : key)}
            style={[styles.reaction, selected && styles.selected]}
          >
            <Text style={styles.emoji}>{reactionEmoji[key]}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  reactions: { flexDirection: 'row', justifyContent: 'space-between', paddingVertical: space.xs },
  reaction: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderColor: colours.raised,
    borderRadius: radius.round,
    borderWidth: 2,
    height: 48,
    justifyContent: 'center',
    width: 48,
  },
  selected: { borderColor: colours.violet },
  emoji: { fontSize: 24 },
});
