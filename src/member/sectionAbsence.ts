/** Why a section of the network has nothing to show. */
export const sectionAbsence = {
  not_migrated: 'Questi dati Nubix non sono ancora stati migrati.',
  not_provisioned: 'Il profilo rete non è ancora disponibile.',
  unavailable: 'Fonte e permessi non ancora disponibili.',
};

/** The same of the network's activity and its leaderboard. */
export const progressAbsence = {
  ...sectionAbsence,
  not_provisioned: 'Il tuo profilo nel circuito non è ancora attivo.',
};
