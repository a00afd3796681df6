/*
 * Draws one story as a card: its kind and age group, time and views, description, reactions, a
 * small picture and the way to open it. No state is kept here; the list decides which card is
 * unfolded and which photo is loading, passes that down as flags, and hears of presses through
 * `onExpand` and `onOpen`. `snapshotAt` belongs to the whole page: the story's state is judged
 * against it, and a new value also reaches the thumbnail and the people list as their refresh key.
 */
import { reactionSummary, storeStoryState } from '#/home/stories/stories';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, prose, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { StoreAccess } from '../../storeRequest';
import { NativeThumb } from './NativeThumb';
import { StoryImage } from './StoryImage';
import { StoryPeopleList } from './StoryPeopleList';
import { type StoreStory, storyFilters, storyTime } from './storeStories';

type Props = {
  store: StoreAccess;
  story: StoreStory;
  /**
   * Has to be a date text that `Date.parse` can read: the people list gets it as a number, and an
   * unreadable one would become NaN.
   */
  snapshotAt: string;
  /** Who reacted and who saw it shows. */
  isExpanded: boolean;
  /** Its photo is on its way. */
  isOpening: boolean;
  /**
   * Empty unless the photo of this very story was asked for and didn't come.
   */
  openingError: string;
  /**
   * Works as a toggle: the list folds this card if it is unfolded, and otherwise unfolds it in
   * place of another.
   */
  onExpand(): void;
  onOpen(): void;
};

/** One of the store's stories, with what its customers made of it. */
export function StoryCard(props: Props) {
  const { store, story, snapshotAt, isExpanded, isOpening, openingError, onExpand, onOpen } = props;
  const { t } = useAppPreferences();
  const { id, contentType, description, viewCount, createdAt, reactions } = story;
  // Whatever isn't 'video' is called a photo here, whereas `Preview` asks for 'image' by name.
  const kind = contentType === 'video' ? 'Video' : 'Foto';
  // The people list is mounted only while the card is unfolded, so a folded card does no work for
  // it. The button to open needs `native` or a content address, and a line of text takes its place
  // otherwise; it is disabled while its photo loads, so repeated taps don't ask again.
  return (
    <View style={styles.place}>
      <Card>
        <View>
          <Text style={styles.kind}>
            {`${t(kind)} · ${t(storyFilters[storeStoryState(story, snapshotAt)])}`}
          </Text>
          <Text
            message="{time} · {count} visualizzazioni registrate"
            style={smallPrint}
            values={{ time: storyTime(new Date(createdAt)), count: viewCount }}
          />
        </View>
        {description ? <Written style={styles.description}>{description}</Written> : null}
        {reactions ? (
          <Pressable
            accessibilityMessage="Chi ha reagito e visto"
            accessibilityRole="button"
            accessibilityState={{ expanded: isExpanded }}
            onPress={onExpand}
            style={styles.reactions}
          >
            <Text message="Reazioni:" style={prose} />
            <Text style={styles.summary}>{reactionSummary(reactions)}</Text>
            <Text message={isExpanded ? 'Nascondi' : 'Chi?'} style={styles.link} />
          </Pressable>
        ) : null}
        {isExpanded ? (
          <StoryPeopleList
            actorId={store.actorId}
            getToken={store.getToken}
            origin={store.origin}
            refreshKey={Date.parse(snapshotAt)}
            storyId={id}
          />
        ) : null}
        <Preview snapshotAt={snapshotAt} store={store} story={story} />
        {story.native || story.contentUrl ? (
          <Pressable
            accessibilityLabel={`${t('Apri storia')} ${id}`}
            accessibilityRole="button"
            accessibilityState={{ busy: isOpening, disabled: isOpening }}
            disabled={isOpening}
            onPress={onOpen}
            style={styles.open}
          >
            <Text message="Apri anteprima" style={styles.link} />
            {isOpening ? <ActivityIndicator accessibilityMessage="Caricamento anteprima" /> : null}
          </Pressable>
        ) : (
          <Text message="Anteprima non disponibile." style={smallPrint} />
        )}
        <Notice message={openingError} />
      </Card>
    </View>
  );
}

/**
 * Looks for a picture in a fixed order: a native story goes through `NativeThumb`, which fetches
 * it; others use their thumbnail address, then the content address if the content is an image. A
 * video without a thumbnail ends at null and shows no picture, as its content address would point
 * to no image.
 */
function Preview({ store, story, snapshotAt }: Pick<Props, 'store' | 'story' | 'snapshotAt'>) {
  const { id, native, contentType, contentUrl, thumbnailUrl } = story;
  if (native) return <NativeThumb {...store} refreshKey={snapshotAt} storyId={id} />;
  const uri = thumbnailUrl ?? (contentType === 'image' ? contentUrl : null);
  return uri ? <StoryImage uri={uri} /> : null;
}

/**
 * The gap between cards is padding inside `place`, so it is part of the row's own height in the
 * list.
 */
const styles = StyleSheet.create({
  place: { paddingBottom: space.m },
  kind: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  description: { color: colours.text, fontSize: font.body, lineHeight: 21 },
  reactions: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 44,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  summary: { color: colours.text, flex: 1, fontSize: font.body },
  link: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
  /** Its height is for the finger, and leaves no gap for the eye. */
  open: {
    alignItems: 'center',
    alignSelf: 'flex-start',
    flexDirection: 'row',
    gap: space.s,
    marginVertical: -space.s,
    minHeight: 44,
  },
});
