import type { GetToken } from '#/core/requests/exchange';
import type { ReadyNetwork } from '#/member/networkFormat';
import { NetworkGrowthPanel } from '../growth/NetworkGrowthPanel';
import { NetworkProgressPanel } from '../NetworkProgressPanel';
import { NetworkStatsPanel } from '../statistics/NetworkStatsPanel';
import type { NetworkHubKind } from './networkPlace';
import { PageCard } from './PageCard';

type Props = {
  origin: string;
  getToken: GetToken;
  network: ReadyNetwork;
  onPage(kind: NetworkHubKind): void;
  onPerson(id: string): void;
};

const pages = [
  {
    kind: 'recognitions',
    title: 'Riconoscimenti',
    text: 'Risultati e notifiche di qualifica già registrati nella fonte.',
  },
  {
    kind: 'leaderboard',
    title: 'Classifica · Top 50',
    text: 'Posizione personale e ricerca per nome nella classifica originale.',
  },
  {
    kind: 'personal',
    title: 'Invitati personali',
    text: 'Chi hai invitato resta tuo anche quando la matrice lo colloca sotto un altro genitore.',
  },
] as const;

/** The network in figures, what has happened in it, and the ways on. */
export function StatsPage({ origin, getToken, network, onPage, onPerson }: Props) {
  return (
    <>
      <NetworkStatsPanel data={network} />
      <NetworkProgressPanel getToken={getToken} kind="activity" origin={origin} />
      {pages.map(({ kind, ...page }) => (
        <PageCard {...page} key={kind} onPress={() => onPage(kind)} />
      ))}
      <NetworkGrowthPanel data={network} onPerson={onPerson} />
    </>
  );
}
