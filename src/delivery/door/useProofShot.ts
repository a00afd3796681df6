import { type RefObject, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import type { Shutter } from '#/platform/camera';
import { ZefoTicket } from '#/platform/zefoTicket';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { parseScan, recognizeTicket, type TicketScan } from '../ticket/ticketPhotos';

type Options = {
  /** The delivery whose photo it is, and the account that takes it. */
  scope: string;
  save(base64: string): Promise<void>;
  onSaved(): void;
  getToken: GetToken;
};

/** The photo that proves a delivery. The phone keeps it from the moment it is taken, whatever becomes of the app. */
export function useProofShot({ scope, save, onSaved, getToken }: Options) {
  const { t } = useAppPreferences();
  const [message, setMessage] = useState('');
  const { busy, run } = useOneAction();
  const photos = ZefoTicket;
  const kept = useReading({
    about: [scope],
    read: photos ? () => keptShot(photos.load(scope)) : undefined,
  });

  function take(shutter: RefObject<Shutter | null>) {
    return run(async () => {
      if (!photos || !shutter.current) return;
      setMessage('');
      try {
        const taken = await recognizeTicket(await shutter.current(), scope);
        kept.change(() => ({ shot: taken, isLost: false }));
      } catch {
        setMessage('Scatto non riuscito. Riprova.');
      }
    });
  }

  function send() {
    return run(async (leaving) => {
      const taken = kept.value?.shot;
      if (!photos || !taken) return;
      setMessage('');
      try {
        await save(await photos.sharedPhoto(scope, taken.fingerprint));
        if (!leaving.aborted) onSaved();
      } catch {
        const failed = 'Foto non confermata. Riprova il salvataggio della stessa foto.';
        if (!leaving.aborted) setMessage(failed);
        else tellElsewhere(getToken, t, 'Foto prova di consegna', failed);
      }
    });
  }

  const lost = kept.value?.isLost ? 'Impossibile recuperare lo scatto precedente.' : '';
  return {
    isPossible: photos !== null,
    busy: busy || kept.loading,
    shot: kept.value?.shot,
    message: message || lost,
    say: setMessage,
    take,
    send,
  };
}

async function keptShot(loading: Promise<string | null>): Promise<{ shot?: TicketScan; isLost: boolean }> {
  try {
    const scan = await loading;
    return { shot: scan ? parseScan(scan) : undefined, isLost: false };
  } catch {
    return { isLost: true };
  }
}
