import { useEffect, useState } from 'react';
import { arrivedBefore, oneCreation } from '#/core/requests/oneCreation';
import { newChatKey } from '#/core/requests/requestKey';
import { useOneAction } from '#/core/screen/useOneAction';
import { useAppPreferences } from '#/ui/AppPreferences';
import { backLevel } from '#/ui/NativeBack';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { useUnsaved } from '#/ui/useUnsaved';
import type { StoreAccess } from '../../storeRequest';
import { publishStory, type StoryDraft, storyPublishMessage } from './publishing';
import { readStoreStories, type StoreStory } from './storeStories';
import { chooseStoryPhoto, lostStoryPhoto, type StoryPhotoSource } from './storyPhoto';

type Draft = StoryDraft & { base64: string; createOnce: ReturnType<typeof oneCreation> };

const draftOf = (base64: string): Draft => ({
  requestKey: newChatKey(),
  createOnce: oneCreation(),
  base64,
  description: '',
});

/** The story that a store is about to publish, from its photo on. */
export function useStoryDraft(store: StoreAccess, known: readonly StoreStory[], onPublished: () => void) {
  const { t } = useAppPreferences();
  const [draft, setDraft] = useState<Draft>();
  const [isPublished, setPublished] = useState(false);
  const [error, setError] = useState('');
  const { busy, run } = useOneAction();
  useUnsaved([draft?.requestKey, draft?.description], backLevel.page, !busy);

  const pick = (from: StoryPhotoSource) =>
    run(async (leaving) => {
      setError('');
      setPublished(false);
      const { base64, refusal = '' } = await chooseStoryPhoto(from, store.storeId);
      if (leaving.aborted) return;
      setError(refusal);
      if (base64) setDraft(draftOf(base64));
    });

  const { storeId } = store;
  useEffect(() => {
    lostStoryPhoto(storeId).then(
      ({ base64 }) => base64 && setDraft((now) => now ?? draftOf(base64)),
      () => {},
    );
  }, [storeId]);

  const publish = (story: Draft) =>
    run(async (leaving) => {
      setError('');
      const { origin, getToken, actorId, storeId } = store;
      const description = story.description.trim();
      const isStory = (one: StoreStory) =>
        one.description === description && !known.some(({ id }) => id === one.id);
      let isAsWritten: boolean;
      try {
        isAsWritten = await story.createOnce({
          form: description,
          send: () => publishStory(origin, getToken, actorId, storeId, story),
          isThere: async () =>
            (await readStoreStories(origin, getToken, actorId, storeId)).items.some(isStory),
        });
      } catch (failure) {
        setError(storyPublishMessage(failure));
        if (leaving.aborted) tellElsewhere(getToken, t, 'Storia non confermata', lostDraft);
        return;
      }
      setDraft(undefined);
      setPublished(true);
      if (!isAsWritten) setError(arrivedBefore);
      if (!leaving.aborted) onPublished();
      else if (!isAsWritten) tellElsewhere(getToken, t, 'Crea Nuova Storia', arrivedBefore);
    });

  function remove() {
    setDraft(undefined);
    setError('');
  }

  function describe(description: string) {
    setDraft((now) => now && { ...now, description });
  }

  return { draft, busy, error, isPublished, pick, publish, remove, describe };
}

/** The draft went with its screen: the usual texts would offer to send it again. */
const lostDraft = 'Controlla in Storie se la foto è stata pubblicata e, se manca, creala di nuovo.';
