import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { isSame, isUnsound, letGo } from '#/core/kept/kept';
import { readKept } from '#/core/kept/readKept';
import { doneButUnread } from '#/core/requests/apiError';
import type { ApiCommand } from '#/core/requests/commands';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { keepingSameParts } from '#/core/screen/sameParts';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import type { Delivery } from '#/drivers/runs/deliveries';
import {
  asDriverSees,
  type DeliveryContext,
  type DeliveryQueueView,
  type DeliveryScope,
  deliveryRequest,
  readDeliveryContext,
  readDeliveryQueue,
} from '#/drivers/runs/deliveryClient';
import { useAppPreferences } from '#/ui/AppPreferences';
import { AppState } from '#/ui/kit';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { emitDeliveryChanged, onDeliveryChanged } from './deliveryChanges';
import { deliveryMessage } from './deliveryMessages';
import { type DeliveryDraft, keptDraft } from './ticket/deliveryDraft';

type Place = { origin: string; getToken: GetToken; initialMerchant?: string; asDriver: boolean };

type Work = {
  /** Runs once the queue was read again, or couldn't be, unless the screen has closed by then. */
  after?(): Promise<void> | void;
  /** The text for a failure, in the app's language, when it isn't the usual one. They are away once this closed. */
  messageOf?(failure: unknown, isAway: boolean): string | undefined;
  /** Only shows something: nobody needs to hear of its failure elsewhere. */
  isLook?: boolean;
  /** How the queue shows that the step was taken: what was said of a lost reply holds no longer then. */
  isTakenIn?(queue: DeliveryQueueView): boolean;
};

type Tone = 'error' | 'info';

/** What the delivery screen has, and the parts that stand in it work with. */
export type DeliveryDesk = {
  origin: string;
  getToken: GetToken;
  /** The account that works here; undefined until the context was read. */
  scope?: DeliveryScope;
  context?: DeliveryContext;
  /** The store in use; "" without one. */
  merchantId: string;
  queue?: DeliveryQueueView;
  /** The draft of a run that an earlier opening left on the phone, until that has brought it to its end. */
  draftAtStart: DeliveryDraft | null;
  /** Something is kept there that can't be read. */
  isDraftUnreadable: boolean;
  /** The phone doesn't tell whether it keeps one: it is asked until it does. */
  isDraftUntold: boolean;
  /** The screen starts, changes the store or does something. */
  busy: boolean;
  message: string;
  /** Whether the message tells of something that went wrong. */
  tone: Tone;
  say(message: string, tone?: Tone): void;
  pickStore(merchantId: string): void;
  /** Sends a command to the "delivery" area as the account that works here. */
  send(command: ApiCommand): Promise<unknown>;
  /**
   * Does one thing at a time: a second one is ignored meanwhile. Clears the message, takes the step, reads the
   * queue again, and says what went wrong.
   */
  run(step?: () => Promise<void>, work?: Work): Promise<void>;
  /** Reads the queue again without a word, unless something runs that will do so anyway. */
  refresh(): Promise<unknown>;
  /** Reads the context again, and with it the key for the next run. */
  renewContext(): Promise<DeliveryContext>;
  /** Begins anew after a failure. */
  restart(): Promise<void>;
  /** Lets go of a draft that has come to its end. */
  letDraftGo(draft: DeliveryDraft): Promise<void>;
  /** Lets go of a draft that keeps the screen from opening, and begins anew. */
  dropDraft(): Promise<void>;
};

type News = {
  message: string;
  tone: Tone;
  /** Whether a queue that was read since leaves nothing of it to say. */
  isOverWith?(queue: DeliveryQueueView): boolean;
};

const silence: News = { message: '', tone: 'info' };

type Start = { context: DeliveryContext; draft: DeliveryDraft | null | 'unreadable' | 'untold' };

