import { ApiError, isUnrenewed } from '#/core/requests/apiError';
import { asWritten, filled, type Translate } from '#/i18n/filled';

/** The status of the answer that refused something. A token that can't be renewed without a network is none. */
export const statusOf = (failure: unknown): number | undefined =>
  failure instanceof ApiError && !isUnrenewed(failure) ? failure.status : undefined;

/** Why a conversation can't be written in. */
export function chatContextNotice(status?: number, t: Translate = asWritten): string {
  if (status === 403) {
    return t(
      'Chat non attiva su questo accesso (403). Vai in Altro, tocca Esci e rientra: si attiva da sola.',
    );
  }
  if (status === 401) return t('Sessione scaduta (401). Vai in Altro, tocca Esci e rientra.');
  if (status === undefined) return t('Invio non disponibile. Riapri la conversazione per riprovare.');
  return filled(t('Invio non disponibile ({status}). Riapri la conversazione per riprovare.'), { status });
}

/** What a refusal means to somebody whom the others have taken out of the group meanwhile. */
export const notInGroup = 'Non fai più parte di questo gruppo.';

export const reopenNotice =
  'Operazione confermata. Riapri la conversazione per aggiornare la disponibilità di invio.';

const refusals: Record<number, string> = {
  400: 'Richiesta non valida (400). Bozza scartata: riscrivi e reinvia.',
  401: 'Sessione scaduta (401). Vai in Altro, tocca Esci e rientra: la richiesta resta salvata.',
  403: 'Chat non attiva su questo accesso (403). Vai in Altro, tocca Esci e rientra.',
  408: 'Rete assente o lenta (408). La richiesta resta salvata: tocca invio per riprovare.',
  409: 'Richiesta già registrata con dati diversi (409). Bozza scartata: riscrivi e reinvia.',
  502: 'Risposta del server non valida (502). La richiesta resta salvata: riprova.',
};

/** What is said of a kept command that did not come to its end. */
export function chatSendNotice(
  status: number | undefined,
  confirmed: boolean,
  causeCode?: string,
  t: Translate = asWritten,
): string {
  if (confirmed) return t(reopenNotice);
  if (status === undefined) {
    return t('Esito non confermato. La richiesta resta salvata: tocca invio per riprovare.');
  }
  const known = refusals[status];
  if (known) return t(known);
  const reason = causeCode ? `${status} · ${causeCode}` : String(status);
  const text = 'Servizio non disponibile ({reason}). La richiesta resta salvata: riprova tra poco.';
  return filled(t(text), { reason });
}

/** The circuit refused the command itself: sent again it would be refused again. */
export function chatSendDiscards(status: number | undefined): boolean {
  return status === 400 || status === 409;
}
