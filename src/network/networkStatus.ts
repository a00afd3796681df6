import type { NetworkPerson } from '#/member/networkFormat';

/** How the screens name the standing of a person in the network. */
export const networkStatus: Record<NetworkPerson['status'], string> = {
  pending: 'Da attivare',
  active: 'Attivo',
  inactive: 'Inattivo',
  suspended: 'Sospeso',
};
