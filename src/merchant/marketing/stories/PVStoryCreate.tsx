/*
 * Publishes a photo as a story from one card with two faces: without a draft it offers the camera
 * and the library, with one it shows the picture, a text field and the publish button. The draft,
 * the error and the success flag come from `useStoryDraft`; the components here draw that state
 * and call its actions. Removing the photo or publishing is thus a change in the hook, and the
 * card follows by changing its face.
 */
import { jpegUri } from '#/core/pictures/jpeg';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, quietGround, radius, smallPrint, space } from '#/ui/theme';
import type { StoreAccess } from '../../storeRequest';
import { STORY_DESCRIPTION_MAX, type StoryDraft } from './publishing';
import { StoryImage } from './StoryImage';
import type { StoreStory } from './storeStories';
import type { StoryPhotoSource } from './storyPhoto';
import { useStoryDraft } from './useStoryDraft';

type Props = StoreAccess & {
  /** The store may publish stories. */
  enabled: boolean;
  /** The store's stories so far. */
  known: readonly StoreStory[];
  /**
   * Handed to `useStoryDraft`; the stories panel passes its `refresh` here, so that the list takes
   * in the new story.
   */
  onPublished(): void;
};

/** Publishes a photo as a story of the store. */
export function PVStoryCreate({ enabled, known, onPublished, ...store }: Props) {
  const { draft, busy, error, isPublished, ...actions } = useStoryDraft(store, known, onPublished);
  // The card shrinks when its photo goes: the good news would stand above the screen.
  const top = usePageTop(isPublished);
  // `enabled` bars only the sources and adds a line that says why, so a draft that was already
  // begun stays on screen if a later list comes without it. The last notice takes the error only
  // when there is no draft, since `Draft` shows it next to its button and it would otherwise stand
  // there twice.
  return (
    <View ref={top}>
      <Card>
        <View style={styles.head}>
          <ShellIcon color={colours.accentText} name="Camera" size={24} />
          <Text accessibilityRole="header" message="Crea Nuova Storia" style={styles.title} />
        </View>
        {draft ? (
          <Draft
            busy={busy}
            draft={draft}
            error={error}
            onDescribe={actions.describe}
            onPublish={() => actions.publish(draft)}
            onRemove={actions.remove}
          />
        ) : (
          <Sources busy={busy} disabled={!enabled || busy} onPick={actions.pick} />
        )}
        {enabled ? null : (
          <Text
            message="La pubblicazione delle storie non è ancora attiva su questo servizio."
            style={smallPrint}
          />
        )}
        {isPublished ? <Notice kind="good" message="✅ Storia pubblicata!" /> : null}
        <Notice message={draft ? '' : error} />
      </Card>
    </View>
  );
}

/**
 * The first value is both what `onPick` gets and the React key, so a source may stand here only
 * once.
 */
const sources: [from: StoryPhotoSource, title: string, hint: string][] = [
  ['camera', '📷 Fotocamera', 'Scatta foto o registra video'],
  ['library', '🖼️ Galleria', 'Seleziona dalla galleria'],
];

/**
 * `disabled` reaches further than `busy`: where publishing is not enabled, the sources are barred
 * though nothing is under way.
 */
type SourcesProps = { busy: boolean; disabled: boolean; onPick(from: StoryPhotoSource): void };

/**
 * Both flags also go into the accessibility state, so a screen reader can tell a source that is
 * working from one that is merely barred; the eye gets half opacity for either.
 */
function Sources({ busy, disabled, onPick }: SourcesProps) {
  return (
    <>
      <Text message="Scegli come vuoi creare la tua storia:" style={prose} />
      <View style={styles.sources}>
        {sources.map(([from, title, hint]) => (
          <Pressable
            accessibilityMessage={title}
            accessibilityRole="button"
            accessibilityState={{ busy, disabled }}
            disabled={disabled}
            key={from}
            onPress={() => onPick(from)}
            style={[styles.source, disabled && styles.off]}
          >
            <Text message={title} style={styles.sourceTitle} />
            <Text message={hint} style={styles.hint} />
          </Pressable>
        ))}
      </View>
    </>
  );
}

type DraftProps = {
  /**
   * The photo itself travels with the draft as base64, and the picture is drawn from that text and
   * not from a file.
   */
  draft: StoryDraft & { base64: string };
  busy: boolean;
  error: string;
  onDescribe(text: string): void;
  /**
   * Takes no argument: the parent binds the draft of the current render, so what goes out is the
   * photo and text on screen.
   */
  onPublish(): void;
  onRemove(): void;
};

/**
 * While `busy`, the text can't be edited, the photo can't be removed and the publish button gives
 * way to a spinner. That way neither a change nor a second publish starts from here until the
 * first one has ended.
 */
function Draft({ draft, busy, error, onDescribe, onPublish, onRemove }: DraftProps) {
  // The counter below shows `description.length`, which counts UTF-16 units: a text of one 😀 shows
  // as 2.
  const { base64, description } = draft;
  return (
    <>
      <View>
        <StoryImage height={220} uri={jpegUri(base64)} />
        <Pressable
          accessibilityMessage="Rimuovi foto"
          accessibilityRole="button"
          accessibilityState={{ disabled: busy }}
          disabled={busy}
          onPress={onRemove}
          style={[styles.remove, busy && styles.off]}
        >
          <ShellIcon color="#ffffff" name="Close" size={20} />
        </Pressable>
      </View>
      <View style={styles.description}>
        <Text message="Descrizione (opzionale)" style={styles.label} />
        <Field
          accessibilityMessage="Descrizione della storia"
          editable={!busy}
          maxLength={STORY_DESCRIPTION_MAX}
          multiline
          onChangeText={onDescribe}
          placeholderMessage="Aggiungi un testo alla tua storia..."
          value={description}
        />
        <Text style={styles.count}>{`${description.length}/${STORY_DESCRIPTION_MAX}`}</Text>
      </View>
      <Notice message={error} />
      {busy ? (
        <View style={styles.publishing}>
          <ActivityIndicator accessibilityMessage="Pubblicazione in corso" />
          <Text message="Pubblicazione..." style={prose} />
        </View>
      ) : (
        <Button message="Pubblica Storia" onPress={onPublish} />
      )}
      <Text message="La storia sarà visibile per 24 ore ai player nella tua zona" style={smallPrint} />
    </>
  );
}

/**
 * Keys written after `...quietGround` or `...smallPrint` win over the same keys inside them, so
 * the order within an object matters. `remove` is positioned absolutely and lies over the picture
 * without taking room in the layout; its 44 by 44 gives the finger more than the icon of 20.
 */
const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  title: { color: colours.text, flexShrink: 1, fontSize: font.title, fontWeight: '700' },
  sources: { flexDirection: 'row', gap: space.m },
  source: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flex: 1,
    gap: space.xs,
    justifyContent: 'center',
    minHeight: 104,
    paddingHorizontal: space.s,
    paddingVertical: space.l,
  },
  off: { opacity: 0.5 },
  sourceTitle: { color: colours.text, fontSize: font.strong, fontWeight: '700', textAlign: 'center' },
  hint: { ...smallPrint, textAlign: 'center' },
  remove: {
    alignItems: 'center',
    backgroundColor: 'rgba(0,0,0,0.7)',
    borderRadius: radius.round,
    height: 44,
    justifyContent: 'center',
    position: 'absolute',
    right: space.s,
    top: space.s,
    width: 44,
  },
  description: { gap: space.xs },
  label: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  count: { ...smallPrint, textAlign: 'right' },
  publishing: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: space.s,
    justifyContent: 'center',
    minHeight: 48,
  },
});
