import { useRef, useState } from 'react';
import { object, text } from '#/core/checks/check';
import { jpegUri } from '#/core/pictures/jpeg';
import { codeOf } from '#/core/requests/errorText';
import { useAppPreferences } from '#/ui/AppPreferences';
import { backLevel } from '#/ui/NativeBack';
import { useUnsaved } from '#/ui/useUnsaved';
import { deliveryMessage } from '../deliveryMessages';
import type { DeliveryCustomer } from '../door/deliveryCustomers';
import type { DeliveryDesk } from '../useDeliveryDesk';
import { type DeliveryDraft, isPassing, keptDraft, sendDeliveryDraft } from './deliveryDraft';
import {
  checkForm,
  draftOf,
  emptyForm,
  formOf,
  patched,
  type RunForm,
  type TicketForm,
  withTicket,
} from './runForm';
import { shareRun } from './shareRun';
import { extractTicket, savedTicketPhoto, typedFields } from './ticketPhotos';
import { useDispatchWatch } from './useDispatchWatch';
import { useRunPhoto } from './useRunPhoto';

const created = object({ id: text() });

function createdRun(reply: unknown): string {
  if (!created(reply)) throw new Error('INVALID_DELIVERY_RESPONSE');
  return reply.id;
}

/** With these the server says that no run will ever come of a draft. */
const finalRefusals = ['INVALID_DELIVERY', 'DRIVER_NOT_READY', 'DUPLICATE_TICKET'];

