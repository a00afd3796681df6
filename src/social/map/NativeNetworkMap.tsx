import { useState } from 'react';
import { useNow } from '#/core/screen/useNow';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { GestureMap } from '#/ui/maps/GestureMap';
import { MapCredit } from '#/ui/maps/MapCredit';
import { shows } from '#/ui/maps/NativeMapView';
import type { Place } from '#/ui/maps/projection';
import { Route } from '#/ui/maps/Route';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { colours, font, radius, space } from '#/ui/theme';
import type { OfferType } from '../offers';
import { Legend, MapHead } from './MapHead';
import { MapPin } from './MapPin';
import { BareTools, ZoomButtons } from './MapTools';
import { type MapMode, mapPoints, type NetworkMapData, routeColour } from './mapPoints';
import { PinCard } from './PinCard';
import { home, useMapView } from './useMapView';

type Props = {
  data: NetworkMapData;
  mode?: MapMode;
  onOffer?(person: { id: string; name: string }, type: OfferType): void;
  /** Nobody knows yet who is on it. */
  isUnread?: boolean;
  /** No offer can be made now. */
  busy?: boolean;
  route?: readonly Place[] | null;
  /** Without head and legend, the tools within the map. */
  bare?: boolean;
  height?: number;
};

/** The map of people and stores. */
export function NativeNetworkMap({ data, mode = 'network', onOffer, busy = false, ...look }: Props) {
  const { route, bare = false, isUnread = false, height = 400 } = look;
  const points = mapPoints(data);
  const own = data.members.find(({ self }) => self);
  const [selected, select] = useState<string | null>(null);
  const [zoom, setZoom] = useState(13);
  const now = useNow(30_000);
  const { map, setWidth, stay, showAll, show } = useMapView(points, height);
  const chosen = points.find(({ key }) => key === selected);
  // A pin that has gone does not open again by itself when it comes back.
  if (selected !== null && !chosen) select(null);
  useNativeBack(chosen !== undefined, () => select(null), backLevel.pin);

  function press(key: string) {
    stay();
    select((before) => (before === key ? null : key));
  }
  const isEmpty = points.length === 0;
  const ways = {
    onAll: isEmpty ? undefined : showAll,
    onOwn: own && (() => show({ center: own, zoom: 15 })),
  };

  return (
    <View style={bare ? undefined : styles.all}>
      {bare ? null : <MapHead {...ways} data={data} mode={mode} />}
      <GestureMap
        handleRef={map}
        height={height}
        initial={{ center: points[0] ?? home, zoom: 13 }}
        onInteract={stay}
        onViewChange={(view) => setZoom(view.zoom)}
        onWidth={setWidth}
        overlay={
          <>
            <ZoomButtons onZoom={(levels) => map.current?.zoomBy(levels)} zoom={zoom} />
            <MapCredit />
            {isEmpty && !isUnread ? <NobodyHere /> : null}
          </>
        }
        style={bare ? undefined : styles.rounded}
        underlay={bare ? <BareTools {...ways} /> : undefined}
      >
        {(projection) => (
          <>
            {route && route.length > 1 ? (
              <Route path={{ id: 'route', points: route, color: routeColour }} projection={projection} />
            ) : null}
            {points.map((point) => {
              const at = projection.project(point.latitude, point.longitude);
              if (!shows(at, 30, projection)) return null;
              const isSelected = point.key === selected;
              return (
                <MapPin
                  at={at}
                  isSelected={isSelected}
                  key={point.key}
                  now={now}
                  onPress={press}
                  point={point}
                />
              );
            })}
          </>
        )}
      </GestureMap>
      {chosen ? (
        <PinCard
          busy={busy}
          mode={mode}
          now={now}
          onClose={() => select(null)}
          onOffer={onOffer}
          point={chosen}
        />
      ) : null}
      {bare ? null : <Legend members={data.members} mode={mode} />}
    </View>
  );
}

function NobodyHere() {
  return (
    <View style={styles.empty}>
      <Text message="Nessuna posizione visibile" style={styles.emptyTitle} />
      <Text message="Compaiono qui chi condivide la posizione e i punti vendita." style={styles.emptyText} />
    </View>
  );
}

const styles = StyleSheet.create({
  all: { gap: space.m },
  rounded: { borderRadius: radius.medium },
  empty: {
    alignSelf: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    gap: space.xs,
    marginTop: 64,
    maxWidth: 260,
    padding: space.m,
    pointerEvents: 'none',
  },
  emptyTitle: { color: colours.text, fontSize: font.body, fontWeight: '700', textAlign: 'center' },
  emptyText: { color: colours.muted, fontSize: font.small, textAlign: 'center' },
});
