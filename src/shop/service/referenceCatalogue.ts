import type { CatalogItem } from './pricing';
import { cattedraleMenu } from './reference/cattedrale';
import { menu } from './reference/dishes';
import { type CatalogStore, referenceStores } from './reference/stores';
import { sullaMosaMenu } from './reference/sullaMosa';
import { vesuvioMenu } from './reference/vesuvio';

export type CatalogSnapshot = {
  version: string;
  stores: readonly CatalogStore[];
  items: readonly CatalogItem[];
};

const menus = [vesuvioMenu, sullaMosaMenu, cattedraleMenu];

/** The catalogue that this build was made with. What can be ordered is on the stores' live menus. */
export const catalogSnapshot: CatalogSnapshot = {
  version: 'nubo-2026-10-01',
  stores: referenceStores,
  items: referenceStores.flatMap(({ id }, i) => menu(id, menus[i] ?? [])),
};
