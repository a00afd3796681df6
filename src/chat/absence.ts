/** Why a section of the network has nothing to show. */
export const absence = {
  not_migrated: 'Questi dati Nubix non sono ancora stati migrati.',
  not_provisioned: 'Il profilo rete non è ancora disponibile.',
  unavailable: 'Fonte e permessi non ancora disponibili.',
};
