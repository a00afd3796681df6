import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { launchLink, onLink } from '#/platform/links';

export const ONLINE_RETURN_URL = 'zarorevo://orders';

/** Whether a link is the return from the hosted payment page. */
export function isOnlineReturn(link: unknown): boolean {
  const text = String(link);
  if (!URL.canParse(text)) return false;
  const url = new URL(text);
  return (
    url.protocol === 'zarorevo:' &&
    url.host === 'orders' &&
    ['', '/'].includes(url.pathname) &&
    ![url.username, url.password, url.search, url.hash].some(Boolean)
  );
}

/**
 * While `key` is set, calls `onReturn` when the app comes back from the hosted payment page. The link that launched
 * the app counts once: whoever signs in later has paid nothing.
 */
export function useOnlineReturn(key: string | undefined, onReturn: () => void): void {
  const returned = useEffectEvent(() => onReturn());
  // Asked for later, the phone tells the last link that came.
  const [launched] = useState(() => launchLink().catch(() => null));
  const isOver = useRef(false);
  useEffect(() => {
    if (!key) return;
    let active = true;
    void launched.then((link) => {
      if (!active || isOver.current) return;
      isOver.current = true;
      if (isOnlineReturn(link)) returned();
    });
    const stopListening = onLink((link) => {
      isOver.current = true;
      if (isOnlineReturn(link)) returned();
    });
    return () => {
      active = false;
      stopListening();
    };
  }, [key, launched]);
}
