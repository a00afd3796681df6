import { asWritten, counted, type Translate } from '#/i18n/filled';
import type { SocialView } from '../socialView';

export type LiveSummary = {
  ready: boolean;
  /** The member included. */
  people: number;
  stores: number;
  /** Those that wait for the member's answer. */
  requests: number;
  sharing: boolean;
};

export function liveSummary(view?: SocialView): LiveSummary {
  if (view?.state !== 'ready') return { ready: false, people: 0, stores: 0, requests: 0, sharing: false };
  const { players, stores, incoming, share } = view;
  return {
    ready: true,
    people: players.length,
    stores: stores.length,
    requests: incoming.length,
    sharing: share.isSharing,
  };
}

export function liveSubtitle({ ready, people, stores }: LiveSummary, t: Translate = asWritten): string {
  return ready ? placesText(people, stores, t) : t('Persone e punti vendita vicino a te');
}

/** "3 persone · 1 punto vendita" */
export function placesText(people: number, stores: number, t: Translate): string {
  const persons = people === 1 ? t('1 persona') : counted(t, '{count} persone', people);
  const shops = stores === 1 ? t('1 punto vendita') : counted(t, '{count} punti vendita', stores);
  return `${persons} · ${shops}`;
}
