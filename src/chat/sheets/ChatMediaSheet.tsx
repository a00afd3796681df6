import type { GetToken } from '#/core/requests/exchange';
import { filled } from '#/i18n/filled';
import type { ChatMessage } from '#/member/sectionRecords';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { prose, space } from '#/ui/theme';
import { NetworkChatMedia } from '../thread/NetworkChatMedia';
import { chatPhotos } from '../threadRules';
import { ChatSheet } from './ChatSheet';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The messages that are loaded. */
  items: ChatMessage[];
  hasMore: boolean;
  busy: boolean;
  onMore(): void;
  onClose(): void;
};

/** The photos of a conversation, the newest first. */
export function ChatMediaSheet({ origin, getToken, items, hasMore, busy, onMore, onClose }: Props) {
  const { t } = useAppPreferences();
  const photos = chatPhotos(items).reverse();
  return (
    <ChatSheet
      onClose={onClose}
      tall
      title={filled(t('Foto della chat · {count}'), { count: photos.length })}
      written
    >
      {photos.length === 0 ? <Text message="Nessuna foto nei messaggi caricati." style={prose} /> : null}
      <View style={styles.grid}>
        {photos.map((message) => (
          <View key={message.id} style={styles.cell}>
            <NetworkChatMedia
              gallery={() => photos}
              getToken={getToken}
              message={message}
              origin={origin}
              thumb
            />
          </View>
        ))}
      </View>
      {hasMore ? (
        <Button
          disabled={busy}
          icon="ArrowUp"
          kind="quiet"
          message="Carica messaggi precedenti"
          onPress={onMore}
        />
      ) : null}
    </ChatSheet>
  );
}

const gap = space.xs;

const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', margin: -gap / 2 },
  cell: { padding: gap / 2, width: '33.33%' },
});
