/*
 * Shows one of three pages: a notice when the service has no readable list, the open conversation
 * or new request, or the list of conversations. useSupport holds the state and hands it down as
 * one support object, whose functions the children call. Its conversationId and isWriting decide
 * between the last two pages, so opening, creating or going back works by changing those. Status
 * stands above both, so that a kept command can be dealt with from either.
 */
import type { ReactNode } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Outcome } from '#/ui/InSight';
import { KeptNote } from '#/ui/KeptNote';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useLeaving, useNativeBack } from '#/ui/NativeBack';
import { Failure, Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { Written } from '#/ui/Written';
import { RequestForm } from './RequestForm';
import { SupportThreadPage } from './SupportThreadPage';
import type { SupportConversation } from './support';
import { statusLabels, supportTime } from './supportWords';
import { type Support, type SupportAccount, useSupport } from './useSupport';

type Props = SupportAccount & {
  /** Opens what the member wrote to the former platform's staff. */
  onHistory(): void;
  onClose(): void;
};

/** Where a member writes to the service's staff. */
export function SupportChatPanel({ onHistory, onClose, ...account }: Props) {
  const support = useSupport(account);
  const { list, conversationId, isWriting, busy } = support;
  const isInside = conversationId !== undefined || isWriting;
  // Two back levels, so that back first leaves a conversation or the form for the list and then
  // closes the panel; the inner one is active while isInside is true.
  useNativeBack(true, onClose, backLevel.tool);
  useNativeBack(isInside, support.toList, backLevel.detail);
  // Drafts are state of useSupport and go when the panel does; a text that is already in the kept
  // command is left out of unsent.
  useUnsaved(support.unsent, backLevel.page);
  const leaving = useLeaving();

  // Until a first reading is in, list is undefined and the ordinary pages show. A list in another
  // state than ready takes precedence over an open conversation too, and any such state but
  // not_migrated gets the second text.
  if (list && list.state !== 'ready') {
    return (
      <>
        <SectionHead busy={busy} onBack={onClose} onRead={() => void support.read()} title="Supporto" />
        <Text
          message={
            list.state === 'not_migrated'
              ? 'Il supporto in app non è ancora disponibile su questo servizio.'
              : 'Il supporto non è leggibile con le abilitazioni correnti.'
          }
          style={prose}
        />
        <Notice message={support.unread} />
        <Button kind="quiet" message="Storico importato →" onPress={onHistory} />
      </>
    );
  }
  if (isInside) {
    return (
      <>
        <TextLink accessibilityMessage="Indietro" message="‹ Supporto" onPress={support.toList} />
        <Status support={support} />
        {conversationId ? <SupportThreadPage support={support} /> : <RequestForm support={support} />}
      </>
    );
  }
  return (
    <>
      <SectionHead busy={busy} onBack={onClose} onRead={() => void support.read()} title="Supporto" />
      <Status support={support} />
      <Button message="Nuova richiesta" onPress={support.begin} />
      <Conversations support={support} />
      <TextLink message="Storico importato da Nubix →" onPress={() => leaving(onHistory)} />
    </>
  );
}

function Status({ support }: { support: Support }) {
  // outcome is empty while a done command could not be read back; its message then arrives through
  // unread, so it is not said twice.
  const { busy, command, conversationId, outcome, unread } = support;
  return (
    <>
      {busy ? <Spinner accessibilityMessage="Caricamento supporto" /> : null}
      <Outcome message={outcome} />
      {/* An open conversation is read by itself: whoever writes in it has not asked for that. */}
      {unread && !conversationId ? <Notice message={unread} /> : null}
      {unread && conversationId ? (
        <Failure message={unread} onRetry={() => void support.read()} retryMessage="Aggiorna" />
      ) : null}
      <KeptNote
        command={command}
        disabled={busy}
        message="C’è un’operazione salvata sul telefono, non ancora confermata."
        resend="Riprova l’invio"
      />
    </>
  );
}

function Conversations({ support: { list, busy, open } }: { support: Support }): ReactNode {
  // While the list is missing, or is empty and still being read, nothing shows here: that there
  // are no conversations is said once nothing is under way.
  if (list?.items.length === 0 && !busy)
    return <Text message="Nessuna conversazione attiva." style={prose} />;
  return list?.items.map((item) => <Conversation item={item} key={item.id} onPress={() => open(item.id)} />);
}

function Conversation({ item, onPress }: { item: SupportConversation; onPress(): void }) {
  const { subject, unreadCustomer, lastMessage, status, merchantName, lastMessageAt } = item;
  const { t } = useAppPreferences();
  // Zero becomes an empty string, which drops both the badge and its part of the accessibility
  // value; 3 becomes '3'.
  const count = unreadCustomer > 0 ? String(unreadCustomer) : '';
  // Null parts fall out, and && keeps a null date from supportTime. With no merchant but a date, a
  // single part follows the status.
  const rest = [merchantName, lastMessageAt && supportTime(lastMessageAt)].filter(Boolean);
  // The accessibility label is the subject alone; the value carries the rest, as in '2, Grazie,
  // Aperta'. It is one finished string, so the status goes through t by hand.
  return (
    <Pressable
      accessibilityLabel={subject}
      accessibilityRole="button"
      accessibilityValue={{ text: [count, lastMessage, t(statusLabels[status])].filter(Boolean).join(', ') }}
      onPress={onPress}
      style={styles.conversation}
    >
      <View style={styles.head}>
        <Written style={styles.subject}>{subject}</Written>
        {count ? (
          <View style={styles.badge}>
            <Text style={styles.count}>{count}</Text>
          </View>
        ) : null}
      </View>
      {lastMessage === null ? (
        <Text message="Nessun messaggio" style={prose} />
      ) : (
        <Written numberOfLines={1} style={prose}>
          {lastMessage}
        </Written>
      )}
      <Text style={smallPrint}>
        <Text message={statusLabels[status]} />
        {rest.map((part) => ` · ${part}`)}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  conversation: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    gap: space.xs,
    padding: space.l,
  },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  subject: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '700' },
  badge: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 24,
    minWidth: 24,
    paddingHorizontal: space.s,
  },
  count: { color: '#fff', fontSize: font.small, fontWeight: '800' },
});
