/*
 * Lays out one conversation from top to bottom: state and priority, the messages, the two boxes
 * for a note and a reply, and the closing of all the customer's conversations. It keeps almost
 * nothing itself: texts, refusals and the running command live in desk, and each control calls
 * back into it. Each refusal is fetched by the name of its command and shown next to the control
 * that sent it.
 */
import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Failure, Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { coinDate } from '../consoleFormats';
import { CodeChips } from './CodeChips';
import {
  deskPriorities,
  deskStatuses,
  type SupportDeskConversation,
  type SupportDeskMessage,
} from './supportDesk';
import type { SupportDesk, Writing } from './useSupportDesk';

type Props = { desk: SupportDesk; conversation: SupportDeskConversation };

/** One member's conversation, with what the staff can do about it. */
export function SupportThread({ desk, conversation }: Props) {
  // One busy serves the whole thread: while a command runs, the chips, both boxes and the button
  // that closes everything are locked, so none of them can start a second.
  const { messages, threadFailure, refusalOf, busy, set } = desk;
  const { subject, customerName, customerEmail, status, priority } = conversation;
  // Who writes does so far below.
  const newest = usePageTop(desk.written);
  // The spinner stands only while there are neither messages nor a failure. Messages already read
  // stay in sight when a later reading fails, with the failure below them. The ref goes to the
  // last message only, and to nothing in an empty thread. markRead has no control of its own here,
  // so its refusal shares the place of setPriority.
  return (
    <>
      <TextLink message="‹ Conversazioni" onPress={desk.leave} />
      <View>
        <Written accessibilityRole="header" style={styles.subject}>
          {subject}
        </Written>
        <Written style={prose}>{[customerName, customerEmail].filter(Boolean).join(' · ')}</Written>
      </View>
      <Text message="Stato" style={smallPrint} />
      <CodeChips
        chosen={status}
        disabled={busy}
        labels={deskStatuses}
        onChoose={(code) => set({ status: code })}
        wrapped
      />
      <Notice message={refusalOf('setStatus')} />
      <Text message="Priorità" style={smallPrint} />
      <CodeChips
        chosen={priority}
        disabled={busy}
        labels={deskPriorities}
        onChoose={(code) => set({ priority: code })}
        wrapped
      />
      <Notice message={refusalOf('setPriority', 'markRead')} />
      {messages || threadFailure ? null : <Spinner accessibilityMessage="Caricamento" />}
      {messages?.map((message, place) => (
        <View key={message.id} ref={place === messages.length - 1 ? newest : undefined}>
          <Message message={message} />
        </View>
      ))}
      <Failure message={threadFailure} onRetry={desk.readThread} />
      <WritingCard desk={desk} kind="note" {...note} />
      <WritingCard desk={desk} kind="reply" {...reply} />
      <CloseAll customerName={customerName} desk={desk} />
    </>
  );
}

function Message({ message }: { message: SupportDeskMessage }) {
  const { t } = useAppPreferences();
  const { senderType, senderName, content, internal, createdAt } = message;
  // An event of the service has no side, sender or time, so it leaves before the bubble is built.
  if (senderType === 'system') return <Written style={styles.event}>{content}</Written>;
  // A missing internal or senderName drops out, so a note without a sender is headed by Nota
  // interna (solo staff) alone.
  const head = [internal && t('Nota interna (solo staff)'), senderName].filter(Boolean).join(' · ');
  // Later styles win: a note from the staff keeps their right-hand side but takes the ground and
  // gold border of internal, so it can't be taken for an answer.
  return (
    <View style={[styles.bubble, senderType === 'support' && styles.staff, internal && styles.internal]}>
      <Written style={styles.sender}>{head}</Written>
      <Written selectable style={styles.content}>
        {content}
      </Written>
      <Written style={styles.time}>{coinDate(createdAt)}</Written>
    </View>
  );
}

type Words = { title: string; label: string; placeholder: string; button: string; isQuiet?: boolean };

const reply: Words = {
  title: 'Risposta al cliente',
  label: 'Risposta al cliente',
  placeholder: 'Scrivi una risposta al cliente…',
  button: 'Invia risposta',
};

/**
 * isQuiet makes the button less prominent and also keeps its label while busy, so Invio… appears
 * on the reply's button alone.
 */
const note: Words = {
  title: 'Nota interna (solo staff)',
  label: 'Nota interna',
  placeholder: 'Visibile solo al team…',
  button: 'Salva nota',
  isQuiet: true,
};

/**
 * The text is held by desk under its kind, not in this card, so a draft outlives the card when the
 * staff go back to the list. For the same reason write needs only the kind.
 */
function WritingCard({ desk, kind, ...words }: { desk: SupportDesk; kind: Writing } & Words) {
  const { busy, texts, type, write, refusalOf } = desk;
  const text = texts[kind];
  // Two blanks are text to the field but trim to nothing, so the button stays disabled. The field
  // is locked while busy, so the words can't change under a command that is sending them.
  return (
    <Card title={words.title}>
      <Field
        accessibilityMessage={words.label}
        editable={!busy}
        maxLength={4000}
        multiline
        onChangeText={(typed) => type(kind, typed)}
        placeholderMessage={words.placeholder}
        value={text}
      />
      <Notice message={refusalOf(kind)} />
      <Button
        disabled={busy || !text.trim()}
        kind={words.isQuiet ? 'quiet' : 'main'}
        message={busy && !words.isQuiet ? 'Invio…' : words.button}
        onPress={() => write(kind)}
      />
    </Card>
  );
}

/**
 * Closing everything takes two presses, the link and then the question. Whether it was asked is
 * kept only here and is forgotten when the thread goes.
 */
function CloseAll({ desk, customerName }: { desk: SupportDesk; customerName: string }) {
  const [isAsked, setAsked] = useState(false);
  if (isAsked) return <Question customerName={customerName} desk={desk} onCancel={() => setAsked(false)} />;
  return <TextLink message="Chiudi tutte le conversazioni del cliente" onPress={() => setAsked(true)} />;
}

type QuestionProps = { desk: SupportDesk; customerName: string; onCancel(): void };

/**
 * Annulla stays enabled while busy, but it only hides the question: a closeAll already sent goes
 * on.
 */
function Question({ desk: { busy, closeAll, refusalOf }, customerName, onCancel }: QuestionProps) {
  return (
    <Card>
      <Text
        message="Chiudere tutte le conversazioni aperte di {customerName}?"
        style={prose}
        values={{ customerName }}
      />
      <Notice message={refusalOf('closeAll')} />
      <Button disabled={busy} kind="danger" message="Sì, chiudi tutte" onPress={closeAll} />
      <Button kind="quiet" message="Annulla" onPress={onCancel} />
    </Card>
  );
}

/**
 * staff and internal hold only what differs from bubble and are laid over it in that order.
 */
const styles = StyleSheet.create({
  subject: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  event: {
    alignSelf: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    color: colours.muted,
    fontSize: font.small,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
    textAlign: 'center',
  },
  bubble: {
    alignSelf: 'flex-start',
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    gap: space.xs,
    maxWidth: '88%',
    padding: space.m,
  },
  staff: { alignSelf: 'flex-end', backgroundColor: colours.infoGround },
  internal: { backgroundColor: colours.ground, borderColor: colours.gold, borderWidth: 1 },
  sender: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
  content: { color: colours.text, fontSize: font.body, lineHeight: 22 },
  time: { alignSelf: 'flex-end', color: colours.muted, fontSize: font.tiny },
});
