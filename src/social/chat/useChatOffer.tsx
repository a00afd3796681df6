/*
 * Supplies a chat with the button and the tray for offering a meet-up, and keeps what they show
 * for one peer at a time. An offer is sent, checked by a reading where its answer is in doubt, and
 * ends in a note or an error. The note goes by itself after 3.5 seconds; the error stays until the
 * tray is toggled or closed, another offer begins, hush is called or the peer changes.
 */
import { type ReactNode, useEffect, useState } from 'react';
import { playChatInvite } from '#/core/pushes/chatSounds';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { doneOrFound, mayBeDone } from '#/core/requests/mayBeDone';
import { newChatKey } from '#/core/requests/requestKey';
import { useLatest } from '#/core/screen/useLatest';
import { useOneAction } from '#/core/screen/useOneAction';
import { filled, type Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { meetupMessage, sendMeetupCommand } from '../meetupCommands';
import { type MeetupView, readMeetup } from '../meetups';
import { busyMessage } from '../meetupTimes';
import type { OfferType } from '../offers';
import { OfferToggle, OfferTray } from './OfferTray';

const noteMs = 3500;

type Tray = { isOpen: boolean; note: string; error: string };
const closed: Tray = { isOpen: false, note: '', error: '' };

export type ChatOffer = {
  button: ReactNode;
  tray: ReactNode;
  /** Takes back why the last offer failed. */
  hush(): void;
};

/** The ways to offer the other one of a chat a meet-up, for the place where messages are written. */
export function useChatOffer(origin: string, getToken: GetToken, peerMemberId: string | null): ChatOffer {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();
  const [{ peer, ...tray }, setTray] = useState({ ...closed, peer: peerMemberId });
  // Resets while rendering, so that the texts of one chat are not painted in the next. After it
  // the two ids are equal, which ends the repetition.
  if (peer !== peerMemberId) setTray({ ...closed, peer: peerMemberId });
  const { isOpen, note, error } = tray;

  // Runs anew when the note's text changes; the cleanup stops the old timer, which could otherwise
  // wipe a newer note too early.
  useEffect(() => {
    if (!note) return;
    const timer = setTimeout(() => setTray((now) => ({ ...now, note: '' })), noteMs);
    return () => clearTimeout(timer);
  }, [note]);

  // Read after the waiting in send, whose own receiver is still the peer from the moment of the
  // press.
  const shownPeer = useLatest(peerMemberId);
  /** Nothing is said in another chat than the one it is about. */
  const say = (about: string, changes: Partial<Tray>) =>
    setTray((now) => (now.peer === about ? { ...now, ...changes } : now));

  async function send(receiver: string, offerType: OfferType, leaving: AbortSignal) {
    say(receiver, { note: '', error: '' });
    // Made again it is another offer: the service takes no second one while the first stands.
    const requestKey = newChatKey();
    const command = { requestKey, action: 'offer', receiverMemberId: receiver, offerType } as const;
    const sending = sendMeetupCommand(origin, getToken, command);
    const look = () => readMeetup(origin, getToken, new AbortController().signal);
    // All three must fit. A standing offer of another kind to the same person, or one that this
    // person made, does not prove that this offer arrived.
    const isOffered = ({ live }: MeetupView) =>
      live?.otherMemberId === receiver && live.role === 'offerer' && live.offerType === offerType;
    try {
      // Splits failures in two: one that rules out success is thrown on at once, one that leaves
      // it open is settled by looking.
      await sending.catch((failure) => {
        // A refusal may be about the same offer, made before.
        if (!mayBeDone(failure)) throw failure;
        return doneOrFound(sending, look, isOffered);
      });
      // The sound is played once the offer is known to stand, and its result becomes part of the
      // note.
      say(receiver, { isOpen: false, note: invited(playChatInvite(), t) });
    } catch (failure) {
      // May read the meet-up first, so the error can appear a little after the refusal.
      const error = await refusalText(failure, look, t);
      say(receiver, { error });
      // The tray drops a text about a peer it no longer shows, so after a change of chat it has to
      // be told in another way.
      const hasLeft = leaving.aborted || shownPeer.current !== receiver;
      if (hasLeft) tellElsewhere(getToken, t, 'Offri un incontro', error);
    }
  }

  const hush = () => setTray((now) => ({ ...now, error: '' }));
  // Stands after all hooks, as React needs the same ones at each render, with or without a peer.
  if (peerMemberId === null) return { button: null, tray: null, hush };
  return {
    hush,
    button: <OfferToggle isOpen={isOpen} onPress={() => say(peerMemberId, { isOpen: !isOpen, error: '' })} />,
    tray:
      isOpen || note || error ? (
        <OfferTray
          busy={busy}
          error={error}
          isOpen={isOpen}
          note={note}
          onClose={() => say(peerMemberId, { isOpen: false, error: '' })}
          onOffer={(type) => void run((leaving) => send(peerMemberId, type, leaving))}
        />
      ) : null,
  };
}

function invited(problem: string | null, t: Translate): string {
  const text = t('Invito inviato! Lo vedi attivo in Chat, nella scheda “Situazione live”.');
  return problem === null ? text : `${text} ${filled(t('Suono non disponibile ({problem}).'), { problem })}`;
}

async function refusalText(failure: unknown, look: () => Promise<MeetupView>, t: Translate): Promise<string> {
  if (codeOf(failure) !== 'MEETUP_BUSY') return meetupMessage(failure);
  // Being busy is explained by the meet-up that is in the way, which takes a fresh reading. If
  // that fails as well, the general text for the refusal is used, so the caller still gets
  // something to show.
  return look().then(
    ({ live }) => busyMessage(live, undefined, Date.now(), t),
    () => meetupMessage(failure),
  );
}
