import { useRef, useState } from 'react';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import type { CatalogItem } from '#/shop/service/pricing';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import type { StoreAccess } from '../../storeRequest';
import { type CatalogChange, type CatalogCommand, isOfToppings, type WithProduct } from './catalogCommand';
import {
  catalogPendingKey,
  clearCatalogPending,
  discardCatalogPending,
  persistCatalogPending,
  restoreCatalogPending,
} from './catalogPending';
import {
  type CatalogOutcome,
  catalogCommand,
  catalogMessage,
  catalogReadMessage,
  isCatalogRefusal,
  listMessage,
  type ManagedCatalog,
  manageCatalog,
  notStarted,
  type QuickPatch,
  readCatalog,
  revisionFor,
  showsPatch,
  updateProduct,
} from './managedCatalog';

/** What is open over the menu. It keeps the revision that it began with: a change made since is not overwritten. */
export type MenuPage = { kind: 'prices'; revision: number; ids: string[] } | FilledPage;

/** `unsaved` is what the form held before, when that was not saved. */
type FilledPage = { revision: number } & (
  | { kind: 'product'; item?: CatalogItem; unsaved?: WithProduct }
  | { kind: 'toppings'; toppings: string[]; unsaved?: string[] }
);

type Begun = MenuPage | ManagedCatalog;
/** A change that somebody took the time to write. */
type FilledCommand = Extract<CatalogCommand, { operation: 'create' | 'update' | 'toppings' }>;

export type MenuEditor = ReturnType<typeof useMenuEditor>;

export function useMenuEditor(store: StoreAccess) {
  const { origin, getToken, actorId, storeId } = store;
  const { t } = useAppPreferences();
  const [page, setPage] = useState<MenuPage | null>(null);
  /** The change that the open page has sent: the page closes once it is made. */
  const [sent, setSent] = useState<string>();
  /** What is to be said instead of the last full change's outcome. */
  const [told, tell] = useState<string>();
  const action = useOneAction();
  /** The last change, unless it may have been carried out: it was never sent, or the shop refused it. */
  const undone = useRef<CatalogCommand>(undefined);
  /** What the phone keeps no more and the shop never took: its form opens again as soon as the menu is there. */
  const [unsaved, setUnsaved] = useState<FilledCommand>();

  const reading = useReading({
    about: [origin, getToken, actorId, storeId],
    read: (signal) => readCatalog(store, signal),
    onReturn: 60_000,
  });
  const { value: catalogue, failure, loading } = reading;

  const command = useKeptCommand<CatalogCommand, CatalogCommand, CatalogOutcome>({
    store: keptCommands({ origin, actorId, storeId }),
    record: (change) => change,
    async send(change) {
      undone.current = undefined;
      try {
        const outcome = await manageCatalog(store, change);
        reading.replace(outcome);
        return outcome;
      } catch (failure) {
        if (isCatalogRefusal(failure)) undone.current = change;
        throw failure;
      }
    },
    isFinal: isCatalogRefusal,
    refused: 'goes',
    message: page ? catalogMessage : listMessage(catalogMessage),
    refresh: () => reading.refresh(),
    tell: ({ message, done }) => tellElsewhere(getToken, t, 'Menu', message || (done ? doneText(done) : '')),
    texts: { done: '', unread: '' },
  });
  const { ready, pending, done, fresh } = command;

  const [wasReady, setWasReady] = useState(ready);
  if (ready && !wasReady) setWasReady(true);
  if (page && sent !== undefined && done?.pending.requestKey === sent) {
    setPage(null);
    setSent(undefined);
  }

  const isRestoring = !ready && command.message === '';
  const busy = loading || action.busy || command.busy || isRestoring;
  const editable = !busy && ready && pending === null;
  const managed = catalogue?.native === true && catalogue.managed;
  const manageable = managed && catalogue.managementEnabled === true;

  if (unsaved && catalogue && !busy) {
    setUnsaved(undefined);
    setPage(formOf(unsaved, catalogue));
  }

  function outcomeText(): string {
    if (!ready && !wasReady && command.message) {
      return 'Comando salvato non leggibile. Verifica il menu prima di avviare altre modifiche.';
    }
    // Refused for good, and yet the phone would not let it go.
    if (command.rejected && pending && !busy) {
      return 'Impossibile aggiornare il comando salvato. Riprendi prima di altre modifiche.';
    }
    return command.message;
  }

  /** Only the answer may have got lost: to try again would then undo the change. */
  async function wasMadeAllTheSame(refusal: unknown, id: string, patch: QuickPatch): Promise<boolean> {
    tell(listMessage(catalogReadMessage)(refusal));
    const now = await readCatalog(store).catch(() => undefined);
    if (!now) return false;
    reading.replace(now);
    const isMade = showsPatch(now, id, patch);
    if (isMade) tell('');
    return isMade;
  }

  function tellIfLeft(leaving: AbortSignal, text: string) {
    if (leaving.aborted) tellElsewhere(getToken, t, 'Menu', text);
  }

  /** Changes one thing about a product at once. Nothing of it is kept; true when it is done. */
  async function quick(product: CatalogItem, patch: QuickPatch): Promise<boolean> {
    if (!editable || !managed) return false;
    let isDone = false;
    tell('');
    await action.run(async (leaving) => {
      try {
        const changed = await updateProduct(store, product, catalogue.revision, patch);
        reading.replace(changed);
        isDone = true;
      } catch (refusal) {
        isDone = await wasMadeAllTheSame(refusal, product.id, patch);
        if (!isDone) tellIfLeft(leaving, listMessage(catalogReadMessage)(refusal));
      }
    });
    return isDone;
  }

  async function begin(wanted: CatalogChange, begun: Begun, leaving: AbortSignal): Promise<void> {
    try {
      const revision = await revisionUnder(begun, store);
      const prepared = await catalogCommand(store, wanted, revision);
      undone.current = prepared;
      setSent(prepared.requestKey);
      tell(undefined);
      await command.send(prepared);
    } catch (obstacle) {
      const text = catalogMessage(notStarted(obstacle));
      tell(text);
      tellIfLeft(leaving, text);
    }
  }

  /** Keeps a whole change on the phone, and sends it. `begun` is what it was made on. */
  async function change(wanted: CatalogChange, begun: Begun | undefined = page ?? catalogue): Promise<void> {
    const isOpen = manageable && (!isOfToppings(wanted) || catalogue.toppingsEnabled === true);
    if (!begun || !editable || !isOpen) return;
    // Until this one is sent, what was said of the last would seem to be said of it.
    tell('');
    await action.run((leaving) => begin(wanted, begun, leaving));
  }

  async function resend(): Promise<CatalogCommand | undefined> {
    undone.current = undefined;
    await command.send();
    return undone.current;
  }

  function resume() {
    tell(undefined);
    void action.run(async (leaving) => {
      const refused = await resend();
      if (!isFilled(refused)) return;
      // A new product is in nobody's way, and an open form knows what it began with.
      const isNew = refused.operation === 'create';
      const begun = page ?? (isNew && ({ kind: 'product', revision: refused.expectedRevision } as const));
      if (begun) await begin(changeIn(refused), begun, leaving);
      if (!page && isFilled(undone.current)) setUnsaved(undone.current);
    });
  }

  return {
    store,
    catalogue,
    busy,
    editable,
    /** The quick changes are open, and all others. */
    managed,
    manageable,
    command,
    /** The phone keeps a change that nobody has confirmed. */
    isHeld: pending !== null && !fresh,
    resumable: !busy && ready,
    error: (told ?? outcomeText()) || (failure === undefined ? '' : catalogReadMessage(failure)),
    confirmation: done && told === undefined ? doneText(done) : '',
    page,
    open(next: MenuPage) {
      tell('');
      setSent(undefined);
      setPage(next);
    },
    close() {
      setPage(null);
      // Why the form was refused is no news of the menu; why nothing can be changed still is.
      if (editable) tell('');
    },
    say: tell,
    quick,
    change,
    resume,
    reload() {
      if (busy || pending) return;
      // Why nothing can be changed stays in sight.
      tell(ready && (told !== undefined || !done) ? '' : undefined);
      void reading.read();
    },
  };
}

