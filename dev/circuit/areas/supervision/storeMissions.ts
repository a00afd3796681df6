import type { Circuit } from '../../machine/call';
import type { Profile, Session } from '../../town/staff';
import { firstDeclaration, firstGuide, firstItems } from './checklist';
import type { StoreMissions } from './missions';
import { addPast } from './pastMissions';

export function missionsOf(merchantId: string, circuit: Circuit): StoreMissions {
  return circuit.state(`missions ${merchantId}`, () => {
    const store: StoreMissions = {
      merchantId,
      checklist: {
        version: 1,
        revision: 1,
        items: firstItems,
        guide: firstGuide,
        declaration: firstDeclaration,
      },
      supervisors: new Map(),
      missions: [],
      issues: [],
      events: [],
    };
    addPast(store, circuit);
    return store;
  });
}

/** The mission of a session, if it has one: the clock lets nobody go before it is handed in. */
export function missionOfSession({ merchantId }: Profile, session: Session | null, circuit: Circuit) {
  return missionsOf(merchantId, circuit).missions.find(
    ({ sessionId, status }) => sessionId === session?.sessionId && status !== 'cancelled',
  );
}
