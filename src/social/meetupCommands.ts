import { type Checked, either, exactObject, flag, holding, oneOf } from '#/core/checks/check';
import { uuid } from '#/core/checks/personalChecks';
import { CommandFailure, ownCommand } from '#/core/requests/confirmedCommand';
import { codeOf, errorText } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { offerTypes } from './offers';

export class MeetupError extends CommandFailure {
  override name = 'MeetupError';
}

const anyCommand = either(
  exactObject({
    action: oneOf('offer'),
    requestKey: uuid,
    receiverMemberId: uuid,
    offerType: oneOf(...offerTypes),
  }),
  exactObject({ action: oneOf('respond'), requestKey: uuid, connectionId: uuid, accept: flag }),
  // Withdraws an offer, or ends a meet-up that did not take place.
  exactObject({ action: oneOf('cancel'), requestKey: uuid, connectionId: uuid }),
  // The two have met. The points pass once both have said so.
  exactObject({ action: oneOf('done'), requestKey: uuid, connectionId: uuid }),
);

export type MeetupCommand = Checked<typeof anyCommand>;

/** What is done with a meet-up that exists. */
export type MeetupStep = { action: 'respond'; accept: boolean } | { action: 'cancel' } | { action: 'done' };

export function meetupCommand(value: unknown): MeetupCommand {
  if (!anyCommand(value)) throw new MeetupError('INVALID_SAVED_COMMAND');
  return value;
}

/** Whether a "done" was the second one. */
export type MeetupAnswer = { action: MeetupCommand['action']; completed?: unknown };

export async function sendMeetupCommand(
  origin: string,
  getToken: GetToken,
  command: MeetupCommand,
): Promise<MeetupAnswer> {
  const body = meetupCommand(command);
  return ownCommand({
    origin,
    path: '/api/mobile/v1/personal-meetup',
    body,
    getToken,
    ms: 20_000,
    confirmation: holding({ action: body.action }),
    unavailable: 'PERSONAL_MEETUP_UNAVAILABLE',
    Failure: MeetupError,
  });
}

const texts = {
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
  INVALID_MEETUP: 'Operazione non valida.',
  MEETUP_NOT_FOUND: 'Persona o incontro non trovato.',
  MEETUP_BUSY:
    'Hai già una connessione in corso (la trovi in Amici e mappa), oppure l’altra persona ne ha una.',
  MEETUP_INSUFFICIENT: 'Nubix insufficienti.',
  INSUFFICIENT_WALLET: 'Nubix insufficienti.',
  MEETUP_EXPIRED: 'L’offerta è scaduta (30 minuti senza risposta).',
  MEETUP_NOT_CANCELLABLE: 'Questa connessione non è più annullabile.',
  MEETUP_NOT_ACTIVE: 'La connessione non è attiva.',
  NETWORK_PROFILE_REQUIRED: 'Il profilo non è ancora collegato a questo account.',
  IDEMPOTENCY_CONFLICT: 'Richiesta già usata con dati diversi. Ripeti l’operazione.',
  RESULT_UNKNOWN: 'Nessuna risposta dal servizio. Riprova: l’operazione non verrà ripetuta due volte.',
  PERSONAL_MEETUP_UNAVAILABLE: 'Gli incontri non sono ancora attivi su questo servizio.',
  FORBIDDEN: 'Questo account non è autorizzato a gestire gli incontri.',
  IDENTITY_NOT_LINKED: 'Il profilo non è ancora collegato a questo account.',
  INSUFFICIENT_SCOPE: 'Questo account non ha il permesso per gli incontri.',
  INVALID_REQUEST: 'Operazione non valida.',
  MEETUP_TRANSFER_MISMATCH: 'Il trasferimento dell’incontro non coincide: riprova.',
  TRANSFER_RECIPIENT_UNAVAILABLE: 'L’altra persona non può ricevere NB in questo momento.',
};

const other = 'Servizio non disponibile. Riprova.';

export function meetupMessage(error: unknown): string {
  const code = codeOf(error);
  return errorText(error, texts, /^[A-Z][A-Z_]{2,40}$/.test(code) ? `${other} (${code})` : other);
}
