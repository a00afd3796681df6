import { codeOf, errorText } from '#/core/requests/errorText';
import { supportReference } from '#/shop/service/shopMessage';

const changed =
  'I permessi sono cambiati. La bozza è conservata: confronta i dati aggiornati prima di salvare.';

const texts = {
  STAFF_PERMISSIONS_NOT_READY:
    'La gestione dei permessi staff non è ancora attiva. Non è possibile salvare modifiche.',
  STAFF_PROFILE_NOT_LINKED:
    'Questo profilo non può ricevere deleghe. Verifica stato e collegamento account; puoi revocare entrambi i permessi.',
  STAFF_BINDING_CHANGED:
    'L’account o il ruolo collegato a questo profilo è cambiato. La bozza è conservata: verifica il nuovo collegamento prima di concedere permessi.',
  STAFF_PERMISSIONS_CHANGED: changed,
  REQUEST_CONFLICT: changed,
  SHOP_FORBIDDEN: 'Non hai più accesso alla gestione dei permessi staff.',
  UNAUTHENTICATED: 'Accesso scaduto. Accedi di nuovo per riprendere lo stesso invio.',
  INSUFFICIENT_SCOPE: 'Questo accesso non include il servizio negozi.',
  INVALID_STAFF_PERMISSIONS: 'Controlla il profilo e i permessi selezionati.',
  INVALID_STAFF_RESPONSE:
    'La risposta non corrisponde al punto vendita o al comando. L’esito non è confermato: conserva lo stesso invio.',
  STAFF_PENDING_EXISTS: 'Un altro invio è già salvato. Riprendi quello prima di nuove modifiche.',
  INVALID_SAVED_COMMAND:
    'Comando salvato non leggibile. Verifica la memoria del dispositivo prima di altre modifiche.',
};

export function staffPermissionMessage(error: unknown): string {
  const otherwise = 'Salvataggio non confermato. Riprendi lo stesso invio: il comando è conservato.';
  return errorText(error, texts, otherwise) + supportReference(error);
}

/** Why the list could not be read, as far as the service tells: "" for a lost connection. */
export function staffReadingMessage(error: unknown): string {
  const text = errorText(error, texts, '');
  return text && text + supportReference(error);
}

/** After these, what was chosen is to be compared with how things stand now. */
const overtaking = [
  'STAFF_PERMISSIONS_CHANGED',
  'STAFF_BINDING_CHANGED',
  'STAFF_PROFILE_NOT_LINKED',
  'INVALID_STAFF_PERMISSIONS',
  // Another phone of the same account has made its change under this one's key.
  'REQUEST_CONFLICT',
];

export const isOvertaken = (error: unknown): boolean => overtaking.includes(codeOf(error));

export const isForbidden = (error: unknown): boolean => codeOf(error) === 'SHOP_FORBIDDEN';
