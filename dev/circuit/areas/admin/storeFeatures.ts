import { type PvFeatureStore, pvFeatureCatalog } from '#/admin/stores/pvFeatures';
import type { Circuit } from '../../machine/call';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { shopsOf } from '../shop/shops';
import { storiesSettings } from '../shop/storiesSettings';
import { adminArea } from './adminArea';
import { record } from './register';
import { storeOf } from './stores';

const known = pvFeatureCatalog.map(({ id }) => id);

type Fields = { enabledFeatures?: string[]; storiesEnabled?: boolean };

/** What the administrators let each store do. Only the stories' switch has an effect. */
export const storeFeatures = adminArea('admin-pv-features', 'FEATURES_FORBIDDEN', {
  list: ({ circuit }: Command) => ({
    stores: shopsOf(circuit).map(({ id, merchantId, name }): PvFeatureStore => {
      const storiesEnabled = storiesSettings(circuit).get(id);
      const features = featuresIn(circuit).get(id);
      return {
        merchantId,
        name,
        features: features ?? known,
        storiesEnabled: storiesEnabled ?? true,
        configured: storiesEnabled !== undefined || features !== undefined,
      };
    }),
  }),
  set: once(
    ({ person, body, circuit }: Command<{ requestKey: string; merchantId: string; fields: Fields }>) => {
      const { id, merchantId } = storeOf(body, circuit, 'FEATURES_NOT_FOUND');
      const { enabledFeatures = [], storiesEnabled } = body.fields;
      if (storiesEnabled !== undefined) {
        need(typeof storiesEnabled === 'boolean', 'INVALID_FEATURES');
        storiesSettings(circuit).set(id, storiesEnabled);
      } else {
        need(
          enabledFeatures.every((feature) => known.includes(feature)),
          'INVALID_FEATURES',
        );
        featuresIn(circuit).set(id, enabledFeatures);
      }
      const done = { category: 'point_of_sale', entityType: 'merchant', entityId: merchantId } as const;
      record(person, { action: 'pv_features_changed', ...done }, circuit);
      return {};
    },
  ),
});

function featuresIn(circuit: Circuit): Map<string, string[]> {
  return circuit.state('store features', () => new Map());
}
