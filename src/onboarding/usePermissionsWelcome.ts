import { useEffect, useState } from 'react';
import { getItem, setItem } from '#/platform/secureStorage';
import { needsPermissionsWelcome, permissionsAskedKey, readPermissions } from './permissions';

async function decide(user: string): Promise<boolean> {
  const flag = await getItem(permissionsAskedKey(user)).catch(() => null);
  return needsPermissionsWelcome({ asked: !!flag, ...(await readPermissions()) });
}

/** Whether this person should see the permissions welcome; undefined while that is being found out. */
export function usePermissionsWelcome(user?: string) {
  const [decision, setDecision] = useState<{ user?: string; show?: boolean }>({});

  useEffect(() => {
    if (!user) return;
    let current = true;
    decide(user)
      .catch(() => false)
      .then((show) => {
        if (current) setDecision({ user, show });
      });
    return () => {
      current = false;
    };
  }, [user]);

  return {
    show: !user ? false : decision.user === user ? decision.show : undefined,
    finish() {
      if (user) setItem(permissionsAskedKey(user), '1').catch(() => {});
      setDecision({ user, show: false });
    },
  };
}
