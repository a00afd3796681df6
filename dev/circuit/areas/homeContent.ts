import { viewArea } from '../machine/viewArea';
import { coverOf, shopsOf } from './shop/shops';

/** What the home feed is made of. So far it knows where the stores are. */
export const homeContent = viewArea('me', {
  content: ({ circuit }) => {
    const stores = shopsOf(circuit).map((shop) => ({
      id: shop.id,
      name: shop.name,
      latitude: shop.latitude,
      longitude: shop.longitude,
      imageUrl: coverOf(shop),
    }));
    return {
      snapshotAt: new Date(circuit.now()).toISOString(),
      adsServing: false,
      expiring: null,
      unavailable: ['settings', 'community', 'promos', 'stories'],
      settings: null,
      stores,
      community: null,
      promos: null,
      stories: null,
    };
  },
});
