import { isRefusedForGood, personalCommandStore, personalRules } from '#/core/kept/personalCommands';
import { isTurnedAway } from '#/core/requests/mayBeDone';
import { meetupCommand } from './meetupCommands';
import { keptFriendCommand } from './socialCommands';

/** Of the commands of friends and meet-ups, only the service's own refusal lets one go by itself. */
export const keptRules = {
  ...personalRules,
  isFinal: (failure: unknown, again: boolean) => (isTurnedAway(failure) ? !again : isRefusedForGood(failure)),
};

/** Where the phone keeps an account's command until the service has answered: one to a friend, one about a meet-up. */
export const friendCommandStore = personalCommandStore('personal-social', keptFriendCommand);
export const meetupCommandStore = personalCommandStore('personal-meetup', meetupCommand);
