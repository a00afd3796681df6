import type { ReactNode } from 'react';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { KeptNote } from '#/ui/KeptNote';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { colours, font, smallPrint, space } from '#/ui/theme';
import type { Place } from '../distance';
import type { Meetup, PastMeetup } from '../meetups';
import { offerLabels } from '../offers';
import { LiveMeetup } from './LiveMeetup';
import { PastContacts } from './PastContacts';
import { type MeetupOptions, type Peer, useMeetup } from './useMeetup';
import { bothPoints, useRoadRoute } from './useRoadRoute';

type Props = MeetupOptions & {
  /** The member's own id: without it nobody can be blocked. */
  memberId?: string | null;
  onOpenChat?(conversationId: string): void;
  /** What stands in the card's middle: a map, which draws the way between the two, and can have them read again. */
  between(route: readonly Place[] | null, readAgain: () => Promise<unknown>): ReactNode;
};

/** The member's meet-up with all that can be done about it, and whom they have met. */
export function MeetupCard({ memberId, onOpenChat, between, ...options }: Props) {
  const { view, command, isFree, readAgain, step } = useMeetup(options);
  const { origin, getToken, peers } = options;
  const points = bothPoints(view?.live);
  const road = useRoadRoute(points);
  const justChanged = useJustChanged(view?.live?.status ?? '', 500);
  // An offer may come from a pin far down the map; what becomes of it is told here.
  const top = usePageTop(options.reload);
  const { live = null, history = [] } = view ?? {};
  return (
    <View ref={top} style={styles.all}>
      <Notice kind={command.outcome === 'unread' ? 'info' : 'error'} message={command.message} />
      <KeptNote
        command={command}
        message="Operazione salvata sul telefono, non ancora confermata."
        resend="Riprova"
      />
      {live ? (
        <LiveMeetup
          disabled={!isFree || justChanged}
          meetup={live}
          memberId={memberOf(live, history, peers)}
          onOpenChat={onOpenChat}
          onStep={(what) => step(live.id, what)}
          road={road}
        />
      ) : null}
      {between(points && (road?.points ?? [points.mine, points.other]), readAgain)}
      {view ? (
        <PastContacts
          getToken={getToken}
          history={history}
          memberId={memberId}
          onChanged={readAgain}
          onOpenChat={onOpenChat}
          origin={origin}
        />
      ) : null}
      {live || history.length === 0 ? null : <History entries={history.slice(0, 5)} />}
    </View>
  );
}

/** Whose photo to show, where the meet-up itself does not say. */
function memberOf({ otherMemberId, otherName }: Meetup, history: PastMeetup[], peers: Peer[]) {
  return (
    otherMemberId ??
    history.find((entry) => entry.otherName === otherName && entry.otherMemberId)?.otherMemberId ??
    peers.find(({ name }) => name === otherName)?.memberId
  );
}

const outcomes = {
  completed: 'Completato',
  rejected: 'Rifiutato',
  cancelled: 'Annullato',
  expired: 'Scaduto',
};

function History({ entries }: { entries: PastMeetup[] }) {
  return (
    <View style={styles.history}>
      <Text accessibilityRole="header" message="Storico offerte" style={styles.heading} />
      {entries.map(({ id, otherName, offerType, status, pointsAwarded }) => (
        <Text key={id} style={smallPrint}>
          {otherName} · <Text message={offerLabels[offerType]} /> · <Text message={outcomes[status]} />
          {pointsAwarded ? <Text message=" · +{points} punti" values={{ points: pointsAwarded }} /> : null}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  all: { gap: space.m },
  history: { gap: space.xs },
  heading: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
