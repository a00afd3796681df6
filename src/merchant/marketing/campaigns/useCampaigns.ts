import { useState } from 'react';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import {
  campaignErrorMessage,
  type MarketingContext,
  newestCampaigns,
  readCampaigns,
} from './campaignService';

export type CampaignNews = {
  text: string;
  kind: 'good' | 'error' | 'info';
  /** The campaign that it is about, or "report": it is told there, beside the button that was pressed. */
  about?: string;
};

/** A store's campaigns, read every half minute while no new one is being written, and what is done with them. */
export function useCampaigns(ctx: MarketingContext, isWriting: boolean) {
  const { origin, getToken, actorId, storeId } = ctx;
  const { t } = useAppPreferences();
  const [news, setNews] = useState<CampaignNews>();
  const [busyId, setBusyId] = useState<string>();
  const { run } = useOneAction();
  const reading = useReading({
    about: [origin, getToken, actorId, storeId],
    read: async () => newestCampaigns(await readCampaigns(ctx)),
    every: isWriting ? undefined : 30_000,
    onReturn: isWriting ? undefined : 0,
    whenSilent: 'tell',
  });

  function sayDone(done: string) {
    if (!getToken.hasLeft?.()) showToast(t(done));
  }

  /**
   * Does one thing at a time over the whole list, then reads what became of it. What makes the list longer or shorter
   * leaves no place beside the button: the phone itself says that it is done.
   */
  function act(id: string, perform: () => Promise<void>, done: string, movesList = false) {
    return run(async (leaving) => {
      setBusyId(id);
      setNews(undefined);
      try {
        await perform();
        if (movesList) sayDone(done);
        else setNews({ text: done, kind: 'good', about: id });
        await reading.refresh();
      } catch (error) {
        const text = campaignErrorMessage(error);
        setNews({ text, kind: 'error', about: id });
        if (leaving.aborted) tellElsewhere(getToken, t, 'Campagne Pubblicitarie', text);
        // It may have been done all the same, or the campaign may be gone.
        else void reading.refresh();
      }
      setBusyId(undefined);
    });
  }

  return { ...reading, news, tell: setNews, busyId, act };
}

export type Campaigns = ReturnType<typeof useCampaigns>;
