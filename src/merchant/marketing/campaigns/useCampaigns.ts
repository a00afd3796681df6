import { useState } from 'react';
import { doneOrFound } from '#/core/requests/mayBeDone';
import { isRefusal } from '#/core/requests/refusal';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import {
  type CampaignSummary,
  campaignErrorMessage,
  deleteCampaign,
  duplicateCampaign,
  type MarketingContext,
  newestCampaigns,
  newRequestKey,
  readCampaigns,
  setCampaignStatus,
} from './campaignService';

export type CampaignNews = {
  text: string;
  kind: 'good' | 'error' | 'info';
  /** The campaign that it is about, or "report": it is told there, beside the button that was pressed. */
  about?: string;
  /** Nobody knows yet whether it was done. The key goes with the words that ask for another try. */
  open?: Pick<Deed, 'done' | 'isDone'> & { requestKey: string };
};

type Deed = {
  perform(requestKey: string): Promise<void>;
  /** What is said once it is done. */
  done: string;
  /** Whether the list shows it as done. */
  isDone(list: readonly CampaignSummary[]): boolean;
  /** It makes the list longer or shorter, and leaves no place beside the button: the phone itself says so. */
  movesList?: boolean;
};

/** A store's campaigns, read every half minute while no new one is being written, and what is done with them. */
export function useCampaigns(ctx: MarketingContext, isWriting: boolean) {
  const { origin, getToken, actorId, storeId } = ctx;
  const { t } = useAppPreferences();
  const [news, setNews] = useState<CampaignNews>();
  const [busyId, setBusyId] = useState<string>();
  const { run } = useOneAction();
  const readList = async () => newestCampaigns(await readCampaigns(ctx));
  const reading = useReading({
    about: [origin, getToken, actorId, storeId],
    read: readList,
    every: isWriting ? undefined : 30_000,
    onReturn: isWriting ? undefined : 0,
    whenSilent: 'tell',
  });

  const { value: campaigns = [] } = reading;
  // Only the answer got lost.
  if (news?.open?.isDone(campaigns)) setNews({ text: news.open.done, kind: 'good', about: news.about });

  /** Does one thing at a time over the whole list, then reads what became of it. */
  function act(id: string, { perform, done, isDone, movesList }: Deed) {
    const requestKey = (news?.about === id && news.open?.requestKey) || newRequestKey();
    return run(async (leaving) => {
      setBusyId(id);
      setNews(undefined);
      try {
        await doneOrFound(perform(requestKey), readList, isDone);
        if (!movesList) setNews({ text: done, kind: 'good', about: id });
        else if (!getToken.hasLeft?.()) showToast(t(done));
        await reading.refresh();
      } catch (error) {
        const text = campaignErrorMessage(error);
        const open = isRefusal(error) ? undefined : { done, isDone, requestKey };
        setNews({ text, kind: 'error', about: id, open });
        if (leaving.aborted) tellElsewhere(getToken, t, 'Campagne Pubblicitarie', text);
        void reading.refresh();
      }
      setBusyId(undefined);
    });
  }

  return {
    ...reading,
    news,
    tell: setNews,
    busyId,
    turn: ({ id }: CampaignSummary, status: 'active' | 'paused') =>
      act(id, {
        perform: () => setCampaignStatus(ctx, id, status),
        done: status === 'active' ? 'Campagna attivata' : 'Campagna in pausa',
        isDone: (list) => list.some((one) => one.id === id && one.status === status),
      }),
    duplicate: ({ id, name }: CampaignSummary) =>
      act(id, {
        perform: (requestKey) => duplicateCampaign(ctx, id, requestKey),
        done: 'Campagna duplicata con successo',
        isDone: (list) =>
          list.some((one) => one.name.includes(name) && !campaigns.some((known) => known.id === one.id)),
        movesList: true,
      }),
    remove: ({ id }: CampaignSummary) =>
      act(id, {
        perform: () => deleteCampaign(ctx, id),
        done: 'Campagna eliminata',
        isDone: (list) => !list.some((one) => one.id === id),
        movesList: true,
      }),
  };
}

export type Campaigns = ReturnType<typeof useCampaigns>;
