/*
 * Draws a panel with a map of a store's drivers and, under it, a scrolling list of those who are
 * online. Two readings feed it: one brings drivers and trips and is repeated by a timer, the other
 * brings the store's own place, and the map waits for that one. A single selected id ties the
 * parts together: a marker press or a tap on a list row sets it, and the popup over the map
 * follows from it. Popup and rows draw on the same driver records, so both change with the next
 * reading.
 */
import { useEffect, useState } from 'react';
import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { NativeMapView } from '#/ui/maps/NativeMapView';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { SectionHead } from '#/ui/SectionHead';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { type DriverLocationScope, locationError } from '../driverPositions';
import { pvLocation } from '../pvLocation';
import { pathsOf } from '../runs/liveMap';
import { type DriverMapInfo, vehicleGlyph } from '../storeDrivers';
import { GreenDot } from './ConsoleFigures';
import { centreOf, type DriverOnMap, driverMarkers, minutesOld, readDriversOnMap } from './driversOnMap';

type Props = {
  scope: DriverLocationScope;
  merchantId: string;
  onClose(): void;
  /** By account. */
  info?: Record<string, DriverMapInfo>;
};

/**
 * The timer ticks at this pace, but a tick is skipped while the reading before it still runs. A
 * reading that takes 40 seconds lets the ticks at 15 and 30 seconds pass, and the next one starts
 * at 45.
 */
const refreshMs = 15_000;
/**
 * Shared by the map and by the blank box that stands in for it until the store's place is known,
 * so the list below does not jump.
 */
const height = 400;

/** Where a store's drivers are, the ways of the trips under way, and who is online. */
export function DriverLiveMap({ scope, merchantId, onClose, info = {} }: Props) {
  useNativeBack(true, onClose, backLevel.panel);
  const { origin, getToken, actorId } = scope;
  const about = [origin, actorId, merchantId];
  // The timer goes through refresh, and the link in the head through read.
  const { value, failure, loading, read, refresh } = useReading({
    about,
    read: () => readDriversOnMap(scope, merchantId),
    whenSilent: 'tell',
  });
  // Three outcomes matter below: undefined holds the map back, null draws it without a place to
  // hand to driverMarkers, and a place is handed over under the translated name. The focus key is
  // 'true' or 'false' accordingly.
  const { value: store } = useReading({
    about,
    read: () => pvLocation(origin, getToken, actorId, merchantId),
  });
  const { t } = useAppPreferences();
  // Holds a driver's userId, or 'pv' for the store's own marker. Nothing here clears it, so a
  // choice outlives the refreshes.
  const [selected, select] = useState<string>();

  // Also while the app is away: whoever looks again sees where the drivers are by then.
  useEffect(() => {
    // Lives inside the effect, so a new refresh function begins with its own flag and its own
    // timer.
    let isReading = false;
    const timer = setInterval(async () => {
      // On a dead line a reading takes as long as this interval: cut short each time, it would never say so.
      if (isReading) return;
      isReading = true;
      await refresh();
      isReading = false;
    }, refreshMs);
    // Stops further ticks when the panel goes or refresh changes; a reading already under way is
    // not cut short by it.
    return () => clearInterval(timer);
  }, [refresh]);

  const drivers = value?.drivers ?? [];
  // The count and the list take these, while the map is given all drivers, those offline too.
  const online = drivers.filter(({ effectiveOnline }) => effectiveOnline);
  // Looked up again in the newest answer, so an open popup shows fresh figures, and it closes by
  // itself when the driver is no longer in the list.
  const chosen = drivers.find(({ userId }) => userId === selected);
  // A list row selects by the same userId that finds the chosen driver, so it opens that driver's
  // popup as a marker does. The popup also needs a seenAt: a driver without one can be selected,
  // but no popup opens. That nobody is online is said once there is an answer and no loading, so
  // an unread list is not taken for an empty one.
  return (
    <View style={styles.screen}>
      <SectionHead icon="MapPin" onBack={onClose} title="Mappa Live">
        {value ? (
          <>
            <GreenDot />
            <Text message="{count} online" style={styles.online} values={{ count: online.length }} />
          </>
        ) : null}
        <TextLink message="🔄 Aggiorna" onPress={() => void read()} />
      </SectionHead>
      {store === undefined ? (
        <View style={{ height }} />
      ) : (
        <View style={styles.map}>
          <NativeMapView
            center={centreOf(store, drivers)}
            focusKey={String(store !== null)}
            height={height}
            markers={driverMarkers(store && { ...store, name: t('Il tuo locale') }, drivers)}
            onMarkerPress={select}
            paths={pathsOf(value?.trips ?? [])}
            zoom={13}
          >
            {selected === 'pv' ? (
              <View style={styles.popup}>
                <Text message="📍 Il tuo locale" style={styles.popupName} />
              </View>
            ) : null}
            {chosen?.seenAt ? <DriverPopup driver={chosen} info={info[chosen.userId]} /> : null}
          </NativeMapView>
        </View>
      )}
      <ScrollView nestedScrollEnabled style={styles.list}>
        {loading ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
        {failure ? (
          <Text accessibilityRole="alert" message={locationError(failure)} style={styles.failure} />
        ) : null}
        {value && !loading && online.length === 0 ? (
          <Text message="Nessun driver online al momento" style={prose} />
        ) : null}
        <View style={styles.cells}>
          {online.map((driver) => (
            <OnlineDriver driver={driver} key={driver.userId} onPress={() => select(driver.userId)} />
          ))}
        </View>
      </ScrollView>
    </View>
  );
}

/**
 * Fixed to the shop's time zone, so that a phone set to another zone still tells the time on the
 * store's clock.
 */
const writtenTime = dateFormatter({
  timeZone: shopTimeZone,
  hour: '2-digit',
  minute: '2-digit',
  second: '2-digit',
});

/**
 * Rendered for a driver whose seenAt is set, which is what the cast to number below relies on;
 * another caller has to make the same check. The deliveries arrive as text, so the singular is
 * chosen by comparing with '1', not with a number. Without info the popup ends after the time.
 */
function DriverPopup({ driver, info }: { driver: DriverOnMap; info?: DriverMapInfo }) {
  const { name, vehicleType, seenAt } = driver;
  return (
    <View style={styles.popup}>
      <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.popupName}>
        {[vehicleGlyph(vehicleType), name].join(' ')}
      </Written>
      <Text style={styles.fact}>{`🕐 ${writtenTime(seenAt as number)}`}</Text>
      {info ? (
        <>
          <Text
            message={info.deliveries === '1' ? '📦 1 consegne oggi' : '📦 {count} consegne oggi'}
            style={styles.fact}
            values={{ count: info.deliveries }}
          />
          <Text message="🛣️ {km} km oggi" style={styles.fact} values={{ km: info.km }} />
          <Text style={styles.fact}>{`💶 ${info.rate}`}</Text>
        </>
      ) : null}
    </View>
  );
}

