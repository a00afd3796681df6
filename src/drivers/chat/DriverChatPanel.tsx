/*
 * Draws the conversation between a store and one driver, either as a page with a title and a way
 * back or embedded in another page. Conversation makes the single useDriverChat of the panel and
 * hands it to Composer, so the list, the quick replies and the field work on the same text and the
 * same sending state. Whatever is written passes through chat.write, by typing or by a quick
 * reply, and leaves through chat.send.
 */
import { type ComponentRef, useRef } from 'react';
import { Chip, lineChip } from '#/ui/Chip';
import { IconButton } from '#/ui/IconButton';
import { ActivityIndicator, ScrollView, StyleSheet, View } from '#/ui/kit';
import { PageScroll } from '#/ui/LongList';
import { Text, TextInput } from '#/ui/maps/FixedText';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, quietGround, radius, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { MessageBubble } from './MessageBubble';
import { type DriverTalk, useDriverChat } from './useDriverChat';

type Props = DriverTalk & {
  title: string;
  /**
   * The device's back calls this too, also when embedded, where no head with a back button is
   * drawn.
   */
  onClose(): void;
  /** Stands on a page that has its own title and scrolls by itself. */
  embedded?: boolean;
  /** Over the driver's messages, as the store reads them. */
  driverName?: string;
};

/** What a store and one of its drivers write to each other, for either of the two. */
export function DriverChatPanel({ title, onClose, embedded = false, driverName, ...talk }: Props) {
  // With the origin and the account these make up the key below. A change in any of the five
  // mounts Conversation anew, and the state of its hooks begins again.
  const { scope, merchantId, side, driverUserId } = talk;
  // Stands before the embedded return, as hooks must run in the same order at each render.
  useNativeBack(true, onClose, backLevel.panel);
  // Words meant for one driver never stand in the field for another.
  const conversation = (
    <Conversation
      driverName={driverName}
      key={[scope.origin, scope.actorId, merchantId, side, driverUserId].join()}
      {...talk}
    />
  );
  if (embedded) return conversation;
  // The page needs "handled" as much as the list inside it: otherwise the first tap on a button
  // with the keyboard open would only close the keyboard.
  return (
    <PageScroll contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
      <SectionHead onBack={onClose} title={title} />
      {conversation}
    </PageScroll>
  );
}

/**
 * The texts serve as keys of the chips, so no two may be equal. They are also compared word for
 * word with the field, to tell an untouched reply from one's own words.
 */
const quickReplies = [
  'Il punto vendita è aperto e pronto per le consegne.',
  'Pausa temporanea delle consegne, riprendiamo a breve.',
  'Ordine pronto, puoi passare a ritirarlo.',
];

/**
 * Takes the same talk that its parent's key was made from, and passes it on to each bubble.
 */
function Conversation({ driverName, ...talk }: DriverTalk & Pick<Props, 'driverName'>) {
  const chat = useDriverChat(talk);
  const { messages, loading, isEmpty, text, sending } = chat;
  // Lets the list scroll to its end whenever its content changes size, as with a new bubble, even
  // if somebody has scrolled up meanwhile.
  const area = useRef<ComponentRef<typeof ScrollView>>(null);
  // An untouched quick reply counts as nothing written, since one tap brings it back; with a word
  // added it counts in full. Spaces alone trim to "" and count as nothing too. While a message
  // goes out the last argument is false.
  useUnsaved(quickReplies.includes(text) ? '' : text.trim(), backLevel.detail, !sending);
  // The list scrolls inside a page that scrolls as well, which Android needs nestedScrollEnabled
  // for. Only the store's side gets quick replies; a tap replaces what is in the field and sends
  // nothing yet.
  return (
    <View style={styles.conversation}>
      <ScrollView
        contentContainerStyle={styles.messages}
        keyboardShouldPersistTaps="handled"
        nestedScrollEnabled
        onContentSizeChange={() => area.current?.scrollToEnd({ animated: true })}
        ref={area}
        style={styles.area}
      >
        {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
        {isEmpty ? <Text message="Nessun messaggio ancora. Scrivi il primo!" style={prose} /> : null}
        {messages.map((message) => (
          <MessageBubble driverName={driverName} key={message.id} message={message} talk={talk} />
        ))}
      </ScrollView>
      {talk.side === 'pv' ? (
        <View style={styles.replies}>
          {quickReplies.map((reply) => (
            <Chip
              key={reply}
              look={lineChip}
              message={reply}
              onPress={() => chat.write(reply)}
              selected={false}
            />
          ))}
        </View>
      ) : null}
      <Notice message={chat.problem} />
      <Composer chat={chat} />
    </View>
  );
}

/**
 * Gets the chat from its parent, because a second useDriverChat here would hold a text of its own.
 */
function Composer({ chat }: { chat: ReturnType<typeof useDriverChat> }) {
  const { text, write, send, sendPhoto, sending } = chat;
  // While something goes out, the field and the camera are locked and the send button gives way to
  // the indicator, so the words can't change under way. With submitBehavior "submit" the keyboard
  // stays open after its send key, ready for the next message.
  return (
    <View style={styles.composer}>
      <IconButton
        disabled={sending}
        icon="Camera"
        message="Invia una foto"
        onPress={() => void sendPhoto()}
      />
      <TextInput
        accessibilityMessage="Scrivi un messaggio"
        editable={!sending}
        maxLength={1000}
        onChangeText={write}
        onSubmitEditing={() => void send()}
        placeholderMessage="Scrivi un messaggio..."
        returnKeyType="send"
        style={styles.field}
        submitBehavior="submit"
        value={text}
      />
      {sending ? (
        <View style={styles.sending}>
          <ActivityIndicator accessibilityMessage="Invio in corso" />
        </View>
      ) : (
        <IconButton
          colour={colours.accentText}
          disabled={text.trim() === ''}
          icon="Send"
          message="Invia"
          onPress={() => void send()}
        />
      )}
    </View>
  );
}

/**
 * The area needs its fixed height: without a bound it would grow with the messages instead of
 * scrolling, and push the field down the page.
 */
const styles = StyleSheet.create({
  page: { gap: space.m, padding: space.l },
  conversation: { gap: space.m },
  area: { backgroundColor: colours.card, borderRadius: radius.large, height: 420 },
  messages: { gap: space.s, padding: space.m },
  replies: { gap: space.xs },
  composer: { alignItems: 'center', flexDirection: 'row', gap: space.xs },
  field: {
    ...quietGround,
    borderRadius: radius.large,
    color: colours.text,
    flex: 1,
    fontSize: font.body,
    minHeight: 48,
    minWidth: 0,
    paddingHorizontal: space.l,
  },
  sending: { alignItems: 'center', height: 44, justifyContent: 'center', width: 44 },
});
