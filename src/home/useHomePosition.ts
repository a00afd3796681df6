import { useEffect, useState } from 'react';
import { positionNow } from '#/core/position';
import { askForLocation, locationPermission } from '#/platform/location';
import { getItem, setItem } from '#/platform/secureStorage';
import type { Place } from '#/ui/maps/projection';

const dismissedKey = 'zefo.location_prompt_dismissed';
/** Until then the home is still being read. */
const soon = 2_000;

/** The home closes with each change of tab: for some minutes the next one knows the place from the start. */
let last: { place: Place; at: number } | undefined;
const goodFor = 600_000;
const lastPlace = () => (last && Date.now() - last.at < goodFor ? last.place : undefined);

/**
 * Where the member is, once they have let the home know. Whoever has agreed is not asked again, and whoever has
 * declined is neither asked nor looked for.
 */
export function useHomePosition() {
  const [isAsking, setAsking] = useState(false);
  const [locating, setLocating] = useState(false);
  const [location, setLocation] = useState(lastPlace);
  const [message, setMessage] = useState('');
  /** The phone is finding out by itself where it is. */
  const [isLooking, setLooking] = useState(!location);

  useEffect(() => {
    let isOpen = true;
    async function begin() {
      if (lastPlace() || (await getItem(dismissedKey)) === '1') return;
      const { granted } = await locationPermission();
      if (!isOpen) return;
      setAsking(!granted);
      if (!granted) return;
      const began = Date.now();
      const found = await here(true);
      // What comes late is for the next home: stories and ads don't change places under the finger.
      if (isOpen && Date.now() - began < soon) setLocation(found);
    }
    begin()
      .catch(() => {})
      .finally(() => isOpen && setLooking(false));
    return () => {
      isOpen = false;
    };
  }, []);

  function dismiss() {
    setAsking(false);
    setItem(dismissedKey, '1').catch(() => {});
  }

  async function locate() {
    if (locating) return;
    setLocating(true);
    setMessage('');
    const { granted } = await askForLocation().catch(() => ({ granted: false }));
    const found = granted ? await here().catch(() => undefined) : undefined;
    setLocation(found);
    if (!found) setMessage('Posizione non disponibile. Puoi usare la mappa dei negozi.');
    setLocating(false);
    if (granted) setAsking(false);
    else dismiss();
  }

  return { isAsking: isAsking && !location, isLooking, locating, location, message, locate, dismiss };
}

/** `silent` when nobody has just asked for it: then the phone opens no window of its own. */
async function here(silent = false): Promise<Place> {
  const { latitude, longitude } = await positionNow({ silent });
  last = { place: { latitude, longitude }, at: Date.now() };
  return last.place;
}
