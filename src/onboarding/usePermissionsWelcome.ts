/*
 * Decides once per user whether to show the permissions welcome, from a stored flag and the
 * current permissions.
 */
import { useReading } from '#/core/screen/useReading';
import { getItem, setItem } from '#/platform/secureStorage';
import { needsPermissionsWelcome, permissionsAskedKey, readPermissions } from './permissions';

async function decide(user: string): Promise<boolean> {
  // An unreadable flag counts as not asked, whereas a failure to read the permissions hides the
  // welcome.
  const flag = await getItem(permissionsAskedKey(user)).catch(() => null);
  return needsPermissionsWelcome({ asked: !!flag, ...(await readPermissions()) });
}

/** Whether this person should see the permissions welcome; undefined while that is being found out. */
export function usePermissionsWelcome(user?: string) {
  const { value, change } = useReading({
    about: [user],
    read: user ? () => decide(user).catch(() => false) : undefined,
  });
  return {
    show: user ? value : false,
    finish() {
      // A failed write is ignored, so the welcome still closes now.
      if (user) setItem(permissionsAskedKey(user), '1').catch(() => {});
      change(() => false);
    },
  };
}
