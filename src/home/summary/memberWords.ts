const italian = {
  greeting: 'Bentornato',
  renew: 'Vai ai negozi per rinnovare l’attività',
  left: 'Attività residua',
  unknown: 'Attività e rete di oggi: non disponibili',
};

const french: typeof italian = {
  greeting: 'Bon retour',
  renew: 'Voir les commerces pour renouveler l’activité',
  left: 'Activité restante',
  unknown: 'Activité et réseau du jour : non disponibles',
};

/** These go with the sentences on the member's month, which follow the member's own language. */
export const memberWords = (locale: string) => (locale.startsWith('fr') ? french : italian);
