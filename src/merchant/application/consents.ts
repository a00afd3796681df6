/**
 * Lists the declarations that go with an application to open a store, and answers two questions
 * about the ticks given so far: whether the required ones are all there, and which ids to send.
 * Both functions walk PV_CONSENT_ITEMS and not the ticks, so an id that is missing from the list
 * has no effect. An item without an entry counts as not accepted.
 */
export type PvConsentItem = { id: string; text: string; required: boolean };

/** What an applicant declares. It is part of the contract, and Italian in every language. */
export const PV_CONSENT_ITEMS: PvConsentItem[] = [
  {
    id: 'data_accuracy',
    text: 'Dichiaro che tutti i dati forniti sono veritieri, completi e corrispondono alla documentazione ufficiale della mia attività. Sono consapevole che dichiarazioni false comportano la risoluzione immediata del contratto e possibili conseguenze legali.',
    required: true,
  },
  {
    id: 'legal_compliance',
    text: "Dichiaro di essere in regola con tutti gli obblighi fiscali, contributivi e normativi previsti dalla legge belga per l'esercizio della mia attività commerciale.",
    required: true,
  },
  {
    id: 'contract_acceptance',
    text: 'Ho letto integralmente e compreso tutte le clausole del Contratto di Affiliazione Nubix (versione 2.1-revisione-legale del 04/09/2026) e ne accetto integralmente il contenuto.',
    required: true,
  },
  {
    id: 'gdpr_acknowledgement',
    text: 'Dichiaro di aver ricevuto e letto l’informativa sul trattamento dei dati personali. Questa presa visione non costituisce consenso per finalità facoltative.',
    required: true,
  },
  {
    id: 'commercial_terms',
    text: "Accetto le condizioni economiche dell'Articolo 4: erogo su ogni ordine un monte in Nubix pari alla mia percentuale di cashback (predefinita 20% del totale ordine), di cui il 20% va al cliente e l'80% alla rete su 5 livelli, con burn del 35% e recupero del 65% sui NB spesi dai clienti.",
    required: true,
  },
  {
    id: 'marketing_consent',
    text: 'Acconsento a ricevere comunicazioni promozionali e di marketing da Nubix (facoltativo).',
    required: false,
  },
];

/** By the id of the item; only true counts. */
export type AcceptedConsents = Record<string, boolean>;

/**
 * Five of the six items are required: with those five ticked this is true whatever
 * marketing_consent says, and with an empty record it is false.
 */
export function consentsComplete(accepted: AcceptedConsents): boolean {
  return PV_CONSENT_ITEMS.every(({ id, required }) => !required || accepted[id] === true);
}

/**
 * The ids come in the order of the list, not in that of ticking, and the optional one is there
 * only if it was ticked.
 */
export function acceptedConsentIds(accepted: AcceptedConsents): string[] {
  return PV_CONSENT_ITEMS.filter(({ id }) => accepted[id] === true).map(({ id }) => id);
}
