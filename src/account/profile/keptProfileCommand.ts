import { inOrder } from '#/core/kept/inOrder';
import { type PersonalProfileCommand, personalProfileCommand } from '#/onboarding/personalProfile';
import { deleteItem, getItem, setItem } from '#/platform/secureStorage';

/** A change of the profile stays on the phone from before its first sending until the service has answered. */
const longest = 12_000;
const storage = inOrder();

function keyOf(origin: string, accountId: string): string {
  const scope = `${origin}.${accountId}`.replace(/[^A-Za-z0-9._-]/g, '_');
  return `zefo.personal-profile.${scope.slice(0, 200)}`;
}

export async function persistPersonalProfilePending(
  origin: string,
  accountId: string,
  command: PersonalProfileCommand,
): Promise<void> {
  const written = JSON.stringify(personalProfileCommand(command));
  if (written.length > longest) throw new Error('INVALID_SAVED_COMMAND');
  await storage(() => setItem(keyOf(origin, accountId), written));
}

/** The change that waits for its answer, or null. One that can't be read any more is dropped. */
export function restorePersonalProfilePending(
  origin: string,
  accountId: string,
): Promise<PersonalProfileCommand | null> {
  return storage(async () => {
    const key = keyOf(origin, accountId);
    const stored = await getItem(key);
    if (stored === null) return null;
    const command = readable(stored);
    if (!command) await deleteItem(key);
    return command;
  });
}

function readable(stored: string): PersonalProfileCommand | null {
  if (stored.length > longest) return null;
  try {
    return personalProfileCommand(JSON.parse(stored));
  } catch {
    return null;
  }
}

export function clearPersonalProfilePending(origin: string, accountId: string): Promise<void> {
  return storage(() => deleteItem(keyOf(origin, accountId)));
}
