/*
 * Attaches a ticket's photo to a run that already exists, and keeps run and fingerprint in state
 * when that fails, for another try. The failure comes back as false, so a caller can finish the
 * run without its photo. A retry uses the place of the current render, so the pair has to be
 * forgotten when the store changes.
 */
import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import type { DeliveryDesk } from '../useDeliveryDesk';
import { attachTicketPhoto, type TicketPlace } from './ticketPhotos';

/** Puts the photo of its ticket on a run, and remembers the run that still lacks it. */
export function useRunPhoto(desk: DeliveryDesk, place: TicketPlace) {
  const { t } = useAppPreferences();
  const [lacking, setLacking] = useState<{ id: string; fingerprint: string }>();

  /** False when that failed. */
  async function attach(id: string, fingerprint: string): Promise<boolean> {
    try {
      await attachTicketPhoto(desk.send, place, id, fingerprint);
      setLacking(undefined);
      return true;
    } catch {
      setLacking({ id, fingerprint });
      return false;
    }
  }

  function retry() {
    if (!lacking) return;
    const { id, fingerprint } = lacking;
    async function again() {
      // The failure was swallowed in attach, so it is thrown anew for desk.run to see; the pair
      // stays remembered for the next try.
      if (!(await attach(id, fingerprint))) throw new Error('PHOTO_NOT_FOUND');
      desk.say(t('Foto del ticket allegata alla consegna.'));
    }
    void desk.run(again, {
      messageOf: () => t('Riallegare la foto non è riuscito: riprova tra qualche secondo.'),
    });
  }

  return { isLacking: lacking !== undefined, attach, retry, forget: () => setLacking(undefined) };
}
