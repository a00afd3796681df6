import { useEffect, useEffectEvent, useRef } from 'react';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { useLatest } from '#/core/screen/useLatest';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { keptRules, meetupCommandStore } from '../keptCommands';
import {
  type MeetupAnswer,
  type MeetupCommand,
  type MeetupStep,
  meetupMessage,
  sendMeetupCommand,
} from '../meetupCommands';
import { type MeetupView, readMeetup } from '../meetups';
import { busyMessage } from '../meetupTimes';

export type Peer = { memberId: string; name: string };

/** An offer made elsewhere on the screen, for the card to send; `done` says that the card has it. */
type HandedOffer = { command: MeetupCommand | null; done(): void };

export type MeetupOptions = {
  origin: string;
  getToken: GetToken;
  /** The account that the commands are kept for. */
  actorId: string;
  /** Nobody sees them now: they are read again afterwards. */
  isCovered?: boolean;
  /** Another number reads the meet-ups again. */
  reload: number;
  offer: HandedOffer;
  /** Those whose names are known. */
  peers: Peer[];
};

/** The member's meet-ups, and the commands about them, each kept until its outcome is known. */
export function useMeetup({ origin, getToken, actorId, isCovered, reload, offer, peers }: MeetupOptions) {
  const { t } = useAppPreferences();
  const reading = useReading<MeetupView>({
    about: [origin, getToken, actorId],
    again: [reload],
    async read(signal, held) {
      const next = await readMeetup(origin, getToken, signal);
      // What was said of a command holds as long as the meet-up stands as it did right after, or can’t be read.
      if (command.outcome === 'unread' || (held && standingOf(next) !== standingOf(held))) command.hush();
      return next;
    },
    every: isCovered ? undefined : 5000,
  });
  const view = reading.value?.state === 'ready' ? reading.value : null;
  const latest = useLatest(view);
  const asked = useRef<string | undefined>(undefined);

  const command = useKeptCommand<MeetupCommand, MeetupCommand, MeetupAnswer>({
    ...keptRules,
    store: meetupCommandStore(origin, actorId),
    send(next) {
      asked.current = next.action === 'offer' ? next.receiverMemberId : undefined;
      return sendMeetupCommand(origin, getToken, next);
    },
    message(failure) {
      // Before the meet-ups were read, nobody knows whose is in the way.
      if (codeOf(failure) !== 'MEETUP_BUSY' || !latest.current) return meetupMessage(failure);
      const name = peers.find(({ memberId }) => memberId === asked.current)?.name;
      return busyMessage(latest.current.live, name, Date.now(), t);
    },
    refresh: () => reading.refresh(),
    tell({ confirmed, message }) {
      if (!confirmed) tellElsewhere(getToken, t, 'Incontri', message);
    },
  });

  const isFree = !command.busy && command.pending === null;
  const isAnswered = command.ready || command.message !== '';
  const take = useEffectEvent(() => {
    const { command: offered, done } = offer;
    if (!offered) return;
    done();
    if (isFree) void command.send(offered);
  });
  // What the phone keeps comes first.
  useEffect(() => {
    if (offer.command && isAnswered) take();
  }, [offer.command, isAnswered]);

  return {
    view,
    command,
    isFree,
    readAgain() {
      command.hush();
      return reading.refresh();
    },
    step(id: string, what: MeetupStep) {
      if (isFree) void command.send({ ...what, connectionId: id, requestKey: newChatKey() });
    },
  };
}

const standingOf = ({ live }: MeetupView) => live && `${live.id} ${live.status} ${live.myDone}`;
