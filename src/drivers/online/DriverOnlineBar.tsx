/*
 * Shows a driver's standing at one store in a compact bar: the online switch, the store with its
 * sharing state, the chat with its unread count, and notes on what went wrong. useDriverOnline
 * holds the standing, the command under way and the sharing; the bar decides which of its actions
 * a press means. The one sharing state is told in two places, good news beside the store's name
 * and trouble on a line below. The unread count has its own reading, apart from the driver's
 * standing.
 */
import { useState } from 'react';
import { dateFormatter } from '#/core/formats/formatter';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { CountBadge } from '#/ui/CountBadge';
import { DamagedNote } from '#/ui/DamagedNote';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Failure, Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { SwitchRow } from '#/ui/SwitchRow';
import { colours, font, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { onChatRead, storeChat } from '../chat/storeChat';
import { driverReadMessage } from '../lifecycle/driverMessages';
import { DisclosureCard } from './DisclosureCard';
import { KeptDriverCommand } from './KeptDriverCommand';
import type { SharingState } from './useDriverLocationSharing';
import { useDriverOnline } from './useDriverOnline';

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  merchantName: string;
  /** Lets the driver go to another store, when they have several. */
  onStores?(): void;
  onAvailability(): void;
  onChat(): void;
};

/** Online or not, where the store sees the driver, and the way to its chat. One for each driver and store. */
export function DriverOnlineBar({ onAvailability, onChat, onStores, merchantName, ...place }: Props) {
  const { t } = useAppPreferences();
  const { origin, getToken, actorId, merchantId } = place;
  const online = useDriverOnline({ origin, actorId, merchantId, manager: false }, getToken);
  const { command, reading, status, isOnline, accepted } = online;
  const label = isOnline ? 'Online e disponibile' : 'Offline';
  // While accepted is 'unknown', a press couldn't tell whether the disclosure has to come first,
  // so the switch stays locked until that is known.
  const busy = command.busy || !command.ready || accepted === 'unknown';
  // Pending alone isn't enough for the card that offers to resume: a command still marked fresh is
  // left out.
  const kept = command.pending !== null && !command.fresh;

  // The order of the cases matters. A pending command is resumed before anything new begins, so a
  // press never starts a second one beside it. Then an offline driver who hasn't accepted gets the
  // disclosure instead of going online. Going offline needs no disclosure.
  function press() {
    if (!status || busy) return;
    if (command.pending) void online.resume();
    else if (!isOnline && accepted !== 'yes') online.disclose(true);
    else if (isOnline) void online.goOffline();
    else void online.goOnline();
  }

  // A pending command is left to the card for kept ones, and a done one shows in the switch
  // itself. What remains here are the messages of commands that ended some other way.
  const said = command.pending || command.outcome === 'done' ? '' : command.message;
  // Without 'setOnline' among the allowed actions, and also while no status has been read, a
  // button to the availability page stands in for the switch. A failed reading silences the
  // command's message, so that two complaints don't stand at once.
  return (
    <View style={styles.bar}>
      {status?.allowedActions.includes('setOnline') ? (
        <View style={[styles.line, busy && styles.off]}>
          <View style={[styles.dot, isOnline && styles.green]} />
          <View style={styles.whole}>
            <SwitchRow disabled={busy} label={label} on={isOnline} onPress={press} spoken={t(label)} />
          </View>
        </View>
      ) : (
        <Button kind="quiet" message="Disponibilità e candidatura" onPress={onAvailability} />
      )}
      <View style={styles.line}>
        <Store name={merchantName} onPress={onStores} sharing={online.sharing} />
        <ChatButton onPress={onChat} {...place} />
      </View>
      <PositionTrouble state={online.sharing} />
      {online.isDisclosing ? (
        <DisclosureCard
          busy={busy}
          onAccept={() => void online.accept()}
          onLater={() => online.disclose(false)}
        />
      ) : null}
      {kept ? <KeptDriverCommand command={command} onResume={() => void online.resume()} /> : null}
      <Failure
        message={reading.failure ? driverReadMessage(reading.failure) : ''}
        onRetry={() => void reading.read()}
      />
      <Notice message={reading.failure ? '' : said} />
      <DamagedNote command={command} />
    </View>
  );
}

type StoreProps = { name: string; sharing: SharingState; onPress?(): void };

/**
 * SharedSince is mounted only in the state 'sharing'. When an error interrupts the sharing and it
 * then recovers, the element is mounted anew and shows the later time.
 */
