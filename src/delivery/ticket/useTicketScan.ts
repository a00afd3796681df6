import { useState } from 'react';
import { codeOf } from '#/core/requests/errorText';
import { useOneAction } from '#/core/screen/useOneAction';
import { filled } from '#/i18n/filled';
import { pickPicture } from '#/platform/pictures';
import { useAppPreferences } from '#/ui/AppPreferences';
import type { TicketForm } from './runForm';
import { type TicketFields, ticketFields } from './ticketFields';
import { recognizeTicket, type TicketAiFields, type TicketScan, typedFields } from './ticketPhotos';

export type ScanProps = {
  /** Whose tickets they are, and for which store. */
  scope: string;
  form: TicketForm;
  /** Gives the fields that have changed. */
  onForm(patch: Partial<TicketForm>): void;
  onTicket(ticket: { fingerprint: string; reference: string }): void;
  onImage(uri: string): void;
  /** Saves a photo of the phone on the server. */
  archive(fingerprint: string): Promise<void>;
  /** The store has its tickets read by the server too. */
  ai: boolean;
  extract?(fingerprint: string): Promise<TicketAiFields>;
};

const extracted = 'Dati essenziali estratti — verifica il ticket';

/** A ticket's way into the form: read on the phone, saved on the server, and read there where the store has that. */
export function useTicketScan({ scope, form, onForm, onTicket, onImage, archive, ai, extract }: ScanProps) {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();
  const [message, say] = useState('');
  /** The photo that the server doesn't have yet. */
  const [unsaved, setUnsaved] = useState('');

  async function save(fingerprint: string): Promise<string | null> {
    try {
      await archive(fingerprint);
      setUnsaved('');
      return null;
    } catch (failure) {
      setUnsaved(fingerprint);
      return codeOf(failure).slice(0, 40);
    }
  }

  async function handle({ text, uri, fingerprint }: TicketScan, leaving: AbortSignal) {
    const read = ticketFields(text);
    const { reference, ...fields } = read;
    onImage(uri);
    onTicket({ fingerprint, reference });
    onForm({ ...fields, notes: '', driver: form.driver });
    const failure = await save(fingerprint);
    if (leaving.aborted) return;
    if (failure !== null)
      say(
        filled(
          t(
            'Foto conservata sul telefono, salvataggio sul server non riuscito{why}: completa i dati o riprova.',
          ),
          { why: failure && ` (${failure})` },
        ),
      );
    else if (ai && extract) await readOnServer(extract(fingerprint), read, fingerprint, leaving);
    else say(t('Lettura AI non attiva: controlla e completa i dati letti dal telefono.'));
  }

  async function readOnServer(
    reading: Promise<TicketAiFields>,
    read: TicketFields,
    fingerprint: string,
    leaving: AbortSignal,
  ) {
    try {
      const better = await reading;
      if (leaving.aborted) return;
      const { reference, ...fields } = completed(typedFields(better), read);
      onForm(fields);
      onTicket({ fingerprint, reference });
      say(extracted);
    } catch (failure) {
      const code = codeOf(failure);
      const why = /^[A-Z_]{3,40}$/.test(code) ? ` (${code})` : '';
      say(filled(t('Lettura AI non riuscita{why}. Foto conservata: completa i dati a mano.'), { why }));
    }
  }

  function take(scan: TicketScan | Promise<TicketScan>) {
    return run(async (leaving) => {
      say('');
      try {
        const taken = await scan;
        if (!leaving.aborted) await handle(taken, leaving);
      } catch {
        say(t('Foto non leggibile. Riprova con un’altra immagine.'));
      }
    });
  }

  async function pick() {
    try {
      const picture = await pickPicture({ quality: 0.8 });
      if (picture) await take(recognizeTicket(picture.uri, scope));
    } catch {
      say(t('Foto non leggibile. Riprova con un’altra immagine.'));
    }
  }

  async function saveAgain() {
    // What was said of the photo holds no more.
    if ((await save(unsaved)) === null) say('');
  }

  return {
    reading: busy,
    message,
    isGood: message === extracted,
    take,
    pick,
    saveAgain: unsaved ? () => void saveAgain() : undefined,
  };
}

/** What the server made out, and where it found nothing, what the phone did. */
function completed(better: ReturnType<typeof typedFields>, read: TicketFields) {
  return {
    address: better.address || read.address,
    name: better.name || read.name,
    phone: better.phone || read.phone,
    amount: better.amount || read.amount,
    reference: better.reference || read.reference,
    notes: better.notes,
  };
}
