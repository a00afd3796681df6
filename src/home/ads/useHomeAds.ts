import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import { useForeground } from '#/core/screen/useForeground';
import { useLatest } from '#/core/screen/useLatest';
import { useReading } from '#/core/screen/useReading';
import { Share } from '#/ui/kit';
import {
  AD_DURATION_MS,
  type AdAccess,
  type AdInteraction,
  type AdPosition,
  type AdState,
  adErrorMessage,
  applyAdState,
  type HomeAd,
  nextAdIndex,
  readHomeAds,
  roundedPosition,
  sendAdInteraction,
  withoutAd,
} from './ads';

/** The ads, which of them is on, and what the member does with them. */
export function useHomeAds(access: AdAccess, location?: AdPosition, inTurn = true) {
  const near = location && roundedPosition(location);
  const reading = useReading({
    about: [...access, near?.latitude, near?.longitude],
    read: async () => (await readHomeAds(...access, near)).ads,
  });
  // An answer may come when the ads have been read anew, for another place.
  const latest = useLatest(reading);
  const [notice, setNotice] = useState({ campaignId: '', text: '' });
  const [commentsOf, setCommentsOf] = useState<HomeAd | null>(null);
  const ads = reading.value;
  const turns = useTurns(ads, access, !inTurn || commentsOf !== null);

  const apply = (state: AdState) => latest.current.change((held) => applyAdState(held, state));
  const hiding = useRef(new Set<string>());

  /** Under the ad that it is about, and under no other. */
  const say = ({ campaignId }: HomeAd, text: string) => setNotice({ campaignId, text });
  function tell(ad: HomeAd, failure: unknown) {
    const text = adErrorMessage(failure);
    if (text) say(ad, text);
  }

  async function act(ad: HomeAd, type: AdInteraction, on?: boolean) {
    say(ad, '');
    const choice = on === undefined ? undefined : { on };
    try {
      apply(await sendAdInteraction(access, ad.campaignId, type, choice));
    } catch (failure) {
      tell(ad, failure);
    }
  }

  async function share(ad: HomeAd) {
    say(ad, '');
    try {
      const { action } = await Share.share({ message: `${ad.title} — ${ad.storeName}` });
      if (action === Share.sharedAction) await act(ad, 'share');
    } catch {
      say(ad, 'Condivisione non riuscita.');
    }
  }

  async function hide(ad: HomeAd) {
    const { campaignId } = ad;
    // A second tap would be told that there is no such ad any more.
    if (hiding.current.has(campaignId)) return;
    hiding.current.add(campaignId);
    say(ad, '');
    try {
      await sendAdInteraction(access, campaignId, 'not_interested');
      latest.current.change((held) => withoutAd(held, campaignId));
      turns.restart();
    } catch (failure) {
      tell(ad, failure);
    }
    hiding.current.delete(campaignId);
  }

  function openComments(ad: HomeAd) {
    say(ad, '');
    setCommentsOf(ad);
  }

  function retry() {
    turns.forget();
    void reading.read();
  }

  return {
    ads,
    failure: reading.failure === undefined ? undefined : shownCode(reading.failure),
    retry,
    turns,
    message: notice.campaignId === turns.current?.campaignId ? notice.text : '',
    say,
    apply,
    act,
    share,
    hide,
    commentsOf,
    openComments,
    closeComments: () => setCommentsOf(null),
  };
}

/** For whoever helps the member. */
function shownCode(failure: unknown): string {
  const code = codeOf(failure);
  return /^[A-Z0-9_]{3,60}$/.test(code) ? code : 'ERRORE';
}

/** Each ad has its time, unless somebody reads its comments; and each campaign that is seen is reported once. */
function useTurns(ads: HomeAd[] | undefined, access: AdAccess, isPaused: boolean) {
  const [index, setIndex] = useState(0);
  const [seen] = useState(() => new Set<string>());
  if (!ads && index > 0) setIndex(0);
  const count = ads?.length ?? 0;
  const place = Math.max(0, Math.min(index, count - 1));
  const current = ads?.[place];
  const campaign = current?.campaignId;
  const running = useForeground() && !isPaused && campaign !== undefined;

  const report = useEffectEvent((id: string) => {
    if (seen.has(id)) return;
    seen.add(id);
    sendAdInteraction(access, id, 'impression').catch(() => {});
  });
  // Neighbours may be of one campaign, so the place counts as well.
  useEffect(() => {
    if (!running || !campaign) return;
    report(campaign);
    const timer = setTimeout(() => setIndex(nextAdIndex(place, count)), AD_DURATION_MS);
    return () => clearTimeout(timer);
  }, [running, campaign, place, count]);

  return { current, place, count, running, restart: () => setIndex(0), forget: () => seen.clear() };
}
