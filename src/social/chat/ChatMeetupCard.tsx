/*
 * Shows the live meet-up with the other person of a chat and lets the member answer, cancel or
 * finish it. A reading repeated every five seconds supplies the view, and the card appears if its
 * live meet-up is with this person. Each button sends a step, whose success is judged by the reply
 * or by a fresh look at the service, and then the view is read again. The id of the meet-up last
 * shown is remembered after it is gone from the live place, so that its entry in the history can
 * be told as an ending for eight seconds.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { doneOrFound } from '#/core/requests/mayBeDone';
import { newChatKey } from '#/core/requests/requestKey';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { useLatest } from '#/core/screen/useLatest';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { NativeNetworkMap } from '../map/NativeNetworkMap';
import { DistanceLine } from '../meetup/DistanceLine';
import { CancelLink, DoneButton, MeetupBox, MeetupHead, OfferButtons } from '../meetup/LiveMeetup';
import { bothPoints, useRoadRoute } from '../meetup/useRoadRoute';
import { type MeetupAnswer, type MeetupStep, meetupMessage, sendMeetupCommand } from '../meetupCommands';
import { type Meetup, type MeetupView, type PastMeetup, readMeetup } from '../meetups';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The other one of the chat. */
  otherMemberId: string;
  /** The chat's. */
  title: string;
  myMemberId: string | null;
  /** The meet-up of the two is another one now, has gone on, or is over. */
  onChanged(): void;
};

/** The meet-up with the other one of a chat, while there is one. */
export function ChatMeetupCard({ origin, getToken, otherMemberId, title, myMemberId, onChanged }: Props) {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();
  /** A failure is told as long as the meet-up stands as it did. */
  const [message, setMessage] = useState<Said>({ about: '', text: '' });
  /** The last one that was shown: its end is told. */
  const [followed, follow] = useState<string | null>(null);
  // Closed at first, so the map is drawn and a road asked for only when the member opens it.
  const [showsMap, setShowsMap] = useState(false);
  // By meet-up and step: what failed is known to the service by its key, should it be done again.
  const keys = useRef(new Map<string, string>());
  // Rests while a step is under way; the step makes its own readings, and the polling goes on
  // after it.
  const { value: view, refresh } = useReading({
    about: [origin, getToken],
    read: (signal) => readMeetup(origin, getToken, signal),
    every: 5000,
    enabled: !busy,
  });
  const live = view?.state === 'ready' ? view.live : null;
  // The view holds one live meet-up, which may be with somebody else. In that case this chat shows
  // no card.
  const meetup = live && isWith(live, otherMemberId, title) ? live : null;
  const points = bothPoints(meetup);
  // With the map closed it gets null instead of points, so no road is worked out for a map that
  // nobody sees.
  const road = useRoadRoute(showsMap ? points : null);

  // Feeds the disabled state below. When pending turns active, the offer's buttons give way to
  // others in the same box, and a tap meant for the old ones could hit the new.
  const justChanged = useJustChanged(meetup?.status ?? '', 500);
  // Sets state while rendering, which React answers by rendering again at once; the comparison of
  // ids stops that from looping. It is not cleared when the meet-up vanishes, because the ending
  // is looked up by it.
  if (meetup && meetup.id !== followed) follow(meetup.id);
  // Calls the newest onChanged without making it a dependency. A parent that passes a fresh
  // function at each render would otherwise be told at each render. The effect also runs once on
  // mounting, even with no meet-up.
  const tell = useEffectEvent(onChanged);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another meet-up, or stage of it, is the change
  useEffect(() => tell(), [meetup?.id, meetup?.status]);

  // The meet-up is the one that was on screen when the button was pressed. Its id names the
  // target, the rest gives the stage that a failure belongs to.
  async function send({ id, ...before }: Meetup, step: MeetupStep, leaving: AbortSignal) {
    const say = (text: string, over?: string) => setMessage({ about: id, text, over });
    say('');
    // Contains the whole step, so accepting and rejecting the same meet-up have different keys,
    // while accepting it twice finds the same one.
    const place = `${id}:${JSON.stringify(step)}`;
    const requestKey = keys.current.get(place) ?? newChatKey();
    keys.current.set(place, requestKey);
    const command = { ...step, connectionId: id, requestKey };
    // Keeps this bare form where the reply is lost and only the look confirms the step; noteOf
    // then finds no completed in it.
    let answer: MeetupAnswer = { action: step.action };
    const sending = sendMeetupCommand(origin, getToken, command).then((reply) => {
      answer = reply;
    });
    // Has a signal of its own that nothing aborts, so the check can finish even after the card has
    // gone.
    const look = () => readMeetup(origin, getToken, new AbortController().signal);
    try {
      await doneOrFound(sending, look, (now) => isDone(step, now, id));
      // Dropped only after success. After a failure the key stays, so another press repeats the
      // same request instead of making a new one.
      keys.current.delete(place);
      say(noteOf(step, answer));
      await refresh();
    } catch (failure) {
      // Bound to the stage before the step: a failure told at "pending false" disappears once the
      // meet-up reads "active false". Notes of success carry no stage and last through such a
      // change.
      say(meetupMessage(failure), stageOf(before));
      if (leaving.aborted) tellElsewhere(getToken, t, 'Incontri', meetupMessage(failure));
    }
  }

  if (!meetup) {
    // Looks for the followed meet-up alone, so older entries of the history are not announced when
    // a chat is opened.
    const ended = view?.history.find(({ id }) => id === followed);
    return ended ? <Ending onRead={() => follow(null)} status={ended.status} /> : null;
  }
  const stage = stageOf(meetup);
  const actions = {
    disabled: busy || justChanged,
    onStep: (step: MeetupStep) => void run((leaving) => send(meetup, step, leaving)),
  };
  return (
    <ScrollView contentContainerStyle={styles.place} keyboardShouldPersistTaps="handled" style={styles.room}>
      <MeetupBox isActive={meetup.status === 'active'}>
        <MeetupHead meetup={meetup} memberId={otherMemberId} />
        {meetup.status === 'pending' ? (
          <>
            {meetup.role === 'offerer' ? (
              <Text
                message="L’offerta scade dopo 30 minuti senza risposta e i NB tornano disponibili."
                style={smallPrint}
              />
            ) : null}
            <OfferButtons {...actions} meetup={meetup} />
          </>
        ) : (
          <>
            <TextLink
              expanded={showsMap}
              message={showsMap ? 'Nascondi mappa live' : 'Mostra mappa live'}
              onPress={() => setShowsMap(!showsMap)}
            />
            {showsMap && points ? (
              <NativeNetworkMap
                bare
                data={mapOf(points, { id: otherMemberId, name: meetup.otherName }, myMemberId)}
                height={190}
                mode="social"
                route={road?.points}
              />
            ) : null}
            {showsMap ? <DistanceLine points={points} road={road} /> : null}
            <DoneButton {...actions} meetup={meetup} />
            <CancelLink {...actions} />
          </>
        )}
        {message.text && message.about === meetup.id && (message.over ?? stage) === stage ? (
          <Text accessibilityRole="alert" message={message.text} style={styles.message} />
        ) : null}
      </MeetupBox>
    </ScrollView>
  );
}

