import { useState } from 'react';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { Field } from '#/ui/Field';
import { Pressable, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Sheet } from '#/ui/Sheet';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, prose } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { nb } from '../homeColours';
import {
  type AdAccess,
  type AdComment,
  type AdState,
  adErrorMessage,
  type HomeAd,
  readAdComments,
  sendAdInteraction,
} from './ads';

type Props = {
  access: AdAccess;
  ad: HomeAd;
  onClose(): void;
  onState(state: AdState): void;
  /** Says below the ad what went wrong, for when this sheet is closed. */
  onMessage(message: string): void;
};

const unread = 'Commenti non disponibili.';
/** Said where the list can't show it. */
const posted = 'Commento pubblicato. Riapri i commenti per vederlo.';

/** What people say about an ad, and a line to join them. */
export function AdComments({ access, ad, onClose, onState, onMessage }: Props) {
  const { campaignId } = ad;
  const [text, setText] = useState('');
  const [notice, setNotice] = useState('');
  const { busy, run } = useOneAction();
  const { value, failure, refresh, replace } = useReading({
    read: () =>
      readAdComments(...access, campaignId).catch((failure) => {
        onMessage(unread);
        throw failure;
      }),
    on: onEndedElsewhere,
  });
  const comment = text.trim();
  const canSend = !busy && comment !== '';

  function say(text: string) {
    setNotice(text);
    onMessage(text);
  }

  /** What was typed on meanwhile stays. */
  const empty = () => setText((now) => (now === text ? '' : now));

  async function send() {
    say('');
    try {
      onState(await sendAdInteraction(access, campaignId, 'comment', { commentText: comment }));
      empty();
    } catch (failure) {
      const message = adErrorMessage(failure);
      if (!message) return;
      say(message);
      if (mayBeDone(failure)) await lookForIt();
      return;
    }
    if ((await refresh()).failure === undefined) return;
    onMessage('');
    setNotice(posted);
  }

  /** When only the answer was lost the comment stands there, and nobody writes it again. */
  async function lookForIt() {
    const comments = await readAdComments(...access, campaignId).catch(() => undefined);
    if (!comments) return;
    replace(comments);
    if (!value) return;
    const copies = (all: AdComment[]) => all.filter(({ mine, text }) => mine && text === comment).length;
    if (copies(comments) <= copies(value)) return;
    empty();
    say('');
  }

  return (
    <Sheet
      footer={
        <>
          {notice ? (
            <Text
              accessibilityRole="alert"
              message={notice}
              style={notice === posted ? prose : styles.refusal}
            />
          ) : null}
          <View style={styles.line}>
            <View style={styles.field}>
              <Field
                accessibilityMessage="Scrivi un commento"
                maxLength={500}
                onChangeText={setText}
                placeholderMessage="Scrivi un commento..."
                value={text}
              />
            </View>
            <Pressable
              accessibilityMessage="Invia commento"
              accessibilityRole="button"
              accessibilityState={{ busy, disabled: !canSend }}
              disabled={!canSend}
              onPress={() => run(send)}
              style={[styles.send, !canSend && styles.off]}
            >
              <ShellIcon color="#fff" name="Send" size={20} />
            </Pressable>
          </View>
        </>
      }
      onClose={onClose}
      title="Commenti"
    >
      {value ? (
        <Comments comments={value} />
      ) : failure ? (
        <Text message={unread} style={prose} />
      ) : (
        <Spinner accessibilityMessage="Caricamento commenti" />
      )}
    </Sheet>
  );
}

function Comments({ comments }: { comments: AdComment[] }) {
  if (comments.length === 0) return <Text message="Ancora nessun commento." style={prose} />;
  return (
    <ScrollView contentContainerStyle={styles.comments} nestedScrollEnabled style={styles.list}>
      {comments.map(({ id, name, text, mine }) => (
        <View key={id}>
          <Written style={styles.name}>{mine ? `${name} ·` : name}</Written>
          <Written style={styles.text}>{text}</Written>
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 0, maxHeight: 260 },
  comments: { gap: 12 },
  name: { color: nb.fg, fontSize: 14, fontWeight: '800' },
  text: { color: nb.muted, fontSize: 14, lineHeight: 20 },
  line: { alignItems: 'center', flexDirection: 'row', gap: 8 },
  field: { flex: 1 },
  send: {
    alignItems: 'center',
    backgroundColor: nb.primary,
    borderRadius: 14,
    height: 52,
    justifyContent: 'center',
    width: 52,
  },
  off: { opacity: 0.45 },
  refusal: { color: colours.danger, fontSize: 13, lineHeight: 18 },
});
