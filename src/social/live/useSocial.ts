import { useState } from 'react';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { friendCommandStore, keptRules } from '../keptCommands';
import type { MeetupCommand } from '../meetupCommands';
import type { OfferType } from '../offers';
import { presenceFor } from '../presence';
import { type FriendCommand, type SocialAnswer, sendSocialCommand, socialMessage } from '../socialCommands';
import { readSocial } from '../socialView';

export type SocialOptions = {
  origin: string;
  getToken: GetToken;
  /** The account of the social view. */
  actorId: string;
  /** Nobody sees it now: it is read again afterwards. */
  isCovered?: boolean;
};

type Options = SocialOptions & {
  /** An offer waits for the meet-up card. */
  onOffer(): void;
};

type FriendAction = FriendCommand extends infer C
  ? C extends unknown
    ? Omit<C, 'requestKey'>
    : never
  : never;

/** Friends and the people around, the commands to them, and an offer on its way to the meet-up card. */
export function useSocial({ origin, getToken, actorId, isCovered, onOffer }: Options) {
  const { t } = useAppPreferences();
  const [offer, setOffer] = useState<MeetupCommand | null>(null);
  const [offers, setOffers] = useState(0);
  const [isHeld, setIsHeld] = useState(false);

  const reading = useReading({
    about: [origin, getToken, actorId],
    async read(signal) {
      const view = await readSocial(origin, getToken, signal);
      // A refusal was about what showed before.
      command.hush();
      return view;
    },
    // A command whose outcome is open stands on what was shown when it was given.
    every: isHeld || isCovered ? undefined : 60_000,
    on: isHeld ? [] : presenceFor(origin, actorId, getToken).subscribe,
  });

  const command = useKeptCommand<FriendCommand, FriendCommand, SocialAnswer>({
    ...keptRules,
    store: friendCommandStore(origin, actorId),
    send: (next) => sendSocialCommand(origin, getToken, next),
    message: socialMessage,
    refresh: () => reading.refresh(),
    tell({ confirmed, message }) {
      if (!confirmed) tellElsewhere(getToken, t, 'Amici', message);
    },
  });
  const isPending = command.pending !== null;
  if (isPending !== isHeld) setIsHeld(isPending);

  const busy = reading.loading || command.busy;
  const isFree = !busy && !isPending;
  return {
    reading,
    command,
    busy,
    /** Friends may be asked and answered. */
    isFree,
    canOffer: isFree && offer === null,
    /** For the meet-up card, which sends it. */
    offer: {
      command: offer,
      done() {
        setOffer(null);
        setOffers((count) => count + 1);
      },
    },
    /** How many offers the meet-up card has taken. */
    offers,
    act(action: FriendAction) {
      if (isFree) void command.send({ ...action, requestKey: newChatKey() } as FriendCommand);
    },
    offerTo(memberId: string, offerType: OfferType) {
      command.hush();
      setOffer({ requestKey: newChatKey(), action: 'offer', receiverMemberId: memberId, offerType });
      onOffer();
    },
  };
}

export type Social = ReturnType<typeof useSocial>;
