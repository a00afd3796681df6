import { useState } from 'react';
import { NetworkChatMessages } from '#/chat/thread/NetworkChatMessages';
import { NetworkChatScreen } from '#/chat/thread/NetworkChatScreen';
import { outgoingMessage, type ThreadMessage } from '#/chat/threadRules';
import { settings } from '#/core/settings';
import { Button } from '#/ui/Button';
import { SafeAreaView, StyleSheet, TextInput } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';

const length = 500;
const page = 50;
const sayings = [
  'Ci vediamo alle otto?',
  'Va bene 👍',
  'Ho prenotato il tavolo vicino alla finestra, così parliamo con calma. Se fai tardi scrivimi, che avviso il locale.',
  'Il menu è qui: https://zefo.example/menu',
];

const dishes = ['arancini-al-ragu', 'asparagi-e-uovo', 'bianca-al-salmone', 'baba-al-rum', 'aranciata-33-cl'];

/** A conversation with a photo in every sixth message, the newest a minute ago. */
function message(place: number): ThreadMessage {
  const mine = place % 5 < 2;
  const photo = place % 6 === 0;
  return {
    id: `m${place}`,
    content: photo ? '' : `${place}. ${sayings[place % sayings.length]}`,
    senderName: mine ? 'Sophie' : 'Marc Dubois',
    mine,
    readByOther: mine && place < length - 9,
    at: new Date(Date.now() - (length - place) * 23 * 60_000).toISOString(),
    mediaType: photo ? 'image' : null,
    mediaUrl: photo
      ? `${settings.origin}/pictures/dishes/${dishes[place % dishes.length]}.jpg?${place}`
      : undefined,
    reactions: place % 11 === 0 ? [{ key: 'heart', count: 2, mine: false }] : undefined,
  };
}

const getToken = async () => '';

/** An open conversation without its service, which shows its newest messages, and the others page by page. */
export const ThreadExample = () => <Thread first={page} />;

/** The same with all of them at once, to be opened and closed. */
export function LongThreadExample() {
  const [open, setOpen] = useState(false);
  return (
    <SafeAreaView style={styles.closed}>
      <Button message="Apri" onPress={() => setOpen(true)} />
      {open ? <Thread first={length} onBack={() => setOpen(false)} /> : null}
    </SafeAreaView>
  );
}

function Thread({ first, onBack = () => {} }: { first: number; onBack?(): void }) {
  const [all] = useState(() => Array.from({ length }, (_, place) => message(place)));
  const [shown, setShown] = useState(first);
  const [sent, setSent] = useState<ThreadMessage[]>([]);
  const [text, setText] = useState('');
  const [focusId, setFocusId] = useState<{ id: string; at: number } | null>(null);

  function send() {
    setSent([...sent, { ...outgoingMessage(String(sent.length), text, Date.now()), pending: undefined }]);
    setText('');
  }
  return (
    <NetworkChatScreen
      footer={
        <TextInput
          accessibilityLabel="Messaggio"
          onChangeText={setText}
          onSubmitEditing={send}
          style={styles.input}
          value={text}
        />
      }
      getToken={getToken}
      isOnline
      muted={false}
      onBack={onBack}
      onMenu={() => setFocusId({ id: 'm20', at: Date.now() })}
      origin={settings.origin ?? ''}
      peerMemberId={null}
      presence="online"
      title="Marc Dubois"
      typing=""
    >
      <NetworkChatMessages
        busy={false}
        focusId={focusId}
        getToken={getToken}
        hasMore={shown < length}
        items={[...all.slice(length - shown), ...sent]}
        onFocus={(id) => setFocusId({ id, at: Date.now() })}
        onMenu={() => {}}
        onMore={() => setShown(Math.min(length, shown + page))}
        onReact={() => {}}
        origin={settings.origin ?? ''}
        peerMemberId={null}
        unreadFrom={null}
      />
    </NetworkChatScreen>
  );
}

const styles = StyleSheet.create({
  closed: { flex: 1, padding: space.l },
  input: {
    backgroundColor: colours.raised,
    borderRadius: 22,
    color: colours.text,
    fontSize: font.strong,
    marginHorizontal: space.m,
    marginTop: space.s,
    minHeight: 44,
    paddingHorizontal: space.l,
  },
});
