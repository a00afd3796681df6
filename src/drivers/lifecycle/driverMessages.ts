/*
 * Turns the codes that driver requests fail with into Italian sentences for the screen. Both
 * functions draw on the same table: driverMessage speaks of a command that is kept on the phone
 * and can be resumed, driverReadMessage of a plain read. The read variant overlays the table with
 * two replacements, so that nobody is told to resume a sending that a read never made.
 */
import { unread } from '#/core/requests/apiError';
import { errorText } from '#/core/requests/errorText';

/**
 * The keys are failure codes. DriverQrSubmit builds an Error from DRIVER_STATE_CONFLICT just to
 * get its sentence, so a key renamed here must be renamed there too.
 */
const texts = {
  DRIVER_LIFECYCLE_UNAVAILABLE:
    'Candidature e disponibilità non ancora attive sul servizio. Le consegne esistenti restano separate.',
  DRIVER_LIFECYCLE_CHANGED: 'Stato cambiato. Aggiorna e verifica i dati prima di una nuova decisione.',
  DRIVER_REVISION_CONFLICT: 'Stato cambiato. Aggiorna e verifica i dati prima di una nuova decisione.',
  DRIVER_BINDING_CHANGED: 'Il collegamento account è cambiato. Aggiorna e verifica nuovamente la persona.',
  DRIVER_HAS_OPEN_DELIVERIES: 'Chiudi o riassegna le consegne aperte prima della rimozione.',
  DRIVER_HAS_IMPORTED_OPEN_DELIVERIES:
    'Il profilo ha consegne importate ancora aperte: occorre verificarle prima della rimozione.',
  DRIVER_ROSTER_CHANGED: 'L’elenco è cambiato. Aggiorna le candidature prima di caricare altre persone.',
  DRIVER_STATE_CONFLICT: 'Lo stato attuale non consente questa operazione. Aggiorna e verifica.',
  INVALID_DRIVER_LIFECYCLE: 'Lo stato attuale non consente questa operazione. Aggiorna e verifica.',
  DRIVER_PENDING_EXISTS: 'Un invio è già conservato. Riprendilo prima di nuove modifiche.',
  INVALID_DRIVER_PREFERENCES:
    'Controlla tutti gli orari (inizio prima della fine) e le distanze da 0 a 100 km.',
  DRIVER_PREFERENCES_REVIEW_REQUIRED:
    'Le preferenze importate richiedono verifica esplicita. Apri Disponibilità e controlla tutti i valori.',
  IDEMPOTENCY_CONFLICT:
    'La chiave salvata è associata a dati differenti. Non creare un secondo invio: richiedi una verifica.',
  DRIVER_BLOCKED: 'Candidatura bloccata. Contatta il punto vendita senza creare una nuova identità.',
  NETWORK_PROFILE_REQUIRED:
    'Per una nuova candidatura occorre un profilo attivo nel circuito. Le registrazioni già collegate restano separate.',
  DRIVER_PROFILE_NOT_LINKED:
    'Il profilo importato non ha un account verificato. Usa il collegamento esplicito esistente.',
  FORBIDDEN: 'Non hai più il permesso per questa operazione.',
  INVALID_SAVED_COMMAND: 'Invio salvato non leggibile. Non è possibile inviare nuove modifiche.',
  INVALID_DRIVER_RESPONSE: 'Risposta non verificata. Conserva e riprendi lo stesso invio.',
  UNAUTHENTICATED: 'Accesso scaduto. Accedi di nuovo per riprendere l’invio.',
};

/**
 * The spread has to stay first: entries after it win, and these two replace sentences that speak
 * of a kept sending.
 */
const readTexts = {
  ...texts,
  INVALID_DRIVER_RESPONSE: unread,
  UNAUTHENTICATED: 'Accesso scaduto. Esci e accedi di nuovo.',
};

/** Why something could not be read: nothing was sent, so nothing is kept. */
export function driverReadMessage(error: unknown): string {
  return errorText(error, readTexts, unread);
}

/** Of a command, which the phone keeps. */
export function driverMessage(error: unknown): string {
  // An unknown failure doesn't prove that the service did nothing, so the fallback asks to resume
  // the same command instead of making a second one.
  return errorText(error, texts, 'Esito non confermato. L’invio è conservato: riprendi lo stesso comando.');
}
