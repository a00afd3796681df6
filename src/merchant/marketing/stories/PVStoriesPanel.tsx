/*
 * Shows a store's stories, with a card for publishing another one above the list and a viewer for
 * a story that was opened. The outer component only keys the inner one by origin, actor and store,
 * so a change of one of them starts from fresh state. Inside, one reading supplies the page to
 * both the create card and the list, and runs again on reaction events, on the head's refresh and
 * after publishing. A second reading fetches the full photo of the opened story, and the viewer
 * mounts once an address for it is there.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { StoryViewer } from '#/home/stories/StoryViewer';
import { storyMedia } from '#/home/stories/stories';
import { Chip } from '#/ui/Chip';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { prose, smallPrint, space } from '#/ui/theme';
import type { StoreAccess } from '../../storeRequest';
import { onStoryReactionsChanged } from '../storyChanges';
import { PVStoryCreate } from './PVStoryCreate';
import { StoryCard } from './StoryCard';
import {
  isWithdrawn,
  readStoreStories,
  type StoreStory,
  type StoryFilter,
  shownStories,
  storeStoriesMessage,
  storyFilters,
} from './storeStories';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  storeId: string;
  storeName: string;
  onClose(): void;
};

/** The store's own stories: what was published, who saw it, and the way to publish another. */
export function PVStoriesPanel(props: Props) {
  const { origin, actorId, storeId } = props;
  // JSON keeps the three values apart, where plain joining would give 'a', 'bc' and 'ab', 'c' the
  // same key. `getToken` is left out on purpose of the key: it stands under `again` below, so a
  // new token function doesn't remount the panel and lose a draft.
  return <Stories key={JSON.stringify([origin, actorId, storeId])} {...props} />;
}

/**
 * Taking out `onClose` leaves `store` with just the four access values, which are spread into the
 * children below.
 */
function Stories({ storeName, onClose: _, ...store }: Props) {
  const { origin, getToken, actorId, storeId } = store;
  const {
    value: page,
    failure,
    loading,
    read,
    refresh,
  } = useReading({
    again: [getToken],
    // Origin, actor and store can't change while this component is mounted, because they are its
    // key, so the reading needs no `about` for them.
    read: () => readStoreStories(origin, getToken, actorId, storeId),
    on: onStoryReactionsChanged,
    onReturn: 60_000,
    whenSilent: 'tell',
    afterFailure: isWithdrawn,
  });
  // Held above the list, since the head's refresh has to close the story and the viewer is drawn
  // here, while the cards only open it.
  const opened = useOpenStory(store);

  // Closing comes with the new reading, so that neither the viewer nor a failed photo's message
  // outlasts the list it came from. Publishing calls `refresh` instead, which leaves an opened
  // story as it is.
  function readAgain() {
    opened.close();
    void read();
  }

  // The notice and the page don't exclude each other: after a failed reading the earlier list can
  // stay below the message, save for the failures that `isWithdrawn` picks out.
  return (
    <View style={styles.panel}>
      <SectionHead busy={loading} onRead={readAgain} title="Storie del punto vendita" />
      {loading ? <Spinner accessibilityMessage="Caricamento storie" /> : null}
      <Notice message={failure ? storeStoriesMessage(failure) : ''} />
      {page ? (
        <>
          {/* It stays while the list is read again: a customer's reaction must not take the owner's photo away. */}
          <PVStoryCreate
            {...store}
            enabled={page.publishEnabled === true}
            known={page.items}
            onPublished={refresh}
          />
          <Text
            message="Consulta contenuti e visualizzazioni registrate. Modifica ed eliminazione non sono ancora disponibili."
            style={smallPrint}
          />
          <Text
            message="Le ultime 24 ore indicano l’età del contenuto; non confermano la pubblicazione attuale sulla Home."
            style={smallPrint}
          />
          <StoryList opened={opened} page={page} store={store} />
        </>
      ) : null}
      {opened.story ? (
        <StoryViewer
          groups={[
            {
              storeId,
              name: storeName,
              imageUrl: null,
              latitude: null,
              longitude: null,
              hasUnviewed: null,
              stories: [opened.story],
            },
          ]}
          initial={0}
          key={opened.story.id}
          onClose={opened.close}
        />
      ) : null}
    </View>
  );
}

type ListProps = {
  page: Awaited<ReturnType<typeof readStoreStories>>;
  store: StoreAccess;
  opened: ReturnType<typeof useOpenStory>;
};

/**
 * The filter and the unfolded card are kept here, so they last when a new page comes in. Only one
 * id is kept, so unfolding a card folds the one before.
 */
function StoryList({ page, store, opened }: ListProps) {
  const [filter, setFilter] = useState<StoryFilter>('all');
  const [expanded, setExpanded] = useState<string>();
  // Two lengths decide the text for an empty list: with no `page.items` the store has no stories,
  // while 12 items of which none passes the filter mean that only the filter is empty.
  const stories = shownStories(page, filter);
  return (
    <>
      <View style={styles.filters}>
        {(Object.keys(storyFilters) as StoryFilter[]).map((key) => (
          <Chip
            key={key}
            message={storyFilters[key]}
            onPress={() => setFilter(key)}
            selected={key === filter}
          />
        ))}
      </View>
      {page.hasMore ? (
        <Text
          message="Sono mostrate le 100 storie più recenti. I filtri si applicano a questo elenco."
          style={smallPrint}
        />
      ) : null}
      {stories.length === 0 ? (
        <Text
          message={
            page.items.length === 0
              ? 'Nessuna storia presente in ZEFO per questo punto vendita.'
              : 'Nessuna storia per questo filtro.'
          }
          style={prose}
        />
      ) : null}
      <LongList items={stories} rowHeight={400}>
        {(story) => (
          <StoryCard
            isExpanded={story.id === expanded}
            isOpening={story.id === opened.id && opened.loading}
            key={story.id}
            onExpand={() => setExpanded(story.id === expanded ? undefined : story.id)}
            onOpen={() => opened.open(story)}
            openingError={story.id === opened.id ? opened.error : ''}
            snapshotAt={page.snapshotAt}
            store={store}
            story={story}
          />
        )}
      </LongList>
    </>
  );
}

/** The story that its owner looks at as customers do, once its photo is there. */
function useOpenStory({ origin, getToken, actorId, storeId }: StoreAccess) {
  const [asked, ask] = useState<StoreStory>();
  // `read` is undefined while nothing is asked for, and also when the story brings its own
  // address, so a photo is fetched only for a story without one.
  const photo = useReading({
    about: [asked],
    read:
      asked && !asked.contentUrl
        ? () => storyMedia(origin, getToken, actorId, storeId, asked.id, 'full')
        : undefined,
  });
  const contentUrl = asked?.contentUrl ?? photo.value;
  return {
    id: asked?.id,
    loading: photo.loading,
    story: asked && contentUrl ? { ...asked, contentUrl } : undefined,
    error: photo.failure ? 'Foto della storia non disponibile.' : '',
    /** A copy, so that one that failed is asked for again. */
    open: (story: StoreStory) => ask({ ...story }),
    // Clearing `asked` empties `id` and `story` too, which takes the viewer away and ends the
    // opening state on the card.
    close: () => ask(undefined),
  };
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
  filters: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
