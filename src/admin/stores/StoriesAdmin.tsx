/*
 * Lists the stores with a switch each for their stories. useFeatureStores reads the stores and
 * saves changes; this screen adds which row was pressed and the sentence that reports the result.
 * A press runs `turn`, which passes `set` the store, the change and what should hold afterwards.
 * While that is being saved the switches are all disabled, and the notice for a store appears in
 * its own card.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { SwitchRow } from '#/ui/SwitchRow';
import { prose, smallPrint, space } from '#/ui/theme';
import { Badge } from '../Badge';
import { FeatureStoresHead, StoreNotice } from './FeatureStoresHead';
import type { PvFeatureStore } from './pvFeatures';
import { useFeatureStores } from './useFeatureStores';

type Props = { origin: string; getToken: GetToken };

/** Which stores may tell their customers stories. */
export function StoriesAdmin({ origin, getToken }: Props) {
  const { t } = useAppPreferences();
  const state = useFeatureStores(origin, getToken);
  // The id of the store switched last. It isn't cleared after saving, so it means something only
  // together with `saving`.
  const [changing, setChanging] = useState('');
  const { stores, saving, set } = state;

  // Works from the state before the press: a store that is on gets `storiesEnabled: false` and the
  // sentence for switching off. The expected result also says `configured: true`, because a saved
  // store has settings of its own. The sentence is translated with its placeholder still in it and
  // the name is filled in afterwards; the other way round, the translation would be looked up with
  // the name inside.
  function turn(store: PvFeatureStore) {
    const { name, storiesEnabled: isOn } = store;
    const text = isOn ? 'Storie disattivate per {name}.' : 'Storie attivate per {name}.';
    setChanging(store.merchantId);
    void set(
      store,
      { storiesEnabled: !isOn },
      { now: { storiesEnabled: !isOn, configured: true }, text: filled(t(text), { name }) },
    );
  }

  // Before the first reading `stores` is undefined, so neither the count nor the sentence about an
  // empty list shows. The rows get their merchantId as `id`, which serves as key and is compared
  // with `changing`. The closing remark needs `configured` to be exactly false: a store that
  // leaves it out doesn't bring it up.
  return (
    <>
      <FeatureStoresHead
        about="Attiva o disattiva le Storie per ogni punto vendita. Quando sono attive, il PV le trova nella sua dashboard."
        state={state}
        title="Gestione Storie PV"
      />
      {stores ? <Count stores={stores} /> : null}
      {stores?.length === 0 ? (
        <Card>
          <Text message="Nessun punto vendita trovato" style={prose} />
        </Card>
      ) : null}
      <LongList items={(stores ?? []).map((store) => ({ ...store, id: store.merchantId }))} rowHeight={92}>
        {(store) => (
          <View key={store.id} style={styles.entry}>
            <Card>
              <StoreSwitch
                disabled={saving}
                isChanging={saving && changing === store.id}
                onTurn={() => turn(store)}
                store={store}
              />
              <StoreNotice merchantId={store.id} state={state} />
            </Card>
          </View>
        )}
      </LongList>
      {stores?.some(({ configured }) => configured === false) ? (
        <Text
          message="I punti vendita senza impostazioni salvate hanno le Storie attive, come in Nubix."
          style={smallPrint}
        />
      ) : null}
    </>
  );
}

/**
 * Counts the stores with stories on: two out of three give 2/3.
 */
function Count({ stores }: { stores: PvFeatureStore[] }) {
  const count = stores.filter(({ storiesEnabled }) => storiesEnabled).length;
  return (
    <View style={styles.badge}>
      <Badge message="{count}/{total} attivi" values={{ count, total: stores.length }} />
    </View>
  );
}

/**
 * `disabled` holds for the whole list during a save, `isChanging` for the row being saved, which
 * alone gets the spinner.
 */
type SwitchProps = { store: PvFeatureStore; disabled: boolean; isChanging: boolean; onTurn(): void };

/**
 * The visible label is the bare name, so the spoken one adds what the switch is for.
 */
function StoreSwitch({ store: { name, storiesEnabled: isOn }, disabled, isChanging, onTurn }: SwitchProps) {
  const { t } = useAppPreferences();
  return (
    <SwitchRow
      disabled={disabled}
      hint={isOn ? 'Attive' : 'Disattive'}
      label={name}
      on={isOn}
      onPress={onTurn}
      spoken={filled(t('Storie {name}'), { name })}
    >
      {isChanging ? <ActivityIndicator /> : null}
    </SwitchRow>
  );
}

const styles = StyleSheet.create({
  badge: { alignSelf: 'flex-start' },
  entry: { paddingBottom: space.s },
});
