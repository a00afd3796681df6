import { useEffect, useEffectEvent, useState } from 'react';
import { dateFormatter } from '#/core/formats/formatter';
import { useReading } from '#/core/screen/useReading';
import { Button } from '#/ui/Button';
import { Image, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import type { TicketPhotoDraft } from './ticketPhotos';

type Props = {
  load(): Promise<TicketPhotoDraft[]>;
  /** The address of a photo, for an image view. */
  thumb(fingerprint: string): Promise<string>;
  onResume(fingerprint: string): void;
  disabled: boolean;
  /** Another one has the photos read again. */
  refreshKey: string;
};

const moment = dateFormatter({ dateStyle: 'short', timeStyle: 'short' });

/** The photos of tickets that nobody made a run of yet. */
export function PendingTicketPhotos({ load, thumb, onResume, disabled, refreshKey }: Props) {
  const photos = useReading({
    again: [refreshKey],
    read: async () => (await load()).slice(0, 8),
    afterFailure: 'drop',
  });
  const thumbs = useThumbs(photos.value ?? none, thumb);
  if (!photos.value?.length) return null;
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <ShellIcon color={colours.gold} name="AlertTriangle" />
        <Text accessibilityRole="header" message="Foto acquisite da confermare" style={styles.title} />
        <Text style={styles.count}>{photos.value.length}</Text>
      </View>
      <View style={styles.tiles}>
        {photos.value.map(({ id, fingerprint, created_at }) => (
          <View key={id} style={styles.tile}>
            {thumbs[fingerprint] ? (
              <Image
                accessibilityIgnoresInvertColors
                source={{ uri: thumbs[fingerprint] }}
                style={styles.photo}
              />
            ) : (
              <View style={styles.photo} />
            )}
            <Text message="Dati da completare" style={styles.todo} />
            <Text style={smallPrint}>{moment(new Date(created_at))}</Text>
            <Button
              disabled={disabled}
              icon="Refresh"
              kind="quiet"
              message="RIPRENDI"
              onPress={() => onResume(fingerprint)}
            />
          </View>
        ))}
      </View>
    </View>
  );
}

const none: TicketPhotoDraft[] = [];

/** Brings the photos one after the other, each once; one that fails is tried again with the next list. */
function useThumbs(photos: TicketPhotoDraft[], thumb: Props['thumb']): Record<string, string> {
  const [thumbs, setThumbs] = useState<Record<string, string>>({});
  const bring = useEffectEvent(async (leaving: AbortSignal) => {
    for (const { fingerprint } of photos) {
      if (thumbs[fingerprint]) continue;
      const address = await thumb(fingerprint).catch(() => '');
      if (leaving.aborted) return;
      if (address) setThumbs((now) => ({ ...now, [fingerprint]: address }));
    }
  });
  useEffect(() => {
    const leaving = new AbortController();
    if (photos.length > 0) void bring(leaving.signal);
    return () => leaving.abort();
  }, [photos]);
  return thumbs;
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '800' },
  count: { color: colours.gold, fontSize: font.strong, fontWeight: '900' },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  tile: { flexBasis: '45%', flexGrow: 1, gap: space.xs, maxWidth: '50%' },
  photo: { backgroundColor: '#000', borderRadius: radius.small, height: 120, width: '100%' },
  todo: { color: colours.text, fontSize: font.small, fontWeight: '700' },
});
