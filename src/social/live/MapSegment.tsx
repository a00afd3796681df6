/*
 * Puts the member's sharing card above the meet-up card and draws the map inside the latter. The
 * meet-up card calls back through between with a route and its own way to read again, which is how
 * the map gets both. Players and stores come from the social view, while offers made on the map go
 * out through the shared social object. Before the first view, the sharing card is absent but the
 * meet-up card and an empty map already stand.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import type { Place } from '../distance';
import type { NetworkMapData } from '../map/mapPoints';
import { NativeNetworkMap } from '../map/NativeNetworkMap';
import { MeetupCard } from '../meetup/MeetupCard';
import { ShareLocationCard } from '../ShareLocationCard';
import { type SocialView, shareChanged } from '../socialView';
import { placesText } from './liveSummary';
import type { PanelProps } from './SocialPanel';
import type { Social } from './useSocial';

type Props = PanelProps & { view?: SocialView; social: Social };

/** The member's own position, their meet-up, and the map between the two. */
export function MapSegment({ view, social, memberId, onOpenChat, ...account }: Props) {
  // What remains in account goes to both cards unchanged. The peers handed to the meet-up card
  // join players and friends, since a friend need not be on the map; one who is stands in both
  // lists.
  const { reading, isFree, offer, offers } = social;
  return (
    <>
      {view ? (
        <ShareLocationCard
          {...account}
          disabled={!isFree}
          note={view.shareNote}
          onChanged={shareChanged(reading)}
          share={view.share}
        />
      ) : null}
      <MeetupCard
        {...account}
        between={(route, onRead) => <MapCard onRead={onRead} route={route} social={social} view={view} />}
        memberId={memberId}
        offer={offer}
        onOpenChat={onOpenChat}
        peers={view ? [...view.players, ...view.friends] : []}
        reload={offers}
      />
    </>
  );
}

/**
 * Without a view both lists are empty, the same as for a map with nobody on it. MapCard therefore
 * passes isUnread as well and leaves out the line of counts, so that an unread map is not taken
 * for an empty one.
 */
function mapData(view?: SocialView): NetworkMapData {
  const { players = [], stores = [] } = view ?? {};
  return {
    exportedAt: null,
    stores,
    members: players.map(({ memberId, name, latitude, longitude, relation, positionAt }) => ({
      id: memberId,
      name,
      latitude,
      longitude,
      level: 0,
      self: relation === 'self',
      relation,
      positionAt,
    })),
  };
}

/**
 * The route is null when the meet-up card has none to give.
 */
type MapProps = Pick<Props, 'view' | 'social'> & { route: readonly Place[] | null; onRead(): unknown };

function MapCard({ view, route, social, onRead }: MapProps) {
  const { t } = useAppPreferences();
  const { busy, canOffer, offerTo, reading } = social;
  const data = mapData(view);
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <View style={styles.words}>
          <Text accessibilityRole="header" message="Mappa" style={styles.title} />
          {view ? (
            <Text style={smallPrint}>{placesText(data.members.length, data.stores.length, t)}</Text>
          ) : null}
        </View>
        <IconButton
          disabled={busy}
          icon="Refresh"
          message="Aggiorna"
          onPress={() => {
            // One press covers both sources: the last command is hushed first, then the social
            // view and the meet-up card's own data are read. Reading just one would leave the
            // map's people and its route from different moments.
            social.command.hush();
            void reading.read();
            onRead();
          }}
        />
      </View>
      <NativeNetworkMap
        bare
        busy={!canOffer}
        data={data}
        isUnread={!view}
        mode="social"
        onOffer={({ id }, type) => offerTo(id, type)}
        route={route}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.raised, borderRadius: radius.medium, overflow: 'hidden' },
  head: { alignItems: 'center', flexDirection: 'row', paddingLeft: space.m, paddingVertical: space.xs },
  words: { flex: 1 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
