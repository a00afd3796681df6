import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { filled } from '#/i18n/filled';
import type { ChatConversation } from '#/member/sectionRecords';
import { readNetworkSection } from '#/member/sections';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SearchField } from '#/ui/SearchField';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { ChatAvatar } from '../list/ChatAvatar';
import { filterChats } from '../threadRules';
import { ChatSheet } from './ChatSheet';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The conversation that the message is in. */
  exclude: string;
  onPick(chat: ChatConversation): void;
  onClose(): void;
};

/** Where to send a message on. */
export function ChatForwardSheet({ origin, getToken, exclude, onPick, onClose }: Props) {
  const { t } = useAppPreferences();
  const [query, setQuery] = useState('');
  const { value, failure } = useReading({
    about: [origin, getToken],
    read: (signal) => readNetworkSection(origin, getToken, 'chat', signal),
  });
  const chats = value && filterChats(value.items, query).filter(({ id }) => id !== exclude);
  return (
    <ChatSheet onClose={onClose} tall title="Inoltra a…">
      <SearchField label="Cerca una chat" maxLength={60} onChange={setQuery} text={query} />
      {failure ? <Notice message="Elenco chat non disponibile. Riprova." /> : null}
      {!chats && !failure ? <Spinner accessibilityMessage="Caricamento chat" /> : null}
      {chats?.length === 0 ? <Text message="Nessuna chat trovata." style={prose} /> : null}
      {chats?.map((chat) => (
        <Pressable
          accessibilityLabel={filled(t('Inoltra a {title}'), { title: chat.title })}
          accessibilityRole="button"
          key={chat.id}
          onPress={() => onPick(chat)}
          style={styles.row}
        >
          <ChatAvatar chat={chat} />
          <Written numberOfLines={1} style={styles.title}>
            {chat.title}
          </Written>
          <ShellIcon color={colours.muted} name="Forward" size={20} />
        </Pressable>
      ))}
    </ChatSheet>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 56 },
  title: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '600' },
});
