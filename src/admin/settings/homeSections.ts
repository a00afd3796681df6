/*
 * Keeps the list of home sections that administrators can show or hide, and turns replies and
 * edits into the switches a settings screen works with. A reply goes through homeConfigIn, which
 * checks it and gives each listed section a plain true or false. The edited switches are then
 * compared with the saved ones by homeChanges, which keeps just the differences. All of this runs
 * off the one catalogue, so a key missing from it is neither counted, read nor compared.
 */
import { errorText, readingText } from '#/core/requests/errorText';
import type { HomeSettings } from '#/home/homeContent';

/** A section of everybody's home, which administrators show or hide. */
export type HomeSection = { id: keyof HomeSettings; label: string; detail: string };

/**
 * The order here is also the order of the keys that homeChanges returns. The type makes sure that
 * an id is a key of HomeSettings, but it doesn't notice a key that was left out. The text for
 * HOME_SETTINGS_INCOMPLETE names 14 settings, the number of entries here, so the two must change
 * together.
 */
export const homeSectionCatalog: HomeSection[] = [
  {
    id: 'show_stories',
    label: 'Storie dei negozi',
    detail: 'Striscia in cima con le storie dei punti vendita',
  },
  {
    id: 'show_urgent_feed',
    label: 'Ordine in corso e NB in scadenza',
    detail: 'Banner urgenti in cima: ordine attivo e Nubix che stanno scadendo',
  },
  {
    id: 'show_activity_risk',
    label: 'Commissioni a rischio',
    detail: 'Avviso quando il player non ha ancora acquistato questo mese e perde le commissioni',
  },
  {
    id: 'show_matrix_slots',
    label: 'Posti liberi in prima linea',
    detail: 'Quanti dei 5 posti diretti in matrice sono ancora liberi',
  },
  {
    id: 'show_invite_cta',
    label: 'Invito con messaggio pronto',
    detail: 'Blocco invito con testo già scritto da inoltrare e link referral',
  },
  {
    id: 'show_quick_actions',
    label: 'Azioni rapide',
    detail: 'Cassa e scan per i PV, QR personale e invito per tutti',
  },
  {
    id: 'show_balance',
    label: 'Saldo NB, rete oggi e saluto',
    detail:
      'Blocco cassa unico: saldo, ordini e iscritti, guadagni per livello, saluto e barra guadagnati e spesi',
  },
  {
    id: 'show_daily_feed',
    label: 'Obiettivo e offerte',
    detail: 'Obiettivo del giorno, posti liberi, invito e offerte in scadenza',
  },
  {
    id: 'show_reorder',
    label: 'Riordina',
    detail: 'Striscia di riacquisto dai negozi già usati dal cliente',
  },
  { id: 'show_stores_map', label: 'Mappa dei negozi', detail: 'Mappa con tutti i punti vendita' },
  { id: 'show_new_signups', label: 'Nuovi registrati', detail: 'Striscia live con chi si è appena iscritto' },
  {
    id: 'show_ad_milestones',
    label: 'Progresso pubblicità',
    detail: 'Traguardi di swipe sopra lo stack pubblicitario',
  },
  {
    id: 'show_ads',
    label: 'Pubblicità da scorrere',
    detail: 'Stack di annunci con swipe per guadagnare NB',
  },
  { id: 'show_footer', label: 'Footer', detail: 'Logo, info legali e social in fondo alla pagina' },
];

/**
 * Goes by the catalogue, so other keys in settings add nothing, and an absent switch counts as
 * hidden. With show_ads true, show_footer false and the rest absent, the result is 1.
 */
export const visibleCount = (settings: Partial<HomeSettings>): number =>
  homeSectionCatalog.filter(({ id }) => settings[id] === true).length;

/** The sections that are to change, in the catalogue's order. */
export function homeChanges(saved: HomeSettings, edited: HomeSettings): Partial<HomeSettings> {
  // If show_ads goes from true to false and the rest stays equal, the result is { show_ads: false
  // }; with no difference it is an empty object.
  const changed = homeSectionCatalog.filter(({ id }) => edited[id] !== saved[id]);
  return Object.fromEntries(changed.map(({ id }) => [id, edited[id]]));
}

/** The switches as they are stored; the home follows them only once every one of them is. */
export type HomeConfig = { settings: HomeSettings; complete: boolean };

export function homeConfigIn(reply: unknown): HomeConfig {
  // A null or undefined reply becomes an empty object, so it reaches the check below instead of
  // failing here with a TypeError.
  const { settings, complete } = (reply ?? {}) as { settings?: Record<string, unknown>; complete?: unknown };
  // typeof null is also 'object', hence the second test. Without this check, a reply with no
  // settings would break in the mapping below.
  if (typeof settings !== 'object' || settings === null) throw new Error('SERVICE_UNAVAILABLE');
  // Anything but a strict true, such as 1, 'true' or a missing key, reads as off. A missing switch
  // therefore looks like one that was stored as off, and complete is what can tell the caller that
  // some are absent.
  const switches = homeSectionCatalog.map(({ id }) => [id, settings[id] === true]);
  return { settings: Object.fromEntries(switches), complete: complete === true };
}

export const homeSaveReason = 'Aggiornamento visibilità sezioni Home';

export const homeErrors: Record<string, string> = {
  FEATURES_INTERFACE_DISABLED: 'Configurazione Home non ancora disponibile.',
  FEATURES_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  HOME_SETTINGS_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  INVALID_HOME_SETTINGS: 'Impostazioni non valide. Ricarica e riprova.',
  HOME_SETTINGS_INCOMPLETE:
    'Le 14 impostazioni Home non sono tutte presenti: non si può salvare finché non sono complete.',
  IDEMPOTENCY_CONFLICT: 'Richiesta già usata con valori diversi. Riprova.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Ricarica per vedere lo stato reale.',
};

/**
 * Shares homeErrors with homeSaveMessage; the closing sentence differs, as here nothing was being
 * saved.
 */
export const homeConfigMessage = (failure: unknown) =>
  readingText(failure, homeErrors, 'Impostazioni non disponibili. Controlla la connessione e riprova.');

export const homeSaveMessage = (failure: unknown) =>
  errorText(failure, homeErrors, 'Salvataggio non eseguito. Riprova.');
