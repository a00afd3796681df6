/*
 * Holds the functions a store can have, checks the replies about them and words their errors. The
 * ids of the catalogue are what `features` lists for a store, and their order there decides the
 * order after a switch. toggleFeature works out a new selection, and sameFeatures tells whether
 * two selections differ whatever their order.
 */
import { type Checked, flag, list, object, optional, text } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { errorText, readingText } from '#/core/requests/errorText';

export type PvFeature = { id: string; label: string; detail: string };

/** What a store may have, in the order in which it shows. */
export const pvFeatureCatalog: readonly PvFeature[] = [
  { id: 'orders', label: 'Ordini/POS', detail: 'Sistema ordini e gestione cassa' },
  { id: 'delivery', label: 'Delivery/Driver', detail: 'Gestione consegne e driver' },
  { id: 'menu', label: 'Menu Manager', detail: 'Gestione menu e prodotti' },
  { id: 'tables', label: 'Tavoli/Prenotazioni', detail: 'Gestione sala e prenotazioni' },
  { id: 'transactions', label: 'Transazioni', detail: 'Storico transazioni NB' },
  { id: 'analytics', label: 'Analytics/Reports', detail: 'Statistiche e grafici' },
  { id: 'marketing', label: 'Marketing/Ads', detail: 'Campagne e pubblicità' },
  { id: 'reviews', label: 'Recensioni', detail: 'Gestione recensioni clienti' },
  { id: 'employees', label: 'Dipendenti', detail: 'Gestione staff e turni' },
  { id: 'stories', label: 'Storie', detail: 'Storie visual per feed' },
  { id: 'settings', label: 'Impostazioni', detail: 'Configurazioni PV' },
];

/**
 * The shape a store must have to be used. `configured` may be missing, which is not the same as
 * false.
 */
const store = object({
  merchantId: text(),
  name: text(),
  features: list(text()),
  storiesEnabled: flag,
  /** False while nothing was ever saved for it. */
  configured: optional(flag),
});

export type PvFeatureStore = Checked<typeof store>;

/**
 * A null reply or one without `stores` passes undefined on to soundRows instead of throwing here.
 */
export function featureStoresIn(reply: unknown): PvFeatureStore[] {
  return soundRows((reply as { stores?: unknown } | null)?.stores, store);
}

/** The other way round for this one; what the catalogue doesn't know is dropped. */
export function toggleFeature(enabled: readonly string[], id: string): string[] {
  // Walks the catalogue, not the given list, which gives a fixed order and no duplicates. For
  // other ids the test keeps what was on; for the chosen id it is reversed and keeps it if it was
  // off. Switching 'menu' in stories, orders, old gives orders, menu, stories. An id outside the
  // catalogue switches nothing.
  return pvFeatureCatalog
    .map((feature) => feature.id)
    .filter((known) => enabled.includes(known) !== (known === id));
}

/**
 * Sorts copies, since sort would reorder the callers' lists. The lengths must be compared as well:
 * 'menu' alone would otherwise match the start of 'menu', 'orders'.
 */
export function sameFeatures(one: readonly string[], other: readonly string[]): boolean {
  const sorted = [...other].sort();
  return one.length === other.length && [...one].sort().every((id, place) => id === sorted[place]);
}

/**
 * For an unknown outcome the text asks for a refresh before another try, as the change may have
 * gone through.
 */
export const featureErrors: Record<string, string> = {
  FEATURES_INTERFACE_DISABLED: 'Controllo PV non ancora disponibile.',
  FEATURES_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  FEATURES_NOT_FOUND: 'Punto vendita non trovato. Aggiorna l’elenco.',
  INVALID_FEATURES: 'Configurazione non valida.',
  IDEMPOTENCY_CONFLICT: 'Richiesta già usata con dati diversi. Riapri e riprova.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Aggiorna l’elenco prima di riprovare.',
};

/**
 * For failed readings; a failed change has its own function below, because its fallback must speak
 * of the operation and not of the list.
 */
export const featuresMessage = (failure: unknown) =>
  readingText(failure, featureErrors, 'Punti vendita non disponibili. Controlla la connessione e riprova.');

export const featureChangeMessage = (failure: unknown) =>
  errorText(failure, featureErrors, 'Operazione non eseguita. Riprova. (console)');
