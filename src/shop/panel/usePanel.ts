import { useSyncExternalStore } from 'react';
import type { Panel, PanelState } from './panel';

/** One part of the panel's state; the component draws again only when that part changes. */
export function usePanel<T>(panel: Panel, part: (now: PanelState) => T): T {
  return useSyncExternalStore(panel.subscribe, () => part(panel.now));
}
