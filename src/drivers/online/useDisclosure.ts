import { useEffect, useState } from 'react';
import { getItem, setItem } from '#/platform/secureStorage';
import { DISCLOSURE_KEY } from './goingOnline';

/** Whether the disclosure of the driver's position was accepted on this phone: "unknown" until the phone says so. */
export function useDisclosure() {
  const [accepted, setAccepted] = useState<'unknown' | 'yes' | 'no'>('unknown');

  useEffect(() => {
    let isShown = true;
    getItem(DISCLOSURE_KEY)
      .catch(() => null)
      .then((stored) => isShown && setAccepted(stored === 'yes' ? 'yes' : 'no'));
    return () => {
      isShown = false;
    };
  }, []);

  function accept() {
    // Where it can't be kept, it is asked again another time.
    setItem(DISCLOSURE_KEY, 'yes').catch(() => {});
    setAccepted('yes');
  }

  return { accepted, accept };
}