/** What a change is built on: the menu as it was when the person began with it. */
async function revisionUnder(begun: Begun, store: StoreAccess): Promise<number> {
  const isForm = 'kind' in begun && begun.kind !== 'prices';
  return isForm ? revisionFor(store, begun) : begun.revision;
}

const isFilled = (command?: CatalogCommand): command is FilledCommand =>
  command !== undefined && ('product' in command || 'globalToppings' in command);

function changeIn(command: CatalogCommand): CatalogChange {
  const { action, storeId, requestKey, expectedRevision, ...change } = command;
  return change;
}

/** The form as it was when its change was given. For a product that has left the menu meanwhile it is a new one's. */
function formOf(
  command: FilledCommand,
  { revision, items, globalToppings = [] }: ManagedCatalog,
): FilledPage {
  if (command.operation === 'toppings') {
    return { kind: 'toppings', revision, toppings: globalToppings, unsaved: command.globalToppings };
  }
  const item = items.find(({ id }) => command.operation === 'update' && id === command.itemId);
  return { kind: 'product', revision, item, unsaved: command };
}

/** A phone that doesn't answer keeps nothing new, and nothing was sent. */
function notBegun(failure: unknown): never {
  throw notStarted(failure);
}

function keptCommands(scope: Parameters<typeof restoreCatalogPending>[0]) {
  return {
    key: catalogPendingKey(scope),
    restore: () => restoreCatalogPending(scope).catch(notBegun),
    persist: (command: CatalogCommand) => persistCatalogPending(scope, command).catch(notBegun),
    clear: (command: CatalogCommand) => clearCatalogPending(scope, command),
    discard: () => discardCatalogPending(scope),
  };
}

function doneText({ pending, reply }: { pending: CatalogCommand; reply: CatalogOutcome }): string {
  if (reply.command.archived) {
    return 'Prodotto archiviato e reso non disponibile: i collegamenti allo storico sono conservati.';
  }
  if (pending.operation === 'remove') return 'Prodotto rimosso.';
  return isOfToppings(pending) ? 'Topping globali aggiornati.' : 'Menu aggiornato.';
}