/**
 * Worded without saying who acted, since both members read the same text.
 */
const endings: Record<PastMeetup['status'], string> = {
  completed: '🎉 Incontro completato!',
  rejected: 'Offerta rifiutata',
  cancelled: 'Connessione annullata',
  expired: 'L’offerta è scaduta (30 minuti senza risposta).',
};

const endingMs = 8000;

/** Tells both how their meet-up ended, whoever of them ended it. */
function Ending({ status, onRead }: { status: PastMeetup['status']; onRead(): void }) {
  // The parent passes a new onRead at each render. As a dependency it would restart the eight
  // seconds, and with a reading every five seconds the ending might stay for good.
  const read = useLatest(onRead);
  useEffect(() => {
    const timer = setTimeout(() => read.current(), endingMs);
    return () => clearTimeout(timer);
  }, [read]);
  return (
    <View style={styles.place}>
      <MeetupBox>
        <Text accessibilityRole="alert" message={endings[status]} style={styles.message} />
      </MeetupBox>
    </View>
  );
}

/**
 * The text is about one meet-up by its id. Where over is given, it holds only while the stage is
 * still that one.
 */
type Said = { about: string; text: string; over?: string };
/**
 * Joins the two things that move a meet-up on: marking one's own part done turns "active false"
 * into "active true", though the status is the same.
 */
const stageOf = ({ status, myDone }: Pick<Meetup, 'status' | 'myDone'>) => `${status} ${myDone}`;

/** Whether a meet-up stands as the step wanted it. The other one may have ended it meanwhile. */
function isDone(step: MeetupStep, { live, history }: MeetupView, id: string): boolean {
  // Searches the live place and the history, as a step may have moved the meet-up from one to the
  // other. If it is in neither, now is undefined and the step counts as not done.
  const now = [live, ...history].find((meetup) => meetup?.id === id);
  switch (step.action) {
    case 'respond':
      return now?.status === (step.accept ? 'active' : 'rejected');
    case 'cancel':
      return now?.status === 'cancelled';
    case 'done':
      // The first to confirm finds it still live with the own mark set; the second finds it
      // completed in the history. Both count as done.
      return now?.status === 'completed' || (live?.id === id && live.myDone);
  }
}

/** Where the service does not say who it is with, the name tells. */
function isWith(meetup: Meetup, memberId: string, title: string): boolean {
  return meetup.otherMemberId ? meetup.otherMemberId === memberId : meetup.otherName === title;
}

function noteOf(step: MeetupStep, { completed }: MeetupAnswer): string {
  switch (step.action) {
    case 'respond':
      return step.accept ? 'Connessione avviata! 🎉' : 'Offerta rifiutata';
    case 'cancel':
      return 'Connessione annullata';
    case 'done':
      // Anything but a plain true, a missing value included, reads as still waiting for the other.
      return completed === true ? '🎉 Incontro completato!' : 'Fatto! In attesa che l’altro confermi...';
  }
}

function mapOf(
  { mine, other }: NonNullable<ReturnType<typeof bothPoints>>,
  { id, name }: { id: string; name: string },
  myMemberId: string | null,
) {
  // Fills the shape of the network map with just two members and no stores. The fallback id "me"
  // keeps the own point apart from the other where the member's id is unknown.
  return {
    exportedAt: null,
    stores: [],
    members: [
      { ...mine, id: myMemberId ?? 'me', name: 'Tu', level: 0, self: true },
      { ...other, id, name, level: 1, self: false },
    ],
  };
}

const styles = StyleSheet.create({
  /** Leaves some to the messages, though the phone is small and its keyboard up. */
  room: { flexGrow: 0, flexShrink: 1, maxHeight: '75%' },
  place: { padding: space.s },
  message: { color: colours.text, fontSize: font.small, fontWeight: '600' },
});