function OnlineDriver({ driver, onPress }: { driver: DriverOnMap; onPress(): void }) {
  const { name, vehicleType, position } = driver;
  // Undefined and zero mean different things here: no position reads 'N/D', 0 reads 'ora', and 7
  // reads '7 min fa'. The zero put in for undefined further down is never seen, since 'N/D' has no
  // place for a number.
  const minutes = position ? minutesOld(position.ageSeconds) : undefined;
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.cell}>
      <Text style={styles.glyph}>{vehicleGlyph(vehicleType)}</Text>
      <View style={styles.words}>
        <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.name}>
          {name ?? ''}
        </Written>
        <Text
          message={minutes === undefined ? 'N/D' : minutes === 0 ? 'ora' : '{minutes} min fa'}
          style={smallPrint}
          values={{ minutes: minutes ?? 0 }}
        />
      </View>
      <GreenDot />
    </Pressable>
  );
}

/**
 * The popup takes no touches, so the map under it can still be dragged. Cells start at 45% of the
 * width and grow: two fit in a row, a third would need 135% and wraps, and a single one left over
 * fills its row.
 */
const styles = StyleSheet.create({
  screen: { gap: space.m },
  online: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  map: { borderRadius: radius.medium, overflow: 'hidden' },
  popup: {
    backgroundColor: '#ffffff',
    borderRadius: radius.small,
    bottom: 24,
    gap: 2,
    left: space.s,
    maxWidth: 240,
    padding: space.m,
    pointerEvents: 'none',
    position: 'absolute',
  },
  popupName: { color: '#111827', fontSize: font.body, fontWeight: '800' },
  fact: { color: '#374151', fontSize: font.small },
  list: { maxHeight: 160 },
  failure: { color: colours.danger, fontSize: font.body, lineHeight: 21 },
  cells: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  cell: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.small,
    flexBasis: '45%',
    flexDirection: 'row',
    flexGrow: 1,
    gap: space.s,
    minHeight: 52,
    padding: space.s,
  },
  glyph: { fontSize: 20 },
  words: { flex: 1 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
