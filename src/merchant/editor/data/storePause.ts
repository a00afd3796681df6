/*
 * Sends a pause request for a store and words its failure. The revision goes along with scope and
 * duration, and the profile fields found in the reply come back as a partial profile. An error
 * from the request reaches the caller, who can pass it to pauseFailure.
 */
import { changeFailure, type StoreAccess, storeRequest } from '../../storeRequest';
import { receivedFields, type StoreProfile } from './storeProfile';

export type PauseScope = 'delivery' | 'orders';

/** Pauses a store, or with "resume" ends its pause; the service works out until when. */
export async function setPause(
  store: StoreAccess,
  expectedRevision: StoreProfile['revision'],
  scope: PauseScope,
  duration: string,
): Promise<Partial<StoreProfile>> {
  return receivedFields(await storeRequest(store, 'setPause', { expectedRevision, scope, duration }));
}

const texts: Record<string, string> = {
  SHOP_FORBIDDEN: 'Solo il titolare può mettere in pausa il punto vendita.',
  PROFILE_CHANGED: 'Il profilo è cambiato. Ricarica e riprova.',
  PROFILE_NOT_MIGRATED: 'Profilo non ancora disponibile.',
};

export function pauseFailure(failure: unknown, wasLookedUp: boolean): string {
  return changeFailure(failure, texts, { wasLookedUp, otherwise: 'Non riuscito. Riprova.' });
}
