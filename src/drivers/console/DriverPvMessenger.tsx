/*
 * Shows a store's chats with its drivers: a row of chips to pick a driver, a form that writes to
 * all of them, and the chat of the one picked. One reading brings the threads and another the ids
 * of who is online, both on the same interval, and the chips join the two by userId. The chosen id
 * is the state that matters: it is settled against the newest threads during render, and the chat
 * panel is keyed by it. Changing driver goes through a leaving check first.
 */
import { type ComponentProps, useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import { Pressable, ScrollView, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { backLevel, useLeaving, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, quietGround, radius, solid, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { DriverChatPanel } from '../chat/DriverChatPanel';
import { chatReadError, chatThreads, type DriverChatThread } from '../chat/driverChat';
import { onChatRead } from '../chat/storeChat';
import { type DriverLocationScope, liveDrivers } from '../driverPositions';
import { BroadcastForm } from './BroadcastForm';

type Props = {
  scope: DriverLocationScope;
  merchantId: string;
  onClose(): void;
  /** The driver whose chat shows first. */
  initialUserId?: string;
};

const refreshMs = 20_000;

/** What a store and its drivers write to each other, and a word to all of them at once. */
export function DriverPvMessenger({ scope, merchantId, onClose, initialUserId }: Props) {
  useNativeBack(true, onClose, backLevel.panel - 1);
  // The prop counts for the first render alone; a later change of it does not move the chat,
  // because from then on the choice belongs to this state.
  const [chosen, choose] = useState(initialUserId);
  // The words for one driver go with their chat, and those for all stay.
  const leaveChat = useLeaving(backLevel.detail);
  // The whole set of Notice properties is kept, since the broadcast form reports through setNote
  // and the page spreads what it gets. The empty message is the state before anything was sent.
  const [note, setNote] = useState<ComponentProps<typeof Notice>>({ message: '' });
  const about = [scope.origin, scope.actorId, merchantId];
  const threads = useReading({
    about,
    every: refreshMs,
    on: onChatRead,
    whenSilent: 'tell',
    read: () => chatThreads(scope, merchantId),
  });
  // Until the first answer the list is empty, so the dots start grey. Just the ids are kept, as
  // the names come with the threads.
  const { value: online = [] } = useReading({
    about,
    every: refreshMs,
    read: async () =>
      (await liveDrivers(scope, merchantId))
        .filter(({ effectiveOnline }) => effectiveOnline)
        .map(({ userId }) => userId),
  });

  const drivers = threads.value ?? [];
  // Falls back to the first thread when nothing is chosen or the chosen driver is no longer
  // listed, and stays undefined for an empty list, which leaves the chat panel out. The choice is
  // then stored during render, which React allows because the condition is false the next time
  // round. With threads A and B and no choice, A is shown and stored; when B writes and the list
  // turns to B, A, the chat stays with A.
  const shown = drivers.find(({ userId }) => userId === chosen) ?? drivers[0];
  // Kept by name: the list comes in another order as soon as somebody writes.
  if (shown && shown.userId !== chosen) choose(shown.userId);

  // Pressing the chip already shown does nothing; for another one the choice is handed to
  // leaveChat as a callback, so the chat changes when that lets it. Comparing driver with shown by
  // reference works because both come from the same array. The key on the chat panel makes React
  // build a new one for each driver, so nothing held in the state of one chat passes into the
  // next.
  return (
    <View style={styles.screen}>
      <SectionHead icon="Chat" onBack={onClose} title="Chat con i Driver" />
      {threads.loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      <ScrollView
        contentContainerStyle={styles.drivers}
        keyboardShouldPersistTaps="handled"
        nestedScrollEnabled
        style={styles.list}
      >
        {drivers.map((driver) => (
          <DriverChip
            driver={driver}
            isChosen={driver === shown}
            isOnline={online.includes(driver.userId)}
            key={driver.userId}
            onPress={() => driver === shown || leaveChat(() => choose(driver.userId))}
          />
        ))}
      </ScrollView>
      <BroadcastForm merchantId={merchantId} onNote={setNote} scope={scope} />
      <Notice {...note} />
      {/* They are read by themselves: over the page it would seem to be said of the message being written. */}
      {threads.failure ? <Notice message={chatReadError(threads.failure)} /> : null}
      {threads.value?.length === 0 ? <Text message="Nessun driver approvato" style={prose} /> : null}
      {shown ? (
        <DriverChatPanel
          driverName={shown.name}
          driverUserId={shown.userId}
          embedded
          key={shown.userId}
          merchantId={merchantId}
          onClose={onClose}
          scope={scope}
          side="pv"
          title={shown.name}
        />
      ) : null}
    </View>
  );
}

type ChipProps = { driver: DriverChatThread; isChosen: boolean; isOnline: boolean; onPress(): void };

/**
 * An unread count of 0 draws no badge, 9 is written as it is, and from 10 on the badge reads '9+',
 * which keeps it narrow. The dot has no words of its own: grey by default, green when online.
 */
function DriverChip({ driver: { name, unread }, isChosen, isOnline, onPress }: ChipProps) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ selected: isChosen }}
      onPress={onPress}
      style={[styles.driver, isChosen && styles.chosen]}
    >
      <View style={[styles.dot, isOnline && styles.online]} />
      <Written
        maxFontSizeMultiplier={1}
        numberOfLines={1}
        style={[styles.name, isChosen && styles.chosenName]}
      >
        {['🛵', name].join(' ')}
      </Written>
      {unread ? (
        <View style={styles.badge}>
          <Text style={styles.unread}>{unread > 9 ? '9+' : String(unread)}</Text>
        </View>
      ) : null}
    </Pressable>
  );
}

/**
 * The order in the style arrays counts: chosen, online and chosenName come after their base style
 * and override its colours. In the list, flexGrow 0 keeps a few chips from taking up spare height,
 * and past 180 the chips scroll.
 */
const styles = StyleSheet.create({
  screen: { gap: space.m },
  /** However many drivers there are, the chat stays near. */
  list: { flexGrow: 0, maxHeight: 180 },
  drivers: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  driver: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.round,
    flexDirection: 'row',
    gap: 6,
    maxWidth: '100%',
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  chosen: solid(colours.accent),
  name: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '600' },
  chosenName: { color: '#fff' },
  dot: { backgroundColor: '#94a3b8', borderRadius: 4, height: 8, width: 8 },
  online: { backgroundColor: '#22c55e' },
  badge: { backgroundColor: '#b91c1c', borderRadius: radius.round, minWidth: 20, paddingHorizontal: 5 },
  unread: { color: '#fff', fontSize: font.small, fontWeight: '800', textAlign: 'center' },
});
