import type { Circuit } from '../../machine/call';
import { need } from '../../machine/refusal';

/** Which stores may tell stories, by the shop's id, where an administrator has said so. */
export function storiesSettings(circuit: Circuit): Map<string, boolean> {
  return circuit.state('stories settings', () => new Map());
}

export function needStories(storeId: string, circuit: Circuit): void {
  need(storiesSettings(circuit).get(storeId) !== false, 'STORIES_DISABLED');
}
