import type { Call, Circuit, Resource } from '../machine/call';
import { coverOf, shopsOf } from './shop/shops';

/** What the home feed is made of. So far it knows where the stores are. */
export const homeContent: Resource = {
  paths: ['/api/mobile/v1/me'],
  answer({ query, person }: Call, circuit: Circuit) {
    if (!person || query.get('view') !== 'content') return null;
    const stores = shopsOf(circuit).map((shop) => ({
      id: shop.id,
      name: shop.name,
      latitude: shop.latitude,
      longitude: shop.longitude,
      imageUrl: coverOf(shop),
    }));
    return {
      body: {
        snapshotAt: new Date(circuit.now()).toISOString(),
        adsServing: false,
        expiring: null,
        unavailable: ['settings', 'community', 'promos', 'stories'],
        settings: null,
        stores,
        community: null,
        promos: null,
        stories: null,
      },
    };
  },
};
