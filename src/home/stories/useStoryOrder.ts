import { useState } from 'react';
import type { Place } from '#/ui/maps/projection';
import { type HomeStoryGroup, storyOrder } from '../homeContent';

/**
 * The stores with stories, in their order. A story that was seen meanwhile changes no places: they stay under the
 * finger until another store comes, or the member's position.
 */
export function useStoryOrder(groups: HomeStoryGroup[], location?: Place): HomeStoryGroup[] {
  const [order, setOrder] = useState<{ stores: string[]; location?: Place }>({ stores: [] });
  const known = new Map(groups.map((group) => [group.storeId, group]));
  const isKept =
    order.location === location &&
    order.stores.length === groups.length &&
    order.stores.every((store) => known.has(store));
  if (isKept) return order.stores.map((store) => known.get(store) as HomeStoryGroup);
  const ordered = storyOrder(groups, location);
  setOrder({ stores: ordered.map(({ storeId }) => storeId), location });
  return ordered;
}
