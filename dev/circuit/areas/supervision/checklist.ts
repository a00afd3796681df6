import type { SupervisionItem } from '#/staff/supervision/supervisionRecords';

// What every store of the circuit begins with, in the words in which it was first written.

const items: [id: string, title: string, description: string][] = [
  ['food', 'Aliments rangés', 'Produits protégés, fermés et rangés correctement.'],
  ['stations', 'Postes et ustensiles', 'Postes de travail et ustensiles nettoyés et rangés.'],
  ['bins', 'Poubelles', 'Sacs fermés et déposés dans la zone prévue au garage ; poubelles remises en état.'],
  ['floors', 'Sols', 'Résidus retirés et surfaces lavées, y compris les zones accessibles.'],
  [
    'fridges',
    'Réfrigérateurs et équipements',
    'Portes fermées, températures consignées lorsque prévu, état conforme aux procédures du local.',
  ],
  ['room', 'Salle', 'Tables et chaises nettoyées et préparées pour le lendemain.'],
];

export const firstItems: SupervisionItem[] = items.map(([id, title, description]) => ({
  id,
  title,
  description,
  required: id !== 'room',
  // Not every shift serves at the tables.
  allow_na: id === 'room',
  archived: false,
}));

export const firstGuide = [
  'Le superviseur répartit les tâches et vérifie personnellement le résultat.',
  'Chaque réponse doit correspondre à un contrôle réel.',
  'Les tâches incomplètes doivent être déclarées.',
  'Un problème doit être résolu ou signalé avec une transmission claire.',
  'Ne déclarez jamais une tâche réalisée uniquement pour terminer le service.',
].join('\n');

export const firstDeclaration =
  'Je confirme avoir personnellement vérifié les points indiqués et signalé les tâches non réalisées.';
