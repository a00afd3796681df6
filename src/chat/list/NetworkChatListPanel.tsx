/*
 * Shows the member's conversations under a heading with buttons for a new group, the search and a
 * new reading. Two states decide what is seen: `isWhole` opens the full list, and `search` holds
 * the words to look for. The candidates come from `items`, are cut to a limit and become rows,
 * which get a scroll area of their own once the list is opened or filtered. The panel reads
 * nothing itself: data, typing and the callbacks come from its owner.
 */
import { type ReactNode, useState } from 'react';
import { useNow } from '#/core/screen/useNow';
import { filled } from '#/i18n/filled';
import { type ChatLive, liveOf } from '#/member/chatClient';
import type { ChatListSection } from '#/member/sectionRecords';
import { useAppPreferences } from '#/ui/AppPreferences';
import { IconButton } from '#/ui/IconButton';
import { Pressable, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { SearchField } from '#/ui/SearchField';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, quietGround, radius, space } from '#/ui/theme';
import { typingLabel } from '../arrivals';
import { chatListTime } from '../chatDates';
import { filterChats } from '../threadRules';
import { ChatListRow } from './ChatListRow';

type Props = {
  data: ChatListSection;
  onOpen(id: string): void;
  /** Who is writing, by conversation. */
  typing?: ChatLive['typing'];
  /** Without it there are no groups. */
  onNewGroup?(): void;
  /** Absent while they are being read. */
  onRead?(): void;
  /** Stands under the heading. */
  top?: ReactNode;
};

/**
 * Also the limit for the button below the list: with four conversations or fewer there is nothing
 * to unfold.
 */
const fewChats = 4;
/**
 * Holds for the opened list and for search results alike. Of 60 conversations 50 become rows,
 * while the counter in the heading still says 60.
 */
const mostChats = 50;

/** The member's conversations: the first few, all of them, or those that hold some words. */
export function NetworkChatListPanel({
  data: { items },
  onOpen,
  typing = {},
  onNewGroup,
  onRead,
  top,
}: Props) {
  const { t } = useAppPreferences();
  const now = useNow();
  const [isWhole, setIsWhole] = useState(false);
  // Null means that the search is closed, "" that it is open with nothing written yet. The field
  // and the heading's button go by null, the filter by the words.
  const [search, setSearch] = useState<string | null>(null);
  // Blanks alone are no search: the list stays as it was instead of being filtered by nothing.
  const isFiltered = search !== null && search.trim() !== '';
  // While the search is open, the phone's back action closes it.
  useNativeBack(search !== null, () => setSearch(null), backLevel.tool);

  const candidates = isFiltered ? filterChats(items, search) : items;
  // A filter opens the list without touching `isWhole`, so closing the search brings back the
  // short or whole list from before.
  const isOpened = isWhole || isFiltered;
  // Cut after filtering: a match far down in `items` is found even when the short list wouldn't
  // have reached it.
  const shown = candidates.slice(0, isOpened ? mostChats : fewChats);
  const rows = shown.map((chat) => (
    <ChatListRow
      chat={chat}
      key={chat.id}
      onOpen={onOpen}
      time={chatListTime(chat.at, now, t)}
      typing={typingLabel(liveOf(typing, chat.id) ?? [], t)}
    />
  ));

  // The scroll area needs at least one row. `keyboardShouldPersistTaps` lets a tap on a result
  // open it while the keyboard is up; otherwise the first tap would just close the keyboard.
  // `More` gets the count of rows held back: 10 candidates with 4 shown give 6.
  return (
    <View style={styles.panel}>
      <Head
        count={items.length}
        isSearching={search !== null}
        onNewGroup={onNewGroup}
        onRead={onRead}
        onSearch={() => setSearch(search === null ? '' : null)}
      />
      {top}
      {search === null ? null : (
        <SearchField
          autoFocus
          label="Cerca una chat"
          maxLength={60}
          onChange={setSearch}
          placeholder="Cerca per nome o messaggio"
          text={search}
        />
      )}
      {isFiltered && candidates.length === 0 ? <Text message="Nessuna chat trovata." style={prose} /> : null}
      {items.length === 0 ? <NoChats canGroup={onNewGroup !== undefined} /> : null}
      {isOpened && rows.length > 0 ? (
        <ScrollView
          accessibilityLabel={t('Tutte le conversazioni caricate')}
          keyboardShouldPersistTaps="handled"
          nestedScrollEnabled
          style={styles.all}
        >
          {rows}
        </ScrollView>
      ) : (
        rows
      )}
      {candidates.length > fewChats && !isFiltered ? (
        <More
          hidden={candidates.length - shown.length}
          isWhole={isWhole}
          onPress={() => setIsWhole(!isWhole)}
        />
      ) : null}
    </View>
  );
}

