import { decimalEuros, grouped, inGroups } from '#/core/formats/money';
import { snapshotTime } from '#/core/formats/snapshotTime';
import { onMessage } from '#/core/pushes/onMessage';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import type { TopPvSection } from '#/member/sectionRecords';
import { readNetworkSection } from '#/member/sections';
import { Image, StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { SectionCard } from '../SectionCard';

type Props = { origin: string; getToken: GetToken; onShop?(): void };

const shownStores = 5;

/** The stores of the circuit that sell most. */
export function TopStores({ origin, getToken, onShop }: Props) {
  const reading = useReading({
    about: [origin, getToken],
    read: (signal) => readNetworkSection(origin, getToken, 'topPV', signal),
    onReturn: 0,
    on: onMessage,
    whenSilent: 'tell',
  });
  return (
    <SectionCard reading={reading} title="Top PV">
      {(section) => (
        <>
          <Ranking section={section} />
          {onShop ? <TextLink message="Esplora i negozi →" onPress={onShop} /> : null}
        </>
      )}
    </SectionCard>
  );
}

function Ranking({ section: { items, orderWindow, exportedAt } }: { section: TopPvSection }) {
  return (
    <>
      <Text
        message="Volume vendite dalla finestra originale di {orders} ordini · snapshot {time}"
        style={smallPrint}
        values={{ orders: orderWindow === null ? '—' : grouped(orderWindow), time: snapshotTime(exportedAt) }}
      />
      {items.length === 0 ? <Text message="Nessun punto vendita disponibile." style={prose} /> : null}
      {items.slice(0, shownStores).map((store, place) => (
        <View key={store.id} style={styles.store}>
          <Text style={styles.rank}>{String(place + 1)}</Text>
          {store.imageUrl ? (
            <Image source={{ uri: store.imageUrl }} style={styles.picture} />
          ) : (
            <View style={styles.picture}>
              <Text style={styles.sign}>🍕</Text>
            </View>
          )}
          <View style={styles.about}>
            <Written numberOfLines={2} style={styles.name}>
              {store.name}
            </Written>
            <Text
              message="{amount} vendite"
              style={smallPrint}
              values={{ amount: sales(store.volumeMinor) }}
            />
          </View>
        </View>
      ))}
    </>
  );
}

/** Exact for an amount of any length. */
function sales(volumeMinor: string): string {
  return `€${inGroups(decimalEuros(volumeMinor, ','), '.')}`;
}

const styles = StyleSheet.create({
  store: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  rank: { color: colours.muted, fontSize: font.strong, fontWeight: '800', minWidth: 18, textAlign: 'center' },
  picture: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  sign: { fontSize: 22 },
  about: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
