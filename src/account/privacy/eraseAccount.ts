import { anything, object, oneOf } from '#/core/checks/check';
import { CommandFailure, ownCommand } from '#/core/requests/confirmedCommand';
import { errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';

/** What the member types to confirm; it is the same in every language. */
export const ERASURE_WORD = 'ELIMINA';

/** Why an account was not erased, as far as that is known; its message is the code. */
export class ErasureError extends CommandFailure {
  override name = 'ErasureError';
}

const erased = object({ erased: oneOf(true), alreadyErased: anything });

/** Erases the signed-in member's account. It may be sent again: an account is erased only once. */
export async function eraseAccount(
  origin: string,
  getToken: GetToken,
  confirmWord: string,
): Promise<{ alreadyErased: boolean }> {
  if (confirmWord !== ERASURE_WORD) throw new ErasureError('CONFIRM_REQUIRED');
  const answer = await ownCommand({
    origin,
    path: '/api/mobile/v1/personal-erasure',
    body: { requestKey: newChatKey(), confirm: ERASURE_WORD },
    getToken,
    ms: 20_000,
    confirmation: erased,
    unavailable: 'PERSONAL_ERASURE_UNAVAILABLE',
    Failure: ErasureError,
  });
  return { alreadyErased: answer.alreadyErased === true };
}

const texts: Record<string, string> = {
  ERASURE_BALANCE: 'Hai ancora Nubix sul wallet. Usali o trasferiscili prima di eliminare l’account.',
  ERASURE_OPEN_ORDERS: 'Hai ordini ancora aperti. Attendi che siano conclusi o annullali.',
  ERASURE_MEETUP: 'Hai un incontro in corso. Concludilo o annullalo prima.',
  ERASURE_ROLE:
    'Questo account ha un ruolo operativo (punto vendita, dipendente, driver o amministratore): va prima disattivato dal responsabile.',
  CONFIRM_REQUIRED: 'Scrivi ELIMINA per confermare.',
  NETWORK_PROFILE_REQUIRED: 'Il profilo non è ancora collegato a questo account.',
  RESULT_UNKNOWN: 'Nessuna risposta dal servizio. Puoi riprovare: l’operazione è sicura da ripetere.',
  PERSONAL_ERASURE_UNAVAILABLE: 'La cancellazione account non è ancora attiva su questo servizio.',
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
};

export function erasureMessage(error: unknown): string {
  return errorText(error, texts, 'Servizio non disponibile. Riprova.');
}
