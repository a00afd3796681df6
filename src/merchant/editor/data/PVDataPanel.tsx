/*
 * Builds the settings page of one store around a single state object from `useStoreProfile`. The
 * form parts get that whole object: text fields go through `type`, switches through `turn`, and
 * the button at the foot calls `save`. The pause and position cards get plain values instead, send
 * through the shared `run` and hand what comes back to `fold`, so the next render shows it. While
 * no profile is there, the contact, delivery and slot fields stand locked, and the pause, position
 * and hours cards are left out.
 */
import { type ComponentRef, useEffect, useRef } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { filled, type Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { PageContent } from '#/ui/pageTop';
import { SwitchRow } from '#/ui/SwitchRow';
import { prose, space } from '#/ui/theme';
import { LabelledField } from '../../LabelledField';
import { ToolHead } from '../../ToolHead';
import { toolPage } from '../../toolPage';
import { PVHoursEditor } from './PVHoursEditor';
import { PVLocationCard } from './PVLocationCard';
import { PVPauseCard } from './PVPauseCard';
import { PVPointsSettings } from './PVPointsSettings';
import { fieldText, type ProfileField, type StoreProfile, type SwitchPatch } from './storeProfile';
import { type MessagePlace, type StoreProfileState, useStoreProfile } from './useStoreProfile';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  storeId: string;
  /** The place that shows the panel has the way back. */
  onClose?(): void;
};

/** All that a store tells about itself: contacts, terms, hours, position, pauses and its points. */
export function PVDataPanel({ origin, getToken, actorId, storeId }: Props) {
  // Another store begins anew: nothing that was typed, read or sent for this one may reach it.
  const store = { origin, getToken, actorId, storeId };
  // The key is built from the three plain values. `getToken` is a function and has no JSON form,
  // so a new function alone does not throw away what is being typed. JSON also keeps the borders
  // between the parts: ["a","bc"] and ["ab","c"] give different keys, where simple joining would
  // give the same one.
  return <StoreData key={JSON.stringify([origin, actorId, storeId])} store={store} />;
}

function StoreData({ store }: { store: Omit<Props, 'onClose'> }) {
  // The one call of the hook for the whole page. Calling it again in a part would give that part
  // its own typed text and its own `busy`, apart from what `save` here works with.
  const state = useStoreProfile(store);
  const { profile, hours, busy, message, save, fold, run } = state;
  const { t } = useAppPreferences();
  const page = useRef<ComponentRef<typeof ScrollView>>(null);
  // A profile that is not there yet counts as not native, so editing opens after a profile has
  // arrived that says `native: true`.
  const isNative = profile?.native === true;
  // The state holds one message at a time, together with its place. Those for 'delivery' and
  // 'slots' are shown by `MessageAt` inside their own cards, so the page doesn't scroll away from
  // them.
  const onTop = message?.place === 'top' ? message : undefined;

  // The buttons stand a long way below.
  useEffect(() => {
    // Runs when the text changes, so the same text set twice in a row scrolls once. An empty text
    // leaves the page where it is.
    if (onTop?.text) page.current?.scrollTo({ y: 0 });
  }, [onTop?.text]);

  // `keyboardShouldPersistTaps` lets a tap reach a button while the keyboard is open; without it
  // the first tap would just close the keyboard. `PVPointsSettings` gets the store alone, so
  // neither `busy` nor `run` of this page reaches it.
  return (
    <ScrollView contentContainerStyle={toolPage} keyboardShouldPersistTaps="handled" ref={page}>
      <PageContent page={page}>
        <ToolHead
          area="GESTIONE"
          busy={busy}
          note={profile && header(profile, t)}
          onRefresh={state.readAgain}
          title="Dati PV"
        />
        <Notice message={onTop?.text ?? ''} />
        {profile ? (
          <PVPauseCard
            {...store}
            busy={busy}
            canEdit={isNative}
            deliveryPausedUntil={profile.delivery_paused_until ?? null}
            onChanged={fold}
            ordersPausedUntil={profile.orders_paused_until ?? null}
            revision={profile.revision}
            run={run}
          />
        ) : null}
        <PVPointsSettings {...store} />
        <Contacts state={state} />
        <Delivery state={state} />
        <Slots state={state} />
        {profile && hours ? (
          <>
            <PVLocationCard
              {...store}
              busy={busy}
              canEdit={isNative}
              latitude={profile.latitude ?? null}
              longitude={profile.longitude ?? null}
              onSaved={fold}
              revision={profile.revision}
              run={run}
            />
            <PVHoursEditor
              disabled={!isNative || busy}
              hours={hours}
              onChange={state.changeHours}
              onSave={(openingHours, specialHours) => state.saveHours({ openingHours, specialHours })}
            />
          </>
        ) : null}
        {isNative ? <Button disabled={busy} message="Salva configurazione" onPress={save} /> : null}
        {profile && !isNative && !busy ? (
          <Card title="Profilo sorgente verificato">
            <Text
              message="I dati sono leggibili ma restano bloccati finché l’import PV nativo non viene applicato. Nessuna configurazione Nubix viene sovrascritta."
              style={prose}
            />
          </Card>
        ) : null}
      </PageContent>
    </ScrollView>
  );
}

