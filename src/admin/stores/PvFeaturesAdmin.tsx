/*
 * Lets an administrator choose a store and switch its functions on or off, then save them as one
 * list. The stores, the saving and the notice come from one shared state, while the switches work
 * on a draft that belongs to the chosen store. Pressing a switch changes the draft alone; the save
 * button sends the whole draft. Until then the draft is reported as unsaved, and changing store
 * goes through the leaving guard.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useDraftOf } from '#/core/screen/useDraftOf';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useLeaving } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { SwitchRow } from '#/ui/SwitchRow';
import { prose, smallPrint, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { Written } from '#/ui/Written';
import { Badge } from '../Badge';
import { FeatureStoresHead, StoreNotice } from './FeatureStoresHead';
import { type PvFeatureStore, pvFeatureCatalog, sameFeatures, toggleFeature } from './pvFeatures';
import { type FeatureStores, useFeatureStores } from './useFeatureStores';

type Props = { origin: string; getToken: GetToken };

/** The functions of one store at a time. */
export function PvFeaturesAdmin({ origin, getToken }: Props) {
  const state = useFeatureStores(origin, getToken);
  // Holds the id and not the store, so the store drawn is looked up in the latest list. While the
  // id is empty or no longer listed, the hint to select a store shows instead.
  const [chosen, setChosen] = useState('');
  const { stores, saving, startAnew } = state;
  // Its functions stand below all the names.
  const top = usePageTop(chosen);
  const store = stores?.find(({ merchantId }) => merchantId === chosen);
  // A press on another store hands choose to this function instead of calling it directly, because
  // Features may hold a draft that isn't saved. Pressing the store already chosen does nothing, so
  // its draft stays.
  const leaving = useLeaving();

  // The id is also the key of Features, so a new choice mounts it afresh and one store's draft
  // can't end up on another.
  function choose(merchantId: string) {
    startAnew();
    setChosen(merchantId);
  }

  return (
    <>
      <FeatureStoresHead
        about="Abilita o disabilita le funzioni per ogni punto vendita."
        state={state}
        title="Funzioni PV"
      />
      <Notice kind="hint" message={hint} />
      {stores ? (
        <Card title="1. Seleziona punto vendita">
          <View style={styles.chips}>
            {stores.map(({ merchantId, name }) => (
              <Chip
                disabled={saving}
                key={merchantId}
                name={name}
                onPress={() => merchantId !== chosen && leaving(() => choose(merchantId))}
                selected={merchantId === chosen}
              />
            ))}
          </View>
        </Card>
      ) : null}
      <View ref={top}>{store ? <Features key={chosen} state={state} store={store} /> : null}</View>
      {stores && !store ? (
        <Card>
          <Text message="Seleziona un PV per configurare le funzioni." style={prose} />
        </Card>
      ) : null}
    </>
  );
}

function Features({ state, store }: { state: FeatureStores; store: PvFeatureStore }) {
  const { t } = useAppPreferences();
  const { saving, set, changed } = state;
  // The draft starts from the stored functions as they are, hence the mapping that returns its
  // argument.
  const { draft: enabled, change } = useDraftOf(store.features, (features) => features);
  // Compared by content, so switching a function on and off again counts as saved and disables the
  // button.
  const isSaved = sameFeatures(enabled, store.features);
  // A draft on its way to the server isn't reported as unsaved; if saving fails, it still differs
  // from the store and is reported again.
  useUnsaved(enabled, backLevel.page, !isSaved && !saving, true);

  // Works from the list that change passes in and not from this render's enabled, so a toggle
  // builds on the draft as it stands.
  function toggle(id: string) {
    changed();
    change((now) => toggleFeature(now, id));
  }

  // Sends the full list and not the differences. The last argument holds what the store is to look
  // like after a success, including configured, and the text to show then.
  const save = () =>
    set(
      store,
      { enabledFeatures: enabled },
      { now: { features: enabled, configured: true }, text: 'Funzioni PV aggiornate.' },
    );

  return (
    <Card title="2. Gestisci funzioni">
      <Written style={prose}>{store.name}</Written>
      <View style={styles.badge}>
        <Badge
          message="{count}/{total} attive"
          values={{ count: enabled.length, total: pvFeatureCatalog.length }}
        />
      </View>
      {pvFeatureCatalog.map(({ id, label, detail }) => (
        <SwitchRow
          disabled={saving}
          hint={detail}
          key={id}
          label={label}
          on={enabled.includes(id)}
          onPress={() => toggle(id)}
          spoken={t(label)}
        />
      ))}
      <Text message={isSaved ? 'Nessuna modifica' : 'Modifiche non salvate'} style={smallPrint} />
      <StoreNotice merchantId={store.merchantId} state={state} />
      <Button busy={saving} disabled={isSaved} message="Salva configurazione" onPress={save} />
    </Card>
  );
}

const hint =
  'Nota: in Nubix questo elenco veniva salvato ma nessuna schermata lo leggeva, quindi le funzioni disattivate non sparivano dal pannello PV. Qui viene salvato allo stesso modo e registrato nel Registro azioni; l’unico effetto reale è quello delle Storie, che si gestisce da Stories.';

const styles = StyleSheet.create({
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  badge: { alignSelf: 'flex-start' },
});