type HeadProps = { count: number; isSearching: boolean; onSearch(): void } & Pick<
  Props,
  'onNewGroup' | 'onRead'
>;

/**
 * The two optional callbacks act differently when absent: without `onNewGroup` its button isn't
 * there at all, while without `onRead` the refresh button stays in its place, disabled. `count` is
 * that of the loaded conversations and doesn't change with a search.
 */
function Head({ count, isSearching, onSearch, onNewGroup, onRead }: HeadProps) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.head}>
      <Text accessibilityRole="header" message="Messaggi" style={styles.title} />
      {onNewGroup ? (
        <IconButton icon="UserPlus" message="Nuovo gruppo" onPress={onNewGroup} style={styles.round} />
      ) : null}
      <IconButton
        expanded={isSearching}
        icon={isSearching ? 'Close' : 'Search'}
        message={isSearching ? 'Chiudi ricerca' : 'Cerca una chat'}
        onPress={onSearch}
        style={styles.round}
      />
      <IconButton
        disabled={!onRead}
        icon="Refresh"
        message="Aggiorna"
        onPress={() => onRead?.()}
        style={styles.round}
      />
      <Text
        accessibilityLabel={filled(t('{count} conversazioni caricate'), { count })}
        style={styles.counter}
      >
        {String(count)}
      </Text>
    </View>
  );
}

/**
 * The longer text mentions the button above, so it may appear just where `Head` shows that button.
 */
function NoChats({ canGroup }: { canGroup: boolean }) {
  return (
    <View style={styles.none}>
      <ShellIcon color={colours.muted} name="Chat" size={34} />
      <Text
        message={
          canGroup
            ? 'Nessuna conversazione. Le chat compaiono quando entri in contatto con la tua rete o con un amico; con il tasto in alto puoi creare un gruppo o entrare con un codice.'
            : 'Nessuna conversazione. Le chat compaiono quando entri in contatto con la tua rete o con un amico.'
        }
        style={[prose, styles.noneText]}
      />
    </View>
  );
}

type MoreProps = { isWhole: boolean; hidden: number; onPress(): void };

function More({ isWhole, hidden, onPress }: MoreProps) {
  const { t } = useAppPreferences();
  // Serves as both visible text and spoken label while the list is short. Once it is whole the two
  // differ: "Mostra meno" is seen, "Mostra meno chat" is spoken.
  const all = filled(t('Vedi tutte le chat ({count})'), { count: hidden });
  return (
    <Pressable
      accessibilityLabel={isWhole ? t('Mostra meno chat') : all}
      accessibilityRole="button"
      accessibilityState={{ expanded: isWhole }}
      onPress={onPress}
      style={styles.more}
    >
      <Text style={styles.moreText}>{isWhole ? t('Mostra meno') : all}</Text>
      <Text style={styles.moreText}>{isWhole ? '⌃' : '›'}</Text>
    </Pressable>
  );
}

/**
 * `all` is limited in height so that 50 rows scroll inside the panel instead of stretching it.
 */
const styles = StyleSheet.create({
  panel: { gap: space.s },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flex: 1, fontSize: font.title, fontWeight: '800' },
  round: { ...quietGround, borderRadius: radius.round },
  counter: { color: colours.muted, fontSize: font.small, minWidth: 20, textAlign: 'center' },
  all: { maxHeight: 420 },
  none: { alignItems: 'center', gap: space.m, paddingVertical: space.xl },
  noneText: { textAlign: 'center' },
  more: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: space.s,
    justifyContent: 'center',
    minHeight: 44,
  },
  moreText: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
});
