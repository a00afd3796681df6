/*
 * Takes a ticket from camera to form fields. On opening it loads the photo kept for the scope, or
 * else turns the camera on; both ways end in show, which reads the fields from the text and starts
 * the upload. Loading, photographing and the reading on the server go through one shared run,
 * while the upload goes beside it and reports through its own state. Fields stay open to changes
 * by hand throughout.
 */
import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react';
import { useOneAction } from '#/core/screen/useOneAction';
import type { Shutter } from '#/platform/camera';
import { ZefoTicket } from '#/platform/zefoTicket';
import { ticketFields } from './ticketFields';
import {
  parseScan,
  recognizeTicket,
  type TicketAiFields,
  type TicketScan,
  typedFields,
} from './ticketPhotos';

/**
 * Without archive the photo stays at 'local', and without extract no reading on the server is
 * offered. The delivery flag changes only the message shown after a photo.
 */
type Options = {
  scope: string;
  delivery: boolean;
  archive?(fingerprint: string): Promise<void>;
  extract?(fingerprint: string): Promise<TicketAiFields>;
};

const noFields = { amount: '', name: '', address: '', phone: '', reference: '', notes: '' };

export type CapturedFields = typeof noFields;

/** The photo of a ticket, what was read on it, and how far it has got to the server. */
export function useTicketCapture({ scope, delivery, archive, extract }: Options) {
  const { busy, run } = useOneAction();
  const [scan, setScan] = useState<TicketScan>();
  const [fields, setFields] = useState(noFields);
  const [message, say] = useState('');
  const [hasCamera, setCamera] = useState(false);
  const [saving, setSaving] = useState<'local' | 'saving' | 'saved' | 'failed'>('local');
  /** Only the last attempt to save tells how it went. */
  const attempt = useRef(0);

  async function save(fingerprint: string) {
    if (!archive) return;
    attempt.current += 1;
    const mine = attempt.current;
    setSaving('saving');
    // Both outcomes become plain values, so the callers that don't wait leave no rejection behind.
    const outcome = await archive(fingerprint).then(
      () => 'saved' as const,
      () => 'failed' as const,
    );
    // If a second upload begins while the first is under way, attempt is 2 and the first, holding
    // 1, no longer touches the state.
    if (mine === attempt.current) setSaving(outcome);
  }

  function show(taken: TicketScan) {
    // The e-mail address is taken out because the captured fields have no place for it. Everything
    // else is replaced, so nothing of an earlier ticket stays in the form.
    const { email, ...read } = ticketFields(taken.text);
    setScan(taken);
    setFields({ ...read, notes: '' });
    setCamera(false);
    // Not awaited: the fields can be checked while the photo is still on its way to the server.
    void save(taken.fingerprint);
    if (delivery) say('Controlla cliente, telefono, indirizzo e totale letti dalla foto.');
    else if (taken.text) say('Controlla il totale e scegli il cliente prima di preparare l’ordine.');
    else say('Foto salvata. Testo non leggibile: inserisci totale e cliente.');
  }

  const start = useEffectEvent(() =>
    run(async (leaving) => {
      if (!ZefoTicket) return say('Lettura ticket disponibile nella nuova versione Android.');
      try {
        const kept = await ZefoTicket.load(scope);
        if (leaving.aborted) return;
        if (kept) show(parseScan(kept));
        else setCamera(true);
      } catch {
        say('Impossibile recuperare la foto precedente.');
        setCamera(true);
      }
    }),
  );
  useEffect(() => void start(), []);

  function take(shutter: RefObject<Shutter | null>) {
    const photograph = shutter.current;
    if (!photograph) return;
    void run(async (leaving) => {
      say('');
      try {
        const taken = await recognizeTicket(await photograph(), scope);
        // An aborted action shows nothing and so uploads nothing either, since show is what calls
        // save.
        if (!leaving.aborted) show(taken);
      } catch {
        say('Scatto non completato. Riapri per recuperare l’eventuale foto salvata.');
      }
    });
  }

  function readOnServer() {
    if (!scan || !extract) return;
    void run(async (leaving) => {
      say('');
      try {
        const better = await extract(scan.fingerprint);
        if (leaving.aborted) return;
        // The whole set is replaced, changes by hand included; a text that the server left empty
        // empties its field, and a total it didn't make out becomes "".
        setFields(typedFields(better));
        say('Lettura AI completata. Controlla tutti i dati prima di usare il ticket.');
      } catch {
        say('Lettura AI non riuscita. Foto conservata: puoi riprovare o completare i dati.');
      }
    });
  }

  // The last scan and its fields stay until show puts the new ones in their place.
  function takeAnother() {
    say('');
    setCamera(true);
  }

  return {
    busy,
    scan,
    fields,
    message,
    hasCamera,
    saving,
    say,
    change: (changes: Partial<CapturedFields>) => setFields((now) => ({ ...now, ...changes })),
    take,
    readOnServer: extract ? readOnServer : undefined,
    saveAgain: () => void (scan && save(scan.fingerprint)),
    takeAnother,
  };
}

export type Capture = ReturnType<typeof useTicketCapture>;
