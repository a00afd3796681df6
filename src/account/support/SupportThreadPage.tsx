/*
 * Shows the open conversation: subject, status and messages, and below them either stars to rate
 * it or a field to write in. The thread comes from useSupport, and what the member does goes back
 * there through act, as a step to which act adds the requestKey. The typed text is held by
 * useSupport as well, so it outlives this page while the panel stays open.
 */
import { type ComponentRef, useRef } from 'react';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { Pressable, ScrollView, StyleSheet, Text, useWindowDimensions, View } from '#/ui/kit';
import { colours, font, prose, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { SupportThreadItem } from './support';
import { statusLabels, supportTime } from './supportWords';
import type { Support } from './useSupport';

/** One conversation with the staff. */
export function SupportThreadPage({ support }: { support: Support }) {
  const { thread, isFree, act } = support;
  // The thread is undefined until the one read belongs to the open conversation, so messages of
  // the one before do not show under it.
  if (!thread) return null;
  const { conversationId, subject, status, rating, canReply, items } = thread;
  // A checked thread has canReply false when resolved, so the stars and the composer cannot appear
  // together. The stars go once a rating is read back, as rating is then no longer null.
  return (
    <>
      <View>
        <Written accessibilityRole="header" style={styles.subject}>
          {subject}
        </Written>
        <Text message={statusLabels[status]} style={smallPrint} />
      </View>
      {items.length === 0 ? (
        <Text message="Nessun messaggio. Scrivi la tua richiesta." style={prose} />
      ) : (
        <Messages items={items} />
      )}
      {status === 'resolved' && rating === null ? (
        <Rating
          disabled={!isFree}
          onRate={(stars) => act({ action: 'rate', conversationId, rating: stars })}
        />
      ) : null}
      {canReply ? <Composer conversationId={conversationId} support={support} /> : null}
    </>
  );
}

/** The newest message shows, above what is being written. */
function Messages({ items }: { items: SupportThreadItem[] }) {
  // Taken from the hook so that the limit of half the window follows a rotation.
  const { height } = useWindowDimensions();
  const list = useRef<ComponentRef<typeof ScrollView>>(null);
  // onContentSizeChange runs at the first layout and again when messages add to the height, which
  // keeps the end in view. nestedScrollEnabled lets the list scroll inside another scrolling view
  // on Android.
  return (
    <ScrollView
      contentContainerStyle={styles.messages}
      keyboardShouldPersistTaps="handled"
      nestedScrollEnabled
      onContentSizeChange={() => list.current?.scrollToEnd({ animated: false })}
      ref={list}
      style={{ maxHeight: height * 0.5 }}
    >
      {items.map((item) => (
        <Message item={item} key={item.id} />
      ))}
    </ScrollView>
  );
}

function Message({ item: { senderType, senderName, content, createdAt } }: { item: SupportThreadItem }) {
  // Messages from support and from system both go to the other side, under the sender's name.
  const isOwn = senderType === 'customer';
  return (
    <View style={[styles.message, isOwn ? styles.own : styles.theirs]}>
      {isOwn ? null : <Written style={styles.sender}>{senderName}</Written>}
      <Written selectable style={styles.content}>
        {content}
      </Written>
      <Text style={styles.time}>{supportTime(createdAt)}</Text>
    </View>
  );
}

/**
 * The values 1 to 5 are those that the rate command accepts. Besides disabled here, act itself
 * drops a step while isFree is false.
 */
function Rating({ disabled, onRate }: { disabled: boolean; onRate(stars: number): void }) {
  const { t } = useAppPreferences();
  return (
    <Card title="Valuta il supporto ricevuto">
      <View style={styles.ratings}>
        {[1, 2, 3, 4, 5].map((stars) => (
          <Pressable
            accessibilityLabel={counted(t, '{count} stelle', stars)}
            accessibilityRole="button"
            accessibilityState={{ disabled }}
            disabled={disabled}
            key={stars}
            onPress={() => onRate(stars)}
            style={[styles.rating, disabled && styles.off]}
          >
            <Text style={styles.stars}>{'★'.repeat(stars)}</Text>
          </Pressable>
        ))}
      </View>
    </Card>
  );
}

function Composer({ support, conversationId }: { support: Support; conversationId: string }) {
  const { text, type, isFree, act } = support;
  // What is sent is trimmed, while the field keeps the raw text so that spaces can be typed: ' In
  // punti, grazie. ' goes out as 'In punti, grazie.'. With nothing but spaces, Invia stays
  // disabled.
  const content = text.trim();
  // The send command has the same limit of 4000 characters, and trimming can only shorten the
  // text. The field is not emptied here: useSupport does so once the command is done, so a failed
  // message stays readable.
  return (
    <>
      <Field
        accessibilityMessage="Scrivi un messaggio"
        editable={isFree}
        maxLength={4000}
        multiline
        onChangeText={type}
        placeholderMessage="Scrivi un messaggio…"
        value={text}
      />
      <Button
        disabled={!isFree || content === ''}
        message="Invia"
        onPress={() => act({ action: 'send', conversationId, content })}
      />
      <Button
        disabled={!isFree}
        kind="quiet"
        message="Chiudi chat"
        onPress={() => act({ action: 'close', conversationId })}
      />
    </>
  );
}

const styles = StyleSheet.create({
  subject: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  messages: { gap: space.s },
  message: { borderRadius: radius.large, gap: space.xs, maxWidth: '85%', padding: space.m },
  own: { alignSelf: 'flex-end', backgroundColor: colours.accentGround },
  theirs: { alignSelf: 'flex-start', backgroundColor: colours.card },
  sender: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
  content: { color: colours.text, fontSize: font.body, lineHeight: 21 },
  time: { color: colours.muted, fontSize: font.tiny, textAlign: 'right' },
  ratings: { flexDirection: 'row', flexWrap: 'wrap', gap: space.xs },
  rating: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 44,
    minWidth: 44,
    paddingHorizontal: space.s,
  },
  stars: { color: colours.gold, fontSize: font.small },
  off: { opacity: 0.5 },
});
