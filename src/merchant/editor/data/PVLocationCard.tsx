/*
 * Sets the position of the store from four sources: dragging the map, typed coordinates, a found
 * address or the position of the device. They all feed the state of `useStorePosition`, and one
 * button saves the result. The outer component keys the inner one by the stored coordinates, so a
 * new stored position drops whatever was being entered. The outcome of a save would be lost with
 * it, so the outer component keeps that and hands it to the new inner one.
 */
import { useState } from 'react';
import type { RunAction } from '#/core/screen/useOneAction';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { IconHeading } from '#/ui/IconHeading';
import { ActivityIndicator, Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { NativeMapView } from '#/ui/maps/NativeMapView';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { useToldInSight } from '#/ui/useToldInSight';
import { LabelledField } from '../../LabelledField';
import type { StoreAccess } from '../../storeRequest';
import { type AddressSuggestion, coordinate, defaultCentre } from './storePosition';
import type { StoreProfile } from './storeProfile';
import { type Outcome, type SavedPosition, useStorePosition } from './useStorePosition';

type Props = StoreAccess & {
  latitude: number | null;
  longitude: number | null;
  /**
   * Goes to `useStorePosition` beside the coordinates and is no part of the key: a new revision
   * with the same position leaves the typed text alone.
   */
  revision: StoreProfile['revision'];
  canEdit: boolean;
  /** Something about the store is being saved: nothing can be pressed meanwhile. */
  busy: boolean;
  run: RunAction;
  onSaved(saved: SavedPosition): void;
};

/** Where the store stands on the map of stores. It begins anew when the store has another position. */
export function PVLocationCard({ onSaved, ...props }: Props) {
  // Kept together with the place it belongs to. If the store is later moved to other coordinates,
  // the places differ and the old outcome is no longer passed down.
  const [last, setLast] = useState<{ place: string; outcome: Outcome }>();
  const shown = placeOf(props);
  return (
    <Position
      {...props}
      key={shown}
      last={last?.place === shown ? last.outcome : undefined}
      onRead={(now, outcome) => {
        // Noted before the parent hears of the position, so the render that brings the new
        // coordinates finds the matching outcome here and starts the new `Position` with it.
        setLast({ place: placeOf(now), outcome });
        onSaved(now);
      }}
    />
  );
}

/**
 * A store without a position gives "[null,null]", and one at zero gives "[0,0]", so the two don't
 * share a key.
 */
const placeOf = ({ latitude, longitude }: SavedPosition) => JSON.stringify([latitude, longitude]);

type PositionProps = Omit<Props, 'onSaved'> & {
  last?: Outcome;
  /**
   * The position comes along because the outer component files the outcome under it.
   */
  onRead(now: SavedPosition, outcome: Outcome): void;
};

/**
 * What is not named here gathers in `store` and goes to the hook as the access data. A new prop
 * has to be named in this list, or it ends up in there too.
 */
function Position({
  latitude,
  longitude,
  revision,
  canEdit,
  busy,
  run,
  last,
  onRead,
  ...store
}: PositionProps) {
  const position = useStorePosition({ store, latitude, longitude, revision, canEdit, run, last, onRead });
  const { entered, saving, message } = position;
  // The ref sits on the box around the message, which is there just while a message exists.
  const told = useToldInSight(message);
  // `entered` steers the map and the button. With a position the map centres on it at zoom 15;
  // without one it shows `defaultCentre` at zoom 12, and saving is locked, so the default centre
  // is not taken for a choice. The warning looks at the stored coordinates instead and stays until
  // a position has been saved. It compares with null because 0 is a valid coordinate.
  return (
    <Card>
      <IconHeading icon="MapPin" message="Posizione sulla Mappa" />
      {latitude === null || longitude === null ? <Missing /> : null}
      <View style={styles.map}>
        <NativeMapView
          center={entered ?? defaultCentre}
          crosshair
          focusKey={position.focus}
          height={240}
          onMoveEnd={position.drag}
          zoom={entered ? 15 : 12}
        />
      </View>
      <Text
        message="Trascina la mappa: il segnaposto al centro è la posizione del tuo locale."
        style={smallPrint}
      />
      <View style={styles.row}>
        <CoordinateField field="latitude" label="Latitudine" locked={busy || !canEdit} position={position} />
        <CoordinateField
          field="longitude"
          label="Longitudine"
          locked={busy || !canEdit}
          position={position}
        />
      </View>
      {canEdit ? <AddressSearch locked={busy} position={position} /> : null}
      {entered ? (
        <Text
          message="✓ Posizione: {latitude}, {longitude}"
          style={styles.entered}
          values={{ latitude: coordinate(entered.latitude), longitude: coordinate(entered.longitude) }}
        />
      ) : null}
      {message ? (
        <View ref={told}>
          <Text accessibilityRole="alert" message={message} style={styles.message} />
        </View>
      ) : null}
      {canEdit ? (
        <Button busy={saving} disabled={!entered || busy} message="Salva posizione" onPress={position.save} />
      ) : (
        <Text message="Solo il titolare può cambiare la posizione." style={smallPrint} />
      )}
    </Card>
  );
}

/**
 * Tells the steps in the order they are needed: picking an address fills in a position, but the
 * store is changed by the save button.
 */
function Missing() {
  return (
    <View style={styles.missing}>
      <ShellIcon color={colours.warning} name="MapPin" size={20} />
      <Text
        accessibilityRole="alert"
        message="Questo locale non compare sulla mappa dei negozi: manca la posizione. Scrivi via e civico, scegli l'indirizzo giusto e poi tocca «Salva posizione»."
        style={styles.words}
      />
    </View>
  );
}

/**
 * Taken from the hook itself, so a change in what it returns shows up here as a type error.
 */
type PartProps = { position: ReturnType<typeof useStorePosition>; locked: boolean };
type FieldProps = PartProps & { field: 'latitude' | 'longitude'; label: string };

/**
 * Shows the raw text from `typed`, not the number in `entered`, so a half-written value can stand
 * in the field. The default centre is a placeholder and doesn't count as input. `field` serves as
 * the key in both `typed` and `defaultCentre`.
 */
function CoordinateField({ field, label, locked, position }: FieldProps) {
  return (
    <LabelledField
      beside
      editable={!locked}
      keyboardType="decimal-pad"
      label={label}
      maxFontSizeMultiplier={1}
      onChangeText={(text) => position.type(field, text)}
      placeholder={String(defaultCentre[field])}
      value={position.typed[field]}
    />
  );
}

/**
 * Shown to those who may edit. Typing calls `search` with each change, and the search key on the
 * keyboard calls `searchAgain`. The result of a pick goes to `position`, as does that of the GPS
 * button, so both meet the same save button as the typed fields.
 */
function AddressSearch({ locked, position }: PartProps) {
  const { address, locating } = position;
  // The whole suggestion serves as the key: two with the same label stay apart as long as
  // something else in them differs.
  return (
    <>
      <LabelledField
        autoCapitalize="words"
        autoCorrect={false}
        editable={!locked}
        label="Via e civico"
        maxFontSizeMultiplier={1}
        onChangeText={address.search}
        onSubmitEditing={address.searchAgain}
        placeholder="Rue Saint-Gilles 112, Liège"
        returnKeyType="search"
        value={address.text}
      />
      {address.searching ? <ActivityIndicator accessibilityMessage="Ricerca in corso" /> : null}
      {address.suggestions.map((suggestion) => (
        <Suggestion
          key={JSON.stringify(suggestion)}
          locked={locked}
          onPick={() => position.pick(suggestion)}
          suggestion={suggestion}
        />
      ))}
      {address.isUnknown ? (
        <Text
          message="Nessun indirizzo trovato: aggiungi il civico e la città, oppure trascina la mappa."
          style={smallPrint}
        />
      ) : null}
      <Button
        busy={locating}
        disabled={locked}
        icon="Navigation"
        kind="quiet"
        message="Usa la mia posizione GPS"
        onPress={position.locate}
      />
    </>
  );
}

type SuggestionProps = { suggestion: AddressSuggestion; locked: boolean; onPick(): void };

/**
 * The visible text is cut after two lines, while a screen reader gets the full label.
 */
function Suggestion({ suggestion: { label }, locked, onPick }: SuggestionProps) {
  return (
    <Pressable
      accessibilityLabel={label}
      accessibilityRole="button"
      disabled={locked}
      onPress={onPick}
      style={styles.suggestion}
    >
      <ShellIcon color={colours.accentText} name="MapPin" size={18} />
      <Text numberOfLines={2} style={styles.words}>
        {/* biome-ignore lint/complexity/noUselessFragments: an address is not translated */}
        <>{label}</>
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  map: { borderRadius: radius.medium, overflow: 'hidden' },
  row: { flexDirection: 'row', gap: space.m },
  missing: {
    alignItems: 'flex-start',
    borderColor: colours.warning,
    borderRadius: radius.medium,
    borderWidth: 1,
    flexDirection: 'row',
    gap: space.s,
    padding: space.m,
  },
  words: { color: colours.text, flex: 1, fontSize: font.body, lineHeight: 21 },
  suggestion: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.small,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 48,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  entered: { color: colours.good, fontSize: font.small, fontWeight: '700' },
  message: { color: colours.text, fontSize: font.body, lineHeight: 21 },
});
