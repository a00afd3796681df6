import { useEffect, useState } from 'react';
import { within } from '#/core/requests/exchange';
import { askForLocation, currentPosition, locationPermission } from '#/platform/location';
import { getItem, setItem } from '#/platform/secureStorage';
import type { Place } from '#/ui/maps/projection';

const dismissedKey = 'zefo.location_prompt_dismissed';
const patience = 15_000;

/** Where the member is, once they have let the home know. It asks once on each phone, and not who agreed before. */
export function useHomePosition() {
  const [isAsking, setAsking] = useState(false);
  const [locating, setLocating] = useState(false);
  const [location, setLocation] = useState<Place>();
  const [message, setMessage] = useState('');

  useEffect(() => {
    let isOpen = true;
    async function begin() {
      if ((await getItem(dismissedKey)) === '1') return;
      const { granted } = await locationPermission();
      if (!isOpen) return;
      setAsking(!granted);
      if (!granted) return;
      setItem(dismissedKey, '1').catch(() => {});
      const found = await here();
      if (isOpen) setLocation(found);
    }
    begin().catch(() => {});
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
    const found = await here().catch(() => undefined);
    setLocation(found);
    if (!found) setMessage('Posizione non disponibile. Puoi usare la mappa dei negozi.');
    setLocating(false);
    dismiss();
  }

  return { isAsking: isAsking && !location, locating, location, message, locate, dismiss };
}

async function here(): Promise<Place | undefined> {
  const { granted } = await askForLocation();
  if (!granted) return undefined;
  // Indoors a phone may look for its satellites for ever.
  const limit = { ms: patience, failure: () => new Error('POSITION_TIMEOUT') };
  const { latitude, longitude } = await within(limit, () => currentPosition());
  return { latitude, longitude };
}
