/*
 * Shows the support desk as one of two views: the filtered list of conversations, or the thread of
 * the open one. Both draw on the single desk object from useSupportDesk, so filters, drafts and
 * the open conversation belong to the desk and not to the views. Pressing a row calls show, which
 * sets open and swaps the list for the thread; leave brings the list back.
 */
import type { GetToken } from '#/core/requests/exchange';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card, Heading } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Failure } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { SearchField } from '#/ui/SearchField';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { Written } from '#/ui/Written';
import { Badge } from '../Badge';
import { coinDate } from '../consoleFormats';
import { CodeChips } from './CodeChips';
import { SupportThread } from './SupportThread';
import {
  deskPriorities,
  deskStatuses,
  labelOf,
  type SupportDeskConversation,
  type SupportDeskPage,
} from './supportDesk';
import { type SupportDesk, useSupportDesk } from './useSupportDesk';

type Props = { origin: string; getToken: GetToken };

/** The desk where the service's staff answer its members. */
export function SupportAdmin({ origin, getToken }: Props) {
  const desk = useSupportDesk(origin, getToken);
  const { open } = desk;
  // The id is undefined in the list, so the value changes on opening and on leaving, but not when
  // the same conversation is read again.
  const top = usePageTop(open?.id);
  // Not out of the tool at once, which would take a half-written answer along.
  useNativeBack(open !== undefined, desk.leave, backLevel.detail);
  // Unsent text is guarded at the level of the page and not of the detail: going back to the list
  // keeps the drafts, while leaving the tool would lose them.
  useUnsaved(desk.unsent, backLevel.page);
  // The id as key gives each conversation a fresh SupportThread. Without it, a question left open
  // in CloseAll for one customer would still stand when another's conversation is shown.
  return (
    <View ref={top} style={styles.desk}>
      {open ? <SupportThread conversation={open} desk={desk} key={open.id} /> : <Conversations desk={desk} />}
    </View>
  );
}

/**
 * The all entry exists only for filtering. It comes first because CodeChips follows the order of
 * the keys, and the thread uses the bare lists, so nobody can set a conversation to it.
 */
const statuses = { all: 'Tutti gli stati', ...deskStatuses };
const priorities = { all: 'Tutte le priorità', ...deskPriorities };

function Conversations({ desk }: { desk: SupportDesk }) {
  // An earlier page stays in sight while a new one loads; the spinner is for the first load alone.
  // The card for no results needs a page with zero rows, so it can't appear before a reply has
  // come.
  const { page, loading, failure, read, search, show } = desk;
  return (
    <>
      <Heading message="Supporto clienti" />
      <Counters stats={page?.stats} />
      <SearchField
        label="Cerca conversazioni"
        maxLength={80}
        onChange={search.setText}
        placeholder="Cerca per nome, email o oggetto…"
        text={search.text}
      />
      <CodeChips chosen={desk.status} labels={statuses} onChoose={desk.setStatus} />
      <CodeChips chosen={desk.priority} labels={priorities} onChoose={desk.setPriority} />
      {loading && !page ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <Failure message={failure} onRetry={read} />
      {page?.conversations.length === 0 ? (
        <Card>
          <Text message="Nessuna conversazione trovata" style={prose} />
        </Card>
      ) : null}
      <LongList items={page?.conversations ?? []} rowHeight={140}>
        {(conversation) => (
          <ConversationRow
            conversation={conversation}
            key={conversation.id}
            onPress={() => show(conversation)}
          />
        )}
      </LongList>
      {page?.truncated ? (
        <Text message="Mostrate le 100 più recenti: usa ricerca e filtri." style={smallPrint} />
      ) : null}
    </>
  );
}

function Counters({ stats }: Pick<SupportDeskPage, 'stats'>) {
  // A figure that is missing shows as a dash, while a real 0 shows as 0, because ?? replaces only
  // null and undefined.
  const counters = [
    { caption: 'Aperte', value: stats?.open },
    { caption: 'In corso', value: stats?.inProgress },
    { caption: 'Non letti', value: stats?.unread },
  ];
  return (
    <Figures
      inRow={3}
      figures={counters.map(({ caption, value }) => ({ caption, value: String(value ?? '—') }))}
    />
  );
}

type RowProps = { conversation: SupportDeskConversation; onPress(): void };

function ConversationRow({ conversation, onPress }: RowProps) {
  const { t } = useAppPreferences();
  const { customerName, subject, unread, lastMessage, lastAt, status, priority } = conversation;
  // Codes without a label show as they are. Empty parts are filtered out below, so if only the
  // first two remain the line reads Aperta · Normale, with no separator left over.
  const state = [
    t(labelOf(deskStatuses, status)),
    t(labelOf(deskPriorities, priority)),
    coinDate(lastAt ?? ''),
  ];
  // What people wrote goes through Written as it stands; only the app's own words pass through t.
  // An empty lastMessage gives way to Nessun messaggio, which is why || is used and not ??.
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.row}>
      <View style={styles.head}>
        <View style={styles.words}>
          <Written style={styles.name}>{customerName}</Written>
          <Written style={styles.subject}>{subject}</Written>
        </View>
        {unread > 0 ? <Badge kind="bad" message={counted(t, '{count} nuovi', unread)} /> : null}
      </View>
      <Written numberOfLines={2} style={prose}>
        {lastMessage || t('Nessun messaggio')}
      </Written>
      <Written style={smallPrint}>{state.filter(Boolean).join(' · ')}</Written>
    </Pressable>
  );
}

/**
 * The flex on words leaves the badge its room, so a long name wraps beside it.
 */
const styles = StyleSheet.create({
  desk: { gap: space.m },
  row: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    gap: space.s,
    marginBottom: space.s,
    padding: space.l,
  },
  head: { alignItems: 'flex-start', flexDirection: 'row', gap: space.s },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  subject: { color: colours.text, fontSize: font.body },
});
