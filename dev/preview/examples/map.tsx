/*
 * Shows the maps with the town's stores, a driver on a fixed way, and a crowd of markers. In Maps,
 * callbacks write what was pressed or where the map came to rest into state for the texts to show,
 * and the button moves the driver. FullMap keeps no state: its 300 places are worked out once,
 * when the module loads.
 */
import { useState } from 'react';
import { Button } from '#/ui/Button';
import { ScrollView, StyleSheet, Text } from '#/ui/kit';
import { type MapMarker, NativeMapView } from '#/ui/maps/NativeMapView';
import { NativeStoreMap } from '#/ui/maps/NativeStoreMap';
import type { Place } from '#/ui/maps/projection';
import { colours, space } from '#/ui/theme';
import { cafe, pizzeria, stores } from '../../circuit/town/stores';

/** A driver's way from the café over the square to the pizzeria. */
const way: Place[] = [
  cafe,
  { latitude: 50.6412, longitude: 5.5698 },
  { latitude: 50.6401, longitude: 5.5662 },
  { latitude: 50.6391, longitude: 5.5649 },
  pizzeria,
];

/** Both maps as their screens use them: stores to open, and a driver on the way. */
export function Maps() {
  const [opened, setOpened] = useState('');
  // An index into way. The button goes 0, 1, 2, 3, 4 and then back to 0, from the pizzeria to the
  // café.
  const [stop, setStop] = useState(0);
  // Marker presses and map moves both write here, so the text shows whichever came last.
  const [centre, setCentre] = useState('');
  // The driver's place is spread first: at both ends of the way it is a whole store, whose id
  // would otherwise replace 'driver'.
  const markers: MapMarker[] = [
    { ...cafe, id: 'Caffè', background: '#7c2d12', glyph: 'C' },
    { ...pizzeria, id: 'Pizzeria', background: '#e11d48', glyph: 'P' },
    {
      ...(way[stop] as Place),
      id: 'driver',
      name: 'Driver',
      background: '#16a34a',
      glyph: '🛵',
      size: 44,
      glideMs: 1500,
    },
  ];
  return (
    <ScrollView contentContainerStyle={styles.content} style={styles.page}>
      <NativeStoreMap onStore={setOpened} stores={stores} />
      <Text style={styles.text}>Negozio: {stores.find(({ id }) => id === opened)?.name ?? 'nessuno'}</Text>
      <NativeMapView
        center={pizzeria}
        crosshair
        fitKey=""
        markers={markers}
        onMarkerPress={setCentre}
        onMoveEnd={({ latitude, longitude }) => setCentre(`${latitude.toFixed(5)} ${longitude.toFixed(5)}`)}
        paths={[{ id: 'way', points: way, color: '#2563eb' }]}
      />
      <Text style={styles.text}>Centro: {centre}</Text>
      <Button message="Avanti" onPress={() => setStop((stop + 1) % way.length)} />
    </ScrollView>
  );
}

/**
 * A spiral: a turn of 2.4 radians, near the golden angle, and a radius growing with the square
 * root keep the density even. Index 0 is the centre; at index 100 the radius is 0.0075 degrees of
 * latitude and 0.011 of longitude.
 */
const places = Array.from({ length: 300 }, (_, index) => ({
  latitude: 50.6405 + Math.sin(index * 2.4) * 0.00075 * Math.sqrt(index),
  longitude: 5.5719 + Math.cos(index * 2.4) * 0.0011 * Math.sqrt(index),
}));

/** A map as full as it gets. */
export function FullMap() {
  const markers = places.map((place, index) => ({ ...place, id: `Persona ${index}`, glyph: '🙂' }));
  return <NativeMapView center={{ latitude: 50.6405, longitude: 5.5719 }} height={800} markers={markers} />;
}

const styles = StyleSheet.create({
  page: { backgroundColor: colours.ground, flex: 1 },
  content: { gap: space.m, padding: space.l },
  text: { color: colours.muted },
});
