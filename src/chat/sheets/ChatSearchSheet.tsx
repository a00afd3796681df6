import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { filled } from '#/i18n/filled';
import type { ChatMessage } from '#/member/sectionRecords';
import { readNetworkSection } from '#/member/sections';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SearchField } from '#/ui/SearchField';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { dayLabel } from '../chatDates';
import { messageTime } from '../thread/MessageMeta';
import { messagePreview } from '../threadRules';
import { ChatSheet } from './ChatSheet';

type Props = {
  origin: string;
  getToken: GetToken;
  conversationId: string;
  now: number;
  onPick(message: ChatMessage): void;
  onClose(): void;
};

/** Finds messages of a conversation by their words. */
export function ChatSearchSheet({ now, onPick, onClose, ...where }: Props) {
  const [query, setQuery] = useState('');
  const { value, failure, loading } = useMessageSearch(where, query.trim());
  return (
    <ChatSheet onClose={onClose} tall title="Cerca nella chat">
      <SearchField
        autoFocus
        busy={loading}
        label="Testo da cercare"
        maxLength={100}
        onChange={setQuery}
        placeholder="Scrivi almeno 2 lettere"
        text={query}
      />
      {failure ? <Notice message="Ricerca non riuscita. Riprova." /> : null}
      {value?.length === 0 && !loading ? <Text message="Nessun messaggio trovato." style={prose} /> : null}
      {value?.map((message) => (
        <Result key={message.id} message={message} now={now} onPress={() => onPick(message)} />
      ))}
    </ChatSheet>
  );
}

type Where = Pick<Props, 'origin' | 'getToken' | 'conversationId'>;

/** Whoever types on is not answered yet. */
const typingMs = 350;

/** The newest first. */
function useMessageSearch({ origin, getToken, conversationId }: Where, query: string) {
  const isLongEnough = query.length >= 2;
  return useReading({
    about: [origin, getToken, conversationId, isLongEnough],
    again: [query],
    afterFailure: 'dropOther',
    enabled: isLongEnough,
    async read(signal) {
      await new Promise((resolve) => setTimeout(resolve, typingMs));
      const search = { query };
      const thread = await readNetworkSection(
        origin,
        getToken,
        'thread',
        signal,
        conversationId,
        null,
        undefined,
        search,
      );
      return [...thread.items].reverse();
    },
  });
}

function Result({ message, now, onPress }: { message: ChatMessage; now: number; onPress(): void }) {
  const { t } = useAppPreferences();
  const { mine, senderName, at } = message;
  const when = `${dayLabel(at, now, t)} · ${messageTime(new Date(at))}`;
  const text = messagePreview(message);
  return (
    <Pressable
      accessibilityLabel={filled(t('Vai al messaggio di {name}'), { name: senderName })}
      accessibilityRole="button"
      accessibilityValue={{ text: `${text}, ${when}` }}
      onPress={onPress}
      style={styles.result}
    >
      <View style={styles.head}>
        <Written numberOfLines={1} style={styles.name}>
          {mine ? t('Tu') : senderName}
        </Written>
        <Text style={smallPrint}>{when}</Text>
      </View>
      <Written numberOfLines={2} style={styles.text}>
        {text}
      </Written>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  result: { backgroundColor: colours.card, borderRadius: radius.medium, gap: 3, padding: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  name: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '700' },
  text: { color: colours.text, fontSize: font.body, lineHeight: 21 },
});
