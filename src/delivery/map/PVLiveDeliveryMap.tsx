import { useState } from 'react';
import { useNow } from '#/core/screen/useNow';
import { useReading } from '#/core/screen/useReading';
import type { DriverLocationScope, LiveDriver } from '#/drivers/driverPositions';
import type { Delivery } from '#/drivers/runs/deliveries';
import { everyMs, markersOf, pathsOf, readOnTheRoad, runsOnTheRoad } from '#/drivers/runs/liveMap';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { NativeMapView } from '#/ui/maps/NativeMapView';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { onDeliveryChanged } from '../deliveryChanges';

type Props = { scope: DriverLocationScope; merchantId: string; deliveries: readonly Delivery[] };

/** Where the drivers with a run of the store are, and the ways they went; nothing while none is out. */
export function PVLiveDeliveryMap({ scope, merchantId, deliveries }: Props) {
  const { origin, getToken, actorId } = scope;
  const runs = runsOnTheRoad(deliveries, useNow(30_000));
  const followed = [...new Set(runs.map(({ driver_user_id }) => driver_user_id as string))];
  const isOut = followed.length > 0;
  const { value } = useReading({
    about: [origin, actorId, merchantId],
    again: [followed.join('|')],
    read: isOut ? () => readOnTheRoad({ origin, getToken, actorId }, merchantId) : undefined,
    // Nobody would see that a place on the map is an old one.
    afterFailure: 'drop',
    whenSilent: 'tell',
    every: everyMs,
    onReturn: 0,
    on: onDeliveryChanged,
  });
  const [selected, select] = useState<string>();
  if (!isOut) return null;

  const markers = markersOf(value?.drivers ?? [], followed);
  const [first] = markers;
  const chosen = markers.some(({ id }) => id === selected)
    ? value?.drivers.find(({ userId }) => userId === selected)
    : undefined;
  return (
    <View style={styles.block}>
      <Text accessibilityRole="header" message="DRIVER IN VIAGGIO ORA" style={styles.label} />
      {first ? (
        <View style={styles.map}>
          <NativeMapView
            center={first}
            fitKey={markers.map(({ id, latitude, longitude }) => `${id}:${latitude}:${longitude}`).join('|')}
            height={224}
            markers={markers}
            onMarkerPress={select}
            paths={pathsOf(value?.trips ?? [])}
            zoom={13}
          >
            {chosen ? (
              <DriverCard
                driver={chosen}
                runs={runs.filter(({ driver_user_id }) => driver_user_id === chosen.userId)}
              />
            ) : null}
          </NativeMapView>
        </View>
      ) : value ? (
        <Text message="Nessun driver sta trasmettendo la posizione in questo momento." style={prose} />
      ) : null}
    </View>
  );
}

/** Who the marker is, how old its place, and what they carry. */
function DriverCard({ driver: { name, position }, runs }: { driver: LiveDriver; runs: Delivery[] }) {
  const { t } = useAppPreferences();
  const minutes = Math.max(0, Math.round((position?.ageSeconds ?? 0) / 60));
  return (
    <View style={styles.card}>
      <Written maxFontSizeMultiplier={1} style={styles.name}>
        {name || t('Driver')}
      </Written>
      <Text
        message={minutes === 0 ? 'Posizione aggiornata ora' : 'Aggiornata {minutes} min fa'}
        style={styles.age}
        values={{ minutes }}
      />
      {runs.map(({ id, state, receipt_reference, address }) => (
        <Written key={id} maxFontSizeMultiplier={1} numberOfLines={1} style={styles.run}>
          {[state === 'delivered' && t('Rientro'), receipt_reference && `#${receipt_reference}`, address]
            .filter(Boolean)
            .join(' · ')}
        </Written>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.s },
  label: { color: colours.muted, fontSize: font.tiny, fontWeight: '800', letterSpacing: 0.8 },
  map: { borderRadius: radius.medium, overflow: 'hidden' },
  card: {
    backgroundColor: colours.card,
    borderRadius: radius.small,
    bottom: 24,
    gap: 2,
    left: space.s,
    /** A driver with many runs keeps their name in sight. */
    maxHeight: 190,
    overflow: 'hidden',
    padding: space.m,
    pointerEvents: 'none',
    position: 'absolute',
    right: space.s,
  },
  name: { color: colours.text, fontSize: font.body, fontWeight: '800' },
  age: { color: colours.muted, fontSize: font.small },
  run: { color: colours.text, fontSize: font.small },
});