export function useDeliveryDesk({ origin, getToken, initialMerchant, asDriver }: Place): DeliveryDesk {
  const { t } = useAppPreferences();
  const action = useOneAction();
  const [{ message, tone }, setNews] = useState(silence);
  const [picked, setPicked] = useState<string>();
  /** The store to which a draft has brought the screen: it stays there when the draft is gone. */
  const [drafted, setDrafted] = useState<string>();
  const received = useRef(new Set<string>());

  const start = useReading<Start>({
    about: [origin, getToken, initialMerchant],
    async read(_signal, held) {
      const context = await readDeliveryContext(origin, getToken);
      const draft = await keptDraft(origin, context.actorId)
        .read()
        .catch((failure) => (isUnsound(failure) ? 'unreadable' : held ? held.draft : 'untold'));
      return { context, draft };
    },
    on: onEndedElsewhere,
    enabled: !action.busy,
  });
  const context = start.value?.context;
  const draft = start.value?.draft;
  const draftAtStart = typeof draft === 'object' ? draft : null;
  if (draftAtStart && draftAtStart.merchantId !== drafted) setDrafted(draftAtStart.merchantId);
  const isPicked = context?.merchants.some(({ id }) => id === picked);
  const merchantId = (isPicked && picked) || (drafted ?? firstStore(context, initialMerchant));
  const scope = context && { origin, getToken, actorId: context.actorId };

  const isDraftUntold = draft === 'untold';
  const actorId = context?.actorId;
  const takeUp = useEffectEvent((told: Start['draft']) => start.change((held) => ({ ...held, draft: told })));
  useEffect(() => {
    if (!isDraftUntold || !actorId) return;
    let isOver = false;
    readKept(
      () => keptDraft(origin, actorId).read(),
      () => isOver,
    )
      .catch(() => 'unreadable' as const)
      .then((told) => isOver || takeUp(told));
    return () => {
      isOver = true;
    };
  }, [origin, actorId, isDraftUntold]);

  const queue = useReading({
    about: [origin, getToken, context?.actorId, merchantId, asDriver],
    read: scope && merchantId ? () => readQueue(scope) : undefined,
    every: 60_000,
    onReturn: 0,
    on: (again) => onDeliveryChanged(() => AppState.currentState !== 'background' && again()),
    enabled: !action.busy,
  });

  const say = (message: string, tone: Tone = 'info') => setNews({ message, tone });

  async function readQueue(reader: DeliveryScope): Promise<DeliveryQueueView> {
    const view = await readDeliveryQueue(reader, merchantId);
    setNews((now) => (now.isOverWith?.(view) ? silence : now));
    if (view.isDriver) for (const run of view.deliveries) tellReceived(run, reader);
    return asDriver ? asDriverSees(view, reader.actorId) : view;
  }

  /** The store waits to hear that the run is on its driver's phone. What fails is told at the next reading. */
  function tellReceived({ id, state, driver_user_id, received_at }: Delivery, reader: DeliveryScope) {
    const isMine = driver_user_id?.toLowerCase() === reader.actorId.toLowerCase();
    if (!isMine || state !== 'pending' || received_at || received.current.has(id)) return;
    received.current.add(id);
    deliveryRequest(reader, { action: 'received', deliveryId: id }).catch(() => received.current.delete(id));
  }

  /** After a step that was taken it tries twice, unless the line is silent, and gives why that failed. */
  async function reload(isDone: boolean): Promise<unknown> {
    if (!scope || !merchantId) return;
    try {
      const view = await readQueue(scope);
      queue.change((held) => keepingSameParts(held, view));
    } catch (failure) {
      if (!isDone) throw failure;
      // A driver who has started waits for the map.
      if (codeOf(failure) === 'RESULT_UNKNOWN') return failure;
      return (await queue.refresh()).failure;
    }
  }

  /** What follows a step that was taken goes on though the queue can't be read, unless the screen has closed. */
  async function conclude(isDone: boolean, leaving: AbortSignal, after?: Work['after']) {
    const failure = await reload(isDone);
    if (after && !leaving.aborted) await after();
    if (failure) throw failure;
  }

  async function send(command: ApiCommand) {
    if (!scope) throw new Error('FORBIDDEN');
    return deliveryRequest(scope, command);
  }

  async function run(step?: () => Promise<void>, work: Work = {}) {
    const { after, messageOf, isLook = !step, isTakenIn } = work;
    if (!context) return;
    await action.run(async (leaving) => {
      let isTaken = !step;
      say('');
      try {
        if (step) await step();
        isTaken = true;
        if (leaving.aborted) return;
        await conclude(!isLook, leaving, after);
      } catch (failure) {
        const isDone = isTaken && !isLook;
        const text =
          messageOf?.(failure, leaving.aborted) ?? (isDone ? t(doneButUnread) : deliveryMessage(failure, t));
        // Things may stand otherwise than they show: then another try would fail the same way.
        if (!isLook) emitDeliveryChanged();
        const tone = isDone ? 'info' : 'error';
        if (!leaving.aborted) setNews({ message: text, tone, isOverWith: isTaken ? () => true : isTakenIn });
        else if (!isLook && !isDone) tellElsewhere(getToken, t, 'Consegne', text);
      }
    });
  }

  async function renewContext() {
    const renewed = await readDeliveryContext(origin, getToken);
    start.change((held) => ({ ...held, context: renewed }));
    return renewed;
  }

  async function restart() {
    say('');
    await (context ? queue.read() : start.read());
  }

  async function letDraftGo(ended: DeliveryDraft) {
    if (!scope) return;
    await letGo(keptDraft(origin, scope.actorId), ended);
    start.change((held) => (isSame(held.draft, ended) ? { ...held, draft: null } : held));
  }

  async function dropDraft() {
    if (!scope) return;
    await keptDraft(origin, scope.actorId)
      .clear()
      .catch(() => undefined);
    await start.read();
    setDrafted(undefined);
  }

  function pickStore(id: string) {
    say('');
    setPicked(id);
  }

  const isUnread = Boolean(start.failure || queue.failure);
  const failure = isPicked
    ? 'Coda non disponibile.'
    : 'Consegne non disponibili. Verifica abilitazione e connessione.';
  return {
    origin,
    getToken,
    scope,
    context,
    merchantId,
    queue: queue.value,
    draftAtStart,
    isDraftUnreadable: draft === 'unreadable',
    isDraftUntold,
    busy: action.busy || start.loading || queue.loading,
    message: message || (isUnread ? failure : ''),
    tone: message ? tone : 'error',
    say,
    pickStore,
    send,
    run,
    refresh: async () => (action.busy ? undefined : queue.refresh()),
    renewContext,
    restart,
    letDraftGo,
    dropDraft,
  };
}

function firstStore(context: DeliveryContext | undefined, wanted?: string): string {
  const stores = context?.merchants ?? [];
  return (stores.find(({ id }) => id === wanted) ?? stores[0])?.id ?? '';
}