/** The run that is being written. It outlives the pages that open over the delivery screen. */
export function useDeliveryCreation(desk: DeliveryDesk) {
  const { t } = useAppPreferences();
  const { scope, context, merchantId, queue, draftAtStart } = desk;
  const [restored, setRestored] = useState<DeliveryDraft | null>(null);
  const [kept, setKept] = useState<DeliveryDraft | null>(null);
  const [form, setForm] = useState(emptyForm);
  /** The ticket that the form shows, and whether it came back from the server. */
  const [image, setImage] = useState('');
  const [isRecovered, setRecovered] = useState(false);
  /** Counts the forms that were begun: what one had to say of its photo is nothing to the next. */
  const [round, setRound] = useState(1);
  const [isTripOpen, setTripOpen] = useState(false);
  const [opensCamera, setOpensCamera] = useState(false);
  const dispatch = useDispatchWatch(desk);
  /** The key of a run that exists, or that the server takes for another: the next run needs one of its own. */
  const usedKey = useRef('');

  if (restored !== draftAtStart) {
    setRestored(draftAtStart);
    // What is written here stays when a draft is gone that no longer counted here.
    if (draftAtStart || kept) {
      setKept(draftAtStart);
      setForm(draftAtStart ? formOf(draftAtStart) : emptyForm);
      setTripOpen(draftAtStart !== null);
    }
  }

  /** A draft waits to be sent, or may: no other run can be written, and the store stays as it is. */
  const isFrozen = kept !== null || desk.isDraftUnreadable || desk.isDraftUntold;
  useUnsaved({ ...form, driver: '', pay: '' }, backLevel.page, !isFrozen);

  const isStoreView = queue?.canManage === true;
  const place = { merchantId, scope: `${scope?.origin}:${scope?.actorId}:${merchantId}:external` };
  const photo = useRunPhoto(desk, place);
  const change = (changes: Partial<RunForm>) => setForm((now) => ({ ...now, ...changes }));

  function begin(next: (last: RunForm) => RunForm) {
    setForm(next);
    setRound((now) => now + 1);
  }

  function clear() {
    begin(({ driver }) => ({ ...emptyForm, driver }));
    setImage('');
    setRecovered(false);
  }

  async function forget(draft: DeliveryDraft) {
    setKept(null);
    await desk.letDraftGo(draft);
  }

  async function newDraft(): Promise<DeliveryDraft> {
    if (!scope || !context) throw new Error('FORBIDDEN');
    const driverUserId = isStoreView ? form.driver || null : scope.actorId;
    const draft = draftOf(form, { merchantId, driverUserId, requestKey: context.requestKey });
    if (draft.requestKey !== usedKey.current) return draft;
    return { ...draft, requestKey: (await desk.renewContext()).requestKey };
  }

  /** Keeps the draft on the phone, then sends it: whatever becomes of the app, the run is made once. */
  async function sendDraft(draft: DeliveryDraft): Promise<string> {
    if (!scope) throw new Error('FORBIDDEN');
    await keptDraft(scope.origin, scope.actorId)
      .write(draft)
      .catch(() => {
        throw new Error('STORAGE_UNAVAILABLE');
      });
    setKept(draft);
    try {
      const reply = await sendDeliveryDraft(desk.send, draft, () =>
        desk.say(t('Connessione interrotta: recupero della stessa consegna…')),
      );
      const id = createdRun(reply);
      usedKey.current = draft.requestKey;
      return id;
    } catch (failure) {
      if (codeOf(failure) === 'IDEMPOTENCY_CONFLICT') usedKey.current = draft.requestKey;
      if (finalRefusals.includes(codeOf(failure))) await forget(draft);
      throw failure;
    }
  }

  async function finish(id: string, draft: DeliveryDraft, isShared: boolean) {
    const { fingerprint, driverUserId } = draft;
    const hasPhoto = !fingerprint || (await photo.attach(id, fingerprint));
    if (isShared && !desk.getToken.hasLeft?.()) void shareRun(draft);
    // The next run needs a key of its own, and fetches it itself where this fails.
    void desk.renewContext().catch(() => undefined);
    await forget(draft);
    setTripOpen(false);
    clear();
    if (!isStoreView) return desk.say(t('Viaggio creato: è nella tua coda.'));
    const driver = queue.drivers.find(({ user_id }) => user_id === driverUserId);
    dispatch.start({ id, driverId: driverUserId, driverName: driver?.display_name ?? '' });
    // Nothing to say takes back what was said of a second attempt.
    if (hasPhoto) desk.say('');
    else desk.say(t('Consegna registrata, foto non allegata: premi «Riallega foto del ticket».'), 'error');
  }

  /** Creates the run of the form, or of the draft that waits. */
  function create(isShared: boolean) {
    let draft: DeliveryDraft | undefined;
    async function make() {
      dispatch.end();
      photo.forget();
      checkForm(form);
      draft = kept ?? (await newDraft());
      await finish(await sendDraft(draft), draft, isShared);
    }
    return desk.run(make, {
      unread: t('Consegna registrata e in coda. Aggiornamento della schermata non riuscito: premi Aggiorna.'),
      messageOf(failure, isAway) {
        // Elsewhere no frozen form tells that the draft waits.
        const isWaiting = isAway && draft && isPassing(failure);
        return deliveryMessage(isWaiting ? new Error('RESULT_UNKNOWN') : failure, t, draft !== undefined);
      },
    });
  }

  async function discardDraft() {
    if (!kept || !context || desk.busy) return;
    // Its run may exist: the next one would be taken for it.
    usedKey.current = kept.requestKey;
    clear();
    desk.say(t('Bozza annullata. Controlla la coda: se la consegna era già registrata la trovi lì.'));
    await forget(kept);
    // Who looks for the run among what was read before would write it again.
    await desk.catchUp();
  }

  /** Takes up a photo that the server keeps. */
  function recoverTicket(fingerprint: string) {
    async function recover() {
      const saved = await savedTicketPhoto(desk.send, merchantId, fingerprint);
      begin(() => ({ ...emptyForm, fingerprint: saved.fingerprint }));
      setImage(jpegUri(saved.base64));
      setRecovered(true);
      desk.say(t('Foto recuperata. Controlla il ticket e completa i dati di consegna.'));
    }
    void desk.run(recover, { isLook: true });
  }

  function readRecovered() {
    async function read() {
      const fields = await extractTicket(desk.send, merchantId, form.fingerprint);
      change({ memberId: '', ...typedFields(fields) });
      desk.say(t('Lettura AI completata. Controlla i dati prima di registrare la consegna.'));
    }
    void desk.run(read, { isLook: true });
  }

  /** Unfolds the driver's form with its camera open, or folds it. */
  function toggleTrip() {
    setTripOpen(!isTripOpen);
    setOpensCamera(!isTripOpen);
    if (isTripOpen) return;
    // The photo that goes out with the trip stays in sight.
    if (!form.fingerprint) setImage('');
    setRecovered(false);
  }

  /** Another store was chosen: what belonged to the last one goes. */
  function storeChanged() {
    dispatch.end();
    photo.forget();
    setRecovered(false);
    begin(({ email, pay }) => ({ ...emptyForm, email, pay }));
  }

  return {
    place,
    round,
    form,
    change,
    patchForm: (patch: Partial<TicketForm>) => setForm((now) => patched(now, patch)),
    takeTicket: (ticket: Pick<RunForm, 'fingerprint' | 'reference'>) =>
      setForm((now) => withTicket(now, ticket)),
    isFrozen,
    /** The driver whom the store has chosen; "" for the first who is free. */
    driver: form.driver,
    image,
    setImage,
    canReadRecovered: isRecovered && context?.ticketAI === true,
    /** The driver's own form is unfolded. */
    isTripOpen,
    opensCamera,
    cameraOpened: () => setOpensCamera(false),
    dispatch,
    isWithoutPhoto: photo.isLacking,
    create,
    discardDraft: kept ? discardDraft : undefined,
    retryPhoto: photo.retry,
    recoverTicket,
    readRecovered,
    toggleTrip,
    chooseCustomer: ({ name, phone = '', address = '', memberId = '' }: DeliveryCustomer) =>
      change({ name, phone, address, memberId }),
    storeChanged,
  };
}

export type DeliveryCreation = ReturnType<typeof useDeliveryCreation>;