/**
 * The sentence is translated with its placeholders still in it and filled afterwards, so the
 * lookup key stays the same for every store. A missing revision shows as a dash, while 0 would
 * show as 0, because `??` replaces just null and undefined.
 */
function header({ business_name: name, revision }: StoreProfile, t: Translate): string {
  return filled(t('{name} · revisione {revision}'), { name, revision: revision ?? '—' });
}

type PartProps = { state: StoreProfileState };

/**
 * These lines have no button of their own: typing changes the shared state, and sending is left to
 * the button at the foot of the page.
 */
function Contacts({ state }: PartProps) {
  return (
    <Card title="Contatti">
      <ProfileLine field="address" label="Indirizzo" state={state} />
      <View style={styles.row}>
        <ProfileLine beside field="postalCode" label="CAP" state={state} />
        <ProfileLine beside field="city" label="Città" state={state} />
      </View>
      <ProfileLine field="phone" keyboardType="phone-pad" label="Telefono" state={state} />
      <ProfileLine field="email" keyboardType="email-address" label="Email" state={state} />
    </Card>
  );
}

function Delivery({ state }: PartProps) {
  // Anything but a plain `true` shows as off, also while no profile has been read. The patch names
  // the wanted value rather than asking for a flip: with `on` false it is `{ acceptsDelivery: true
  // }`.
  const on = state.profile?.accepts_delivery === true;
  return (
    <Card>
      <ProfileSwitch
        label="Consegna"
        on={on}
        patch={{ acceptsDelivery: !on }}
        place="delivery"
        state={state}
      />
      <NumberLine field="deliveryRadiusKm" label="Raggio consegna km" state={state} />
      <NumberLine field="minOrderMinor" label="Ordine minimo €" state={state} />
      <NumberLine field="deliveryFeeMinor" label="Costo base consegna €" state={state} />
      <MessageAt place="delivery" state={state} />
    </Card>
  );
}

function Slots({ state }: PartProps) {
  // Without a schedule, slots show as off and preorders as on. Each default also fills a single
  // gap: `{ slot_enabled: true }` gives slots on and preorders still on. The defaults stand in for
  // undefined, not for null.
  const { slot_enabled: inSlots = false, accepts_preorders: ahead = true } = state.profile?.schedule ?? {};
  // Both switches name the same place, so the answer to either one appears in the notice at the
  // foot of this card.
  return (
    <Card>
      <ProfileSwitch
        label="Fasce orarie"
        on={inSlots}
        patch={{ slotEnabled: !inSlots }}
        place="slots"
        state={state}
      />
      <ProfileSwitch
        label="Preordini"
        on={ahead}
        patch={{ acceptsPreorders: !ahead }}
        place="slots"
        state={state}
      />
      <NumberLine field="slotDurationMinutes" label="Durata fascia minuti" state={state} />
      <NumberLine field="slotCapacity" label="Ordini per fascia" state={state} />
      <MessageAt place="slots" state={state} />
    </Card>
  );
}

/**
 * Gives the notice an empty text when the current message belongs elsewhere. A place used in
 * `turn` needs a matching `MessageAt`, or its message is not seen.
 */
function MessageAt({ place, state: { message } }: PartProps & { place: MessagePlace }) {
  return <Notice message={message?.place === place ? message.text : ''} />;
}

type LineProps = PartProps & {
  field: ProfileField;
  label: string;
  beside?: boolean;
  keyboardType?: 'phone-pad' | 'email-address' | 'decimal-pad';
};

/**
 * Keeps no text of its own: `fieldText` works out the value from what was typed and what was read,
 * and each keystroke goes back through `type`. The field is locked without a native profile and
 * during a save, so the text can't change by hand under a request.
 */
function ProfileLine({ field, label, beside, keyboardType, state }: LineProps) {
  const { profile, typed, busy, type } = state;
  return (
    <LabelledField
      autoCapitalize={keyboardType === 'email-address' ? 'none' : undefined}
      beside={beside}
      editable={profile?.native === true && !busy}
      keyboardType={keyboardType}
      label={label}
      onChangeText={(text) => type(field, text)}
      value={fieldText(field, typed, profile)}
    />
  );
}

/**
 * The caller can't choose the keyboard here. It is just a keyboard: the value stays text, and
 * pasted letters still arrive in `type`.
 */
function NumberLine(props: Omit<LineProps, 'keyboardType'>) {
  return <ProfileLine {...props} keyboardType="decimal-pad" />;
}

/**
 * `patch` is what a press sends, and `place` decides which card shows the answer.
 */
type SwitchProps = PartProps & { label: string; on: boolean; patch: SwitchPatch; place: MessagePlace };

/** Stands as the store has it: it moves once the service has said so. */
function ProfileSwitch({ label, on, patch, place, state }: SwitchProps) {
  const { t } = useAppPreferences();
  const { profile, busy, turn } = state;
  // Without a profile `on` is merely a default, so the switch is locked then: a press would send
  // the opposite of a value nobody has read.
  return (
    <SwitchRow
      disabled={!profile?.native || busy}
      label={label}
      on={on}
      onPress={() => turn(patch, place)}
      spoken={t(label)}
    />
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
});