function Store({ name, sharing, onPress }: StoreProps) {
  const content = (
    <>
      <ShellIcon color={colours.muted} name="MapPin" size={18} />
      <View style={styles.words}>
        <Text numberOfLines={1} style={styles.store}>
          {name}
        </Text>
        {sharing === 'sharing' ? <SharedSince /> : null}
        {sharing === 'asking' ? <Text message="Attivazione GPS..." style={smallPrint} /> : null}
      </View>
      {onPress ? <ShellIcon color={colours.muted} name="ChevronDown" size={18} /> : null}
    </>
  );
  // With nowhere else to go this is a plain view, so a screen reader doesn't announce a button
  // that does nothing.
  if (!onPress) return <View style={styles.place}>{content}</View>;
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.place}>
      {content}
    </Pressable>
  );
}

type ChatProps = Pick<Props, 'origin' | 'getToken' | 'actorId' | 'merchantId'> & { onPress(): void };

function ChatButton({ origin, getToken, actorId, merchantId, onPress }: ChatProps) {
  const { t } = useAppPreferences();
  // Until the first reading arrives, and when there is no chat with the store, the count is 0. The
  // reading repeats every 60,000 ms, and onChatRead is handed in so that reading the chat can
  // refresh the count.
  const { value: unread = 0 } = useReading({
    about: [origin, actorId, merchantId],
    read: async () => (await storeChat({ origin, getToken, actorId }, merchantId))?.unread ?? 0,
    every: 60_000,
    onReturn: 0,
    on: onChatRead,
  });
  // The spoken label carries the number, since the badge alone may not be read out: 3 unread
  // messages give the counted phrase, 0 gives just the word for the chat.
  return (
    <Pressable
      accessibilityLabel={unread > 0 ? counted(t, 'Chat, {count} non letti', unread) : t('Chat')}
      accessibilityRole="button"
      onPress={onPress}
      style={styles.chat}
    >
      <ShellIcon color={colours.text} name="Chat" size={18} />
      <Text message="Chat" style={styles.chatText} />
      <CountBadge count={unread} />
    </Pressable>
  );
}

/**
 * Partial, because 'sharing', 'asking' and 'off' are no trouble. The first two are told beside the
 * store's name, and 'off' isn't mentioned at all.
 */
const troubles: Partial<Record<SharingState, string>> = {
  'foreground-only':
    'Posizione condivisa solo con l’app aperta: per lo schermo spento consenti “Sempre” nelle impostazioni.',
  denied: 'Permesso posizione negato: il punto vendita ti vede senza posizione.',
  error: 'Posizione non inviata: riprovo automaticamente.',
};

function PositionTrouble({ state }: { state: SharingState }) {
  const trouble = troubles[state];
  return trouble ? <Text message={trouble} style={smallPrint} /> : null;
}

/**
 * Built once when the module loads, not on each render.
 */
const timeOfDay = dateFormatter({ hour: '2-digit', minute: '2-digit' });

/** Mounted when sharing begins, and so knows since when. */
function SharedSince() {
  // Date.now is handed over without being called, so React calls it at the first render and keeps
  // that value. Later renders of the bar don't move the time.
  const [since] = useState(Date.now);
  return (
    <View style={styles.since}>
      <ShellIcon color={colours.good} name="Navigation" size={13} />
      <Text message="GPS attivo" style={styles.shared} />
      <Text style={smallPrint}>{`· ${timeOfDay(since)}`}</Text>
    </View>
  );
}

/**
 * In the style arrays the later entry wins: green replaces only the ground of dot and keeps its
 * size and shape, and off dims the whole line while presses are ignored.
 */
const styles = StyleSheet.create({
  bar: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.s, padding: space.m },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  off: { opacity: 0.5 },
  whole: { flex: 1 },
  dot: { backgroundColor: '#64748b', borderRadius: radius.round, height: 12, width: 12 },
  green: { backgroundColor: '#16a06f' },
  place: { alignItems: 'center', flex: 1, flexDirection: 'row', gap: space.s, minHeight: 44 },
  words: { flexShrink: 1 },
  store: { color: colours.text, fontSize: font.body, fontWeight: '600' },
  since: { alignItems: 'center', flexDirection: 'row', gap: space.xs },
  chat: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 44,
    paddingHorizontal: space.m,
  },
  chatText: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  shared: { color: colours.good, fontSize: font.small, fontWeight: '700' },
});
