/*
 * Builds full names by pairing each first name with each surname, then shuffles them with the
 * given random source. The same sequence of draws gives the same order, so callers can rely on it
 * from run to run.
 */
import type { Random } from '../../testing/random';

/**
 * Split on single spaces, so each piece but the last must end in one. A first name put in both
 * lists would yield its pairs twice.
 */
export const women =
  'Adèle Agnese Alice Amélie Anna Aurore Beatrice Bianca Camille Carmen Caterina Cécile Chloé Claudia Elena Elisa ' +
  'Emanuela Fatima Federica Francesca Gaëlle Ilaria Inès Irene Jeanne Julie Laura Léa Lina Lucia Manon Margot Maria ' +
  'Marta Martina Nadia Noémie Ornella Paola Pauline Rosa Samira Sara Serena Silvia Sofia Valentina Yasmina';
const men =
  'Alessandro Andrea Antoine Antonio Arnaud Benoît Carlos Damien Daniele Davide Enzo Fabio Filippo Francesco Gabriel ' +
  'Giorgio Giulio Hugo Jérôme Julien Lorenzo Louis Lucas Matteo Mehdi Michele Nicolas Olivier Pierre Quentin Rachid ' +
  'Riccardo Roberto Salvatore Sébastien Simon Stefano Thomas Tommaso Vincent Yannick Youssef';
const surnames =
  'Amrani Barbieri Bianchi Bodart Caruso Claes Colombo Costa Delvaux Dumont Fabbri Fontana Gallo García Greco Henrard ' +
  'Jacobs Janssens Lambert Leclercq Leroy Lombardi Mancini Marino Martin Mertens Monti Moreau Navarro Noël Peeters ' +
  'Pellegrini Renard Ricci Rinaldi Rizzo Russo Santoro Serra Simon Tahiri Thiry Vandenberghe Vitale Wouters Zanetti';

/** First and last names in an order of their own, each pair once: some four thousand. */
export function everyName(random: Random): string[] {
  // Each pair draws its sort key once; drawing inside the comparison would make it contradict
  // itself.
  const names = `${women} ${men}`
    .split(' ')
    .flatMap((first) => surnames.split(' ').map((last) => ({ name: `${first} ${last}`, at: random() })));
  return names.sort((a, b) => a.at - b.at).map(({ name }) => name);
}
