/*
 * Draws a map with a marker for each store in sight, a zoom reading and two zoom buttons.
 * GestureMap holds the view; the buttons and the recentring reach it through one handle, and it
 * reports each change back through onViewChange. That report feeds only the reading and the limits
 * of the buttons. A change of the user's coordinates or of the stores array centres the map again,
 * while a press on a marker hands the store's id to the caller.
 */
import { useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { Image, Pressable, StyleSheet, Text, View } from '../kit';
import { colours } from '../theme';
import { GestureMap, type MapHandle } from './GestureMap';
import { shows } from './NativeMapView';
import { MAX_ZOOM, type Place, type Point } from './projection';

export { mapCoordinate, mapPoint } from './projection';

type MapStore = Place & { id: string; name: string; imageUrl?: string | null };

type Props = {
  stores: readonly MapStore[];
  /** Where the user is. */
  location?: Place | null;
  onStore(id: string): void;
};

const HEIGHT = 320;
/**
 * Serves both as the map's lower limit and as the point where the minus button goes off; with two
 * different numbers the button would stay lit without effect, or go dark too early.
 */
const FARTHEST = 2;
/**
 * Starts both the reading and the map, so they agree before the first report of a view.
 */
const FIRST_ZOOM = 12;

/** The map of the circuit's stores. */
export function NativeStoreMap({ stores, location, onStore }: Props) {
  const map = useRef<MapHandle>(null);
  // A copy for display: setting it does not move the map.
  const [zoom, setZoom] = useState(FIRST_ZOOM);
  // The user's place wins over the first store; without either this is undefined and nothing is
  // drawn.
  const center = location ?? stores[0];

  // An effect event reads the newest center without making it a dependency. The effect compares
  // stores by identity, so a caller that builds a new array on every render pulls the map back
  // each time.
  const recentre = useEffectEvent(() => {
    // Keeps the zoom the user chose and changes only the place.
    if (map.current && center) map.current.setView({ center, zoom: map.current.getView().zoom });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the user's own moves last until one of these changes
  useLayoutEffect(() => recentre(), [location?.latitude, location?.longitude, stores]);

  // Must stay below the hooks, which have to run in the same order on every render. A known
  // location without stores draws nothing either.
  if (!center || stores.length === 0) return null;
  // One decimal for the reading, and the limits are tested on the same rounded number: 17.96 reads
  // 18 and already disables the plus button.
  const shown = Math.round(zoom * 10) / 10;
  return (
    <View style={styles.all}>
      <View style={styles.head}>
        <Text accessibilityRole="header" message="Negozi sulla mappa" style={styles.title} />
        <ZoomButton
          disabled={shown <= FARTHEST}
          message="Riduci zoom mappa"
          onPress={() => map.current?.zoomBy(-1)}
          sign="−"
        />
        <Text style={styles.zoom}>{String(shown)}</Text>
        <ZoomButton
          disabled={shown >= MAX_ZOOM}
          message="Aumenta zoom mappa"
          onPress={() => map.current?.zoomBy(1)}
          sign="+"
        />
      </View>
      <GestureMap
        handleRef={map}
        height={HEIGHT}
        initial={{ center, zoom: FIRST_ZOOM }}
        minZoom={FARTHEST}
        onViewChange={(view) => setZoom(view.zoom)}
        style={styles.map}
      >
        {(projection) =>
          stores.map((store) => {
            const at = projection.project(store.latitude, store.longitude);
            if (!shows(at, 24, projection)) return null;
            return <StoreMarker at={at} key={store.id} onPress={onStore} store={store} />;
          })
        }
      </GestureMap>
      <Text style={styles.credit}>© OpenStreetMap contributors</Text>
    </View>
  );
}

type ZoomButtonProps = { disabled: boolean; message: string; onPress(): void; sign: string };

function ZoomButton({ disabled, message, onPress, sign }: ZoomButtonProps) {
  return (
    <Pressable
      accessibilityMessage={message}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.button, disabled && styles.off]}
    >
      <Text style={styles.sign}>{sign}</Text>
    </Pressable>
  );
}

type StoreMarkerProps = { store: MapStore; at: Point; onPress(id: string): void };

/**
 * Shows the picture, or else the first letter of the name. Array.from splits by code point, so a
 * character made of two UTF-16 units is not cut in half, and an empty name leaves the text empty.
 * The marker is centred on its point: at x 160 its left edge is 138.
 */
function StoreMarker({ store: { id, name, imageUrl }, at, onPress }: StoreMarkerProps) {
  return (
    <Pressable
      accessibilityLabel={`Apri negozio ${name}`}
      accessibilityRole="button"
      onPress={() => onPress(id)}
      style={[styles.store, { left: at.x - 22, top: at.y - 22 }]}
    >
      {imageUrl ? (
        <Image source={{ uri: imageUrl }} style={styles.picture} />
      ) : (
        <Text style={styles.initial}>{Array.from(name)[0]?.toUpperCase()}</Text>
      )}
    </Pressable>
  );
}

/**
 * The marker's sizes depend on each other: 44 less two borders of 3 leaves 38 for the picture, and
 * the radius of 22 less 3 gives its 19. The 22 subtracted in StoreMarker is half of the 44.
 */
const styles = StyleSheet.create({
  all: { gap: 6 },
  head: { alignItems: 'center', flexDirection: 'row' },
  title: { color: '#fff', flex: 1, fontSize: 14, fontWeight: '700' },
  button: { alignItems: 'center', justifyContent: 'center', minHeight: 44, minWidth: 44 },
  off: { opacity: 0.4 },
  sign: { color: colours.accentText, fontSize: 24 },
  zoom: { color: '#fff', fontSize: 14, minWidth: 32, textAlign: 'center' },
  map: { backgroundColor: '#1c2430', borderRadius: 14 },
  store: {
    alignItems: 'center',
    backgroundColor: '#5f1633',
    borderColor: '#fff',
    borderRadius: 22,
    borderWidth: 3,
    boxShadow: '0 1px 5px rgba(0, 0, 0, 0.4)',
    height: 44,
    justifyContent: 'center',
    overflow: 'hidden',
    position: 'absolute',
    width: 44,
  },
  picture: { borderRadius: 19, height: 38, width: 38 },
  initial: { color: '#fff', fontSize: 14, fontWeight: '700' },
  credit: { color: '#929aa7', fontSize: 10 },
});
