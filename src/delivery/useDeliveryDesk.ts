import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { isSame, isUnsound, letGo } from '#/core/kept/kept';
import { readKept } from '#/core/kept/readKept';
import { doneButUnread } from '#/core/requests/apiError';
import type { ApiCommand } from '#/core/requests/commands';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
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
  /** The text for a failed step, in the app's language, when it isn't the usual one. They are away once this closed. */
  messageOf?(failure: unknown, isAway: boolean): string;
  /** How the queue shows that the step was taken: what was said of its failure holds no longer then. */
  isTakenIn?(queue: DeliveryQueueView): boolean;
  /** What to say while the queue can't be read after the step, when it isn't the usual text. */
  unread?: string;
  /** Only shows something: nobody hears elsewhere that it failed, nor here that the queue wasn't read after it. */
  isLook?: boolean;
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
  /** What became of the last step: it holds until the next one. */
  message: string;
  /** Whether the message tells of something that went wrong. */
  tone: Tone;
  /** That the queue couldn't be read after the step: it holds until that was read. */
  unread: string;
  say(message: string, tone?: Tone): void;
  pickStore(merchantId: string): void;
  /** Sends a command to the "delivery" area as the account that works here. */
  send(command: ApiCommand): Promise<unknown>;
  /**
   * Does one thing at a time: a second one is ignored meanwhile. Takes back what was said, takes the step, reads the
   * queue again, and says what went wrong.
   */
  run(step: () => Promise<void>, work?: Work): Promise<void>;
  /** Reads the queue, or what couldn't be read before it, for somebody who waits, and says what went wrong. */
  readAgain(): Promise<void>;
  /** Reads the queue again without a word, unless something runs that will do so anyway. */
  refresh(): Promise<unknown>;
  /** Reads the queue after something that was done, and says for as long as it can't that it shows what was before. */
  catchUp(): Promise<void>;
  /** Reads the context again, and with it the key for the next run. */
  renewContext(): Promise<DeliveryContext>;
  /** Lets go of a draft that has come to its end. */
  letDraftGo(draft: DeliveryDraft): Promise<void>;
  /** Lets go of a draft that keeps the screen from opening, and begins anew. */
  dropDraft(): Promise<void>;
};

type News = { message: string; tone: Tone; isTakenIn?: Work['isTakenIn'] };

const silence: News = { message: '', tone: 'info' };

type Start = { context: DeliveryContext; draft: DeliveryDraft | null | 'unreadable' | 'untold' };

export function useDeliveryDesk({ origin, getToken, initialMerchant, asDriver }: Place): DeliveryDesk {
  const { t } = useAppPreferences();
  const action = useOneAction();
  const [{ message, tone }, setNews] = useState(silence);
  const [unread, setUnread] = useState('');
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

  function hush() {
    setNews(silence);
    setUnread('');
  }

  async function readQueue(reader: DeliveryScope): Promise<DeliveryQueueView> {
    const view = await readDeliveryQueue(reader, merchantId);
    setNews((now) => (now.isTakenIn?.(view) ? silence : now));
    setUnread('');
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

  /** Tries twice, unless the line is silent: a driver who has started waits for the map. */
  async function catchUp(told = t(doneButUnread)) {
    const { failure } = await queue.refresh();
    if (!failure) return;
    if (codeOf(failure) !== 'RESULT_UNKNOWN' && !(await queue.refresh()).failure) return;
    setUnread(told);
    // It is read once more as soon as nobody waits for it.
    emitDeliveryChanged();
  }

  async function send(command: ApiCommand) {
    if (!scope) throw new Error('FORBIDDEN');
    return deliveryRequest(scope, command);
  }

  async function run(step: () => Promise<void>, work: Work = {}) {
    const { after, messageOf, isTakenIn, isLook } = work;
    if (!context) return;
    await action.run(async (leaving) => {
      hush();
      try {
        await step();
      } catch (failure) {
        const message = messageOf?.(failure, leaving.aborted) ?? deliveryMessage(failure, t);
        // Things may stand otherwise than they show: then another try would fail the same way.
        if (!isLook) emitDeliveryChanged();
        if (!leaving.aborted) setNews({ message, tone: 'error', isTakenIn });
        else if (!isLook) tellElsewhere(getToken, t, 'Consegne', message);
        return;
      }
      if (leaving.aborted) return;
      await (isLook ? queue.refresh() : catchUp(work.unread));
      if (!leaving.aborted) await after?.();
    });
  }

  async function renewContext() {
    const renewed = await readDeliveryContext(origin, getToken);
    start.change((held) => ({ ...held, context: renewed }));
    return renewed;
  }

  async function readAgain() {
    hush();
    const { failure } = await (context ? queue.read() : start.read());
    if (!failure || !queue.value) return;
    // Any queue that is read later takes it back.
    setNews({ message: deliveryMessage(failure, t), tone: 'error', isTakenIn: () => true });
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
    hush();
    setPicked(id);
  }

  const isUnread = Boolean(start.failure || (queue.failure && !queue.value));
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
    unread,
    say,
    pickStore,
    send,
    run,
    readAgain,
    refresh: async () => (action.busy || queue.loading ? undefined : queue.refresh()),
    catchUp,
    renewContext,
    letDraftGo,
    dropDraft,
  };
}

function firstStore(context: DeliveryContext | undefined, wanted?: string): string {
  const stores = context?.merchants ?? [];
  return (stores.find(({ id }) => id === wanted) ?? stores[0])?.id ?? '';
}
