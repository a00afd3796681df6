/*
 * Shows a card with a one-line summary that opens into the whole social panel. The card does its
 * own reading of the social view and derives the summary from it, open or closed. While open, the
 * panel hands its newer views back through onView, and they replace the value of that reading, so
 * the head and the panel say the same. Whether it is open lives in a module-level store, outside
 * the component, and so survives unmounting.
 */
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { createStore, useStore } from '#/core/screen/store';
import { useReading } from '#/core/screen/useReading';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { readSocial } from '../socialView';
import { type LiveSummary, liveSubtitle, liveSummary } from './liveSummary';
import { SocialPanel } from './SocialPanel';

type Props = {
  origin: string;
  getToken: GetToken;
  memberId?: string | null;
  /** A conversation lies over it. */
  isCovered: boolean;
  onOpenChat(conversationId: string): void;
};

/** A card that was left open is found open again, for as long as the app runs. */
const look = createStore({ isOpen: false });

/** What goes on around the member, in one line; pressed, the whole of it. */
export function ChatLiveCard({ origin, getToken, memberId, isCovered, onOpenChat }: Props) {
  const isOpen = useStore(look, (now) => now.isOpen);
  // The value feeds the summary and also decides what an open card shows: the panel once there is
  // a view, a spinner while there is neither view nor failure, and the failure with a retry
  // otherwise. A view that was read earlier keeps the panel in place even when a later reading
  // fails.
  const reading = useReading({
    about: [origin, getToken],
    read: (signal) => readSocial(origin, getToken, signal),
    // Nobody is told that they are unseen while others see them.
    on: onEndedElsewhere,
  });
  const { value: view, failure, loading, read, change } = reading;
  // False during a reading and after a failed one, so the head does not present an old sharing
  // state as the present one.
  const isFresh = !loading && failure === undefined;

  // isOpen is still the value from this render after the store has changed, so the test below it
  // holds when the card has just been closed.
  function toggle() {
    look.change({ isOpen: !isOpen });
    // The sharing may have changed meanwhile.
    if (isOpen) void read();
  }

  return (
    <View style={styles.card}>
      <LiveHead isFresh={isFresh} isOpen={isOpen} onPress={toggle} summary={liveSummary(view)} />
      {!isOpen ? null : view ? (
        <SocialPanel
          actorId={view.accountId}
          getToken={getToken}
          isCovered={isCovered}
          memberId={memberId}
          onOpenChat={onOpenChat}
          onView={(latest) => change(() => latest)}
          origin={origin}
        />
      ) : failure === undefined ? (
        <Spinner accessibilityMessage="Caricamento amici e mappa" />
      ) : (
        <Failure message={apiMessage(failure)} onRetry={() => void read()} />
      )}
    </View>
  );
}

type HeadProps = { isOpen: boolean; isFresh: boolean; summary: LiveSummary; onPress(): void };

/**
 * The count of requests and the sharing dot belong to the closed card; both go when it opens.
 */
function LiveHead({ isOpen, isFresh, summary, onPress }: HeadProps) {
  const { t } = useAppPreferences();
  // The badge shortens what the spoken value gives in full: 9 requests show as "9", 12 show as
  // "9+" but are still read out as 12. With ready false, the line about sharing is left out
  // altogether.
  const { ready, sharing, requests } = summary;
  return (
    <Pressable
      accessibilityMessage={
        isOpen ? 'Chiudi la situazione live' : 'Apri la situazione live: mappa, amici e incontri'
      }
      accessibilityRole="button"
      accessibilityState={{ expanded: isOpen }}
      accessibilityValue={
        requests > 0 && !isOpen ? { text: counted(t, '{count} richieste di amicizia', requests) } : undefined
      }
      onPress={onPress}
      style={styles.head}
    >
      <ShellIcon color={colours.accentText} name="MapPin" size={22} />
      <View style={styles.words}>
        <Text message="Situazione live" style={styles.title} />
        <Text style={smallPrint}>{liveSubtitle(summary, t)}</Text>
        {ready && isFresh && !isOpen ? (
          <View style={styles.sharing}>
            <View style={[styles.dot, sharing && styles.on]} />
            <Text message={sharing ? 'Posizione attiva' : 'Posizione spenta'} style={smallPrint} />
          </View>
        ) : null}
      </View>
      {requests > 0 && !isOpen ? (
        <View style={styles.badge}>
          <Text style={styles.count}>{requests > 9 ? '9+' : String(requests)}</Text>
        </View>
      ) : null}
      <ShellIcon color={colours.muted} name={isOpen ? 'ChevronUp' : 'ChevronDown'} size={20} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 44 },
  words: { flex: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  sharing: { alignItems: 'center', flexDirection: 'row', gap: 6 },
  dot: { backgroundColor: '#6b7280', borderRadius: 4, height: 8, width: 8 },
  on: { backgroundColor: '#22c55e' },
  badge: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 22,
    minWidth: 22,
    paddingHorizontal: 6,
  },
  count: { color: '#fff', fontSize: font.tiny, fontWeight: '800' },
});
