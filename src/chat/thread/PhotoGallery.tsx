/*
 * Shows one photo of a list that is fixed when the gallery mounts; after that the index is what
 * moves, through swipes and the two arrows. The photo at the index gets its address from
 * loadChatMediaUri, and a spinner or a retry button stands in its place until there is one.
 * Meanwhile the photos beside it are loaded too. Each finished download is remembered by message
 * id in mediaPlace, which is how a later step finds it without asking again.
 */
import { useEffect, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import type { ChatMessage } from '#/member/sectionRecords';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ModalFrame, ModalWindow } from '#/ui/ModalWindow';
import { ShellIcon } from '#/ui/ShellIcon';
import { font, radius, space } from '#/ui/theme';
import { galleryLabel, galleryNeighbors, galleryStep } from '../gallery';
import { loadChatMediaUri } from './mediaPlace';
import { ZoomImage } from './ZoomImage';

type Props = {
  /** At least one. */
  photos: ChatMessage[];
  /**
   * Read at the opening only: another id given later doesn't move the gallery.
   */
  startId: string;
  origin: string;
  getToken: GetToken;
  onClose(): void;
};

/** Photos over the whole screen, one at a time. */
export function PhotoGallery({ photos: given, startId, origin, getToken, onClose }: Props) {
  const { t } = useAppPreferences();
  // As they were at the opening: the conversation goes on below, and photos come and go in it.
  const [photos] = useState(given);
  // findIndex gives -1 when the id is not among the photos, and Math.max turns that into 0, so the
  // gallery then opens at the first one.
  const [index, setIndex] = useState(() =>
    Math.max(
      0,
      photos.findIndex(({ id }) => id === startId),
    ),
  );
  // The cast relies on a list that isn't empty and an index within it; otherwise photo.id below
  // would throw.
  const photo = photos[index] as ChatMessage;
  const several = photos.length > 1;
  // Steps from the index of this render: two calls before the next one both start at the same
  // photo and move one step, not two.
  const go = (step: number) => setIndex(galleryStep(index, photos.length, step));
  const place = useReading({
    about: [photo.id, origin, getToken],
    // A failed load leaves nothing in the map of known places, so the retry button, which calls
    // read again, really does look at the phone's file and then the network once more.
    read: (signal) => loadChatMediaUri(photo, origin, getToken, signal),
  });
  useNeighbours(photos, index, origin, getToken);

  // ZoomImage is keyed by the photo's id, so each photo mounts its own and the enlargement of one
  // doesn't carry over to the next. A single photo gets no swipe handler, counter or arrows. With
  // several, the first lacks the left arrow and the last the right one.
  return (
    <ModalWindow appears="fade" onClose={onClose} shade={1}>
      <ModalFrame>
        {({ top, bottom }) => (
          <View accessibilityViewIsModal style={styles.stage}>
            {place.value ? (
              <ZoomImage key={photo.id} onSwipe={several ? go : undefined} uri={place.value} />
            ) : (
              <Waiting failed={place.failure !== undefined} onRetry={() => void place.read()} />
            )}
            {several ? (
              <View accessibilityLiveRegion="polite" style={[styles.counter, { top: top + 22 }]}>
                <Text style={styles.count}>{galleryLabel(index, photos.length, t)}</Text>
              </View>
            ) : null}
            <Round
              icon="Close"
              message="Chiudi foto"
              onPress={onClose}
              style={{ right: space.m, top: top + 12 }}
            />
            {several && index > 0 ? (
              <Round
                icon="ChevronLeft"
                message="Foto precedente"
                onPress={() => go(-1)}
                style={styles.previous}
              />
            ) : null}
            {several && index < photos.length - 1 ? (
              <Round
                icon="ChevronRight"
                message="Foto successiva"
                onPress={() => go(1)}
                style={styles.next}
              />
            ) : null}
            <View style={[styles.foot, { bottom: bottom + space.l }]}>
              <Text
                message={
                  several
                    ? 'Pizzica per ingrandire · scorri per le altre foto'
                    : 'Pizzica per ingrandire · doppio tocco'
                }
                style={styles.tip}
              />
            </View>
          </View>
        )}
      </ModalFrame>
    </ModalWindow>
  );
}

/** Loads the photos on either side, so that a swipe finds them. */
function useNeighbours(photos: ChatMessage[], index: number, origin: string, getToken: GetToken) {
  // Runs again whenever a dependency changes identity. The photos come from state and stay the
  // same array, but a getToken made anew at each render would abort and restart these loads every
  // time.
  useEffect(() => {
    const leaving = new AbortController();
    for (const neighbour of galleryNeighbors(index, photos.length)) {
      // A failure here is dropped because nobody is looking at that photo yet; once it is shown,
      // its own reading loads it again and reports what goes wrong.
      loadChatMediaUri(photos[neighbour] as ChatMessage, origin, getToken, leaving.signal).catch(() => {});
    }
    // Moving on or closing aborts the loads still under way. Those that had finished stay known,
    // and the photo now shown loads under a signal of its own, which this abort doesn't touch.
    return () => leaving.abort();
  }, [photos, index, origin, getToken]);
}

function Waiting({ failed, onRetry }: { failed: boolean; onRetry(): void }) {
  // Loading is simply the absence of a failure: the caller draws this only while it has no
  // address.
  if (!failed) return <ActivityIndicator accessibilityMessage="Caricamento foto" color="#fff" size="large" />;
  return (
    <View style={styles.failure}>
      <ShellIcon color="#fff" name="Image" size={44} />
      <Text accessibilityRole="alert" message="Foto non disponibile." style={styles.text} />
      <Pressable
        accessibilityMessage="Riprova a caricare la foto"
        accessibilityRole="button"
        onPress={onRetry}
        style={styles.retry}
      >
        <ShellIcon color="#fff" name="Refresh" size={18} />
        <Text message="Riprova" style={styles.text} />
      </Pressable>
    </View>
  );
}

type RoundProps = { icon: string; message: string; onPress(): void; style: object };

/**
 * The caller's style comes last and gives only the edges to hold to, since the round style already
 * positions the button absolutely.
 */
function Round({ icon, message, onPress, style }: RoundProps) {
  return (
    <Pressable
      accessibilityMessage={message}
      accessibilityRole="button"
      onPress={onPress}
      style={[styles.round, style]}
    >
      <ShellIcon color="#fff" name={icon} size={24} />
    </Pressable>
  );
}

/**
 * The colours are fixed, not taken from the theme, because the stage is black in either one.
 */
const styles = StyleSheet.create({
  stage: { backgroundColor: '#000', flex: 1, justifyContent: 'center', overflow: 'hidden' },
  counter: { alignSelf: 'center', pointerEvents: 'none', position: 'absolute' },
  count: { color: '#fff', fontSize: font.body, fontWeight: '700' },
  round: {
    alignItems: 'center',
    backgroundColor: 'rgba(0,0,0,0.55)',
    borderRadius: radius.round,
    height: 44,
    justifyContent: 'center',
    position: 'absolute',
    width: 44,
  },
  previous: { left: space.m, top: '48%' },
  next: { right: space.m, top: '48%' },
  // A text lets no finger through to the photo.
  foot: { alignSelf: 'center', pointerEvents: 'none', position: 'absolute' },
  tip: { color: 'rgba(255,255,255,0.75)', fontSize: font.small },
  failure: { alignItems: 'center', gap: space.m },
  text: { color: '#fff', fontSize: font.body },
  retry: { alignItems: 'center', flexDirection: 'row', gap: space.s, height: 44, paddingHorizontal: space.l },
});
