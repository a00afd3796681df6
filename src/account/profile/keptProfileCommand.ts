import { keptValue } from '#/core/kept/keptValue';
import { personalKey } from '#/core/kept/personalKey';
import { type PersonalProfileCommand, personalProfileCommand } from '#/onboarding/personalProfile';

/** A change of the profile stays on the phone from before its first sending until the service has answered. */
const kept = (origin: string, accountId: string) =>
  keptValue(personalKey('personal-profile', origin, accountId), {
    parse: (text) => personalProfileCommand(JSON.parse(text)),
    most: 12_000,
    unreadable: 'goes',
  });

export function persistPersonalProfilePending(
  origin: string,
  accountId: string,
  command: PersonalProfileCommand,
): Promise<void> {
  return kept(origin, accountId).write(command);
}

/** The change that waits for its answer, or null. */
export function restorePersonalProfilePending(
  origin: string,
  accountId: string,
): Promise<PersonalProfileCommand | null> {
  return kept(origin, accountId).read();
}

export function clearPersonalProfilePending(origin: string, accountId: string): Promise<void> {
  return kept(origin, accountId).clear();
}
