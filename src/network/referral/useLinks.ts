import { useState } from 'react';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { openLink } from '#/platform/links';
import { showToast } from '#/platform/toast';
import { useAppPreferences } from '#/ui/AppPreferences';
import { useCopied } from '../useCopied';
import { linkStore, referralLink, shareTarget } from './trackedLinks';

type Subject = { origin: string; memberId: string; code: string | null };

/** The member's links: those made on this phone, and the ways to send one. */
export function useLinks({ origin, memberId, code }: Subject) {
  const { t } = useAppPreferences();
  const store = linkStore(origin, memberId);
  const { value: saved = [], refresh } = useReading({ about: [store.key], read: store.read });
  const [tracking, setTracking] = useState({ source: '', campaign: '' });
  const [message, setMessage] = useState('');
  const { busy, run } = useOneAction();
  const { copied, copy } = useCopied();

  async function copyLink(link: string, mark: string, toast = 'Link copiato!') {
    setMessage('');
    try {
      await copy(link, mark);
    } catch {
      return setMessage('Copia non disponibile. Riprova.');
    }
    showToast(t(toast), 'long');
  }

  async function share(target: string) {
    if (!code) return;
    const link = referralLink(code, tracking, target);
    const address = shareTarget(target, link);
    if (!address) {
      const hint = 'Link copiato! Incollalo in una Storia, in un messaggio diretto, o nella tua bio';
      return copyLink(link, target, hint);
    }
    setMessage('');
    await openLink(address).catch(() => setMessage('Condivisione non disponibile. Riprova.'));
  }

  const generate = () =>
    run(async (leaving) => {
      if (!code) return;
      setMessage('');
      try {
        await store.add(referralLink(code, tracking, 'custom'));
      } catch {
        return setMessage('Link non disponibile. Riprova.');
      }
      if (leaving.aborted) return;
      await refresh();
      showToast(t('Link generato con successo!'));
    });

  return { saved, tracking, setTracking, message, busy, copied, copyLink, share, generate };
}

export type Links = ReturnType<typeof useLinks>;
