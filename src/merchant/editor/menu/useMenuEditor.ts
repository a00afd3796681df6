import { useState } from 'react';
import { useKeptCommand } from '#/core/kept/useKeptCommand';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import type { CatalogItem } from '#/shop/menu/pricing';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import type { StoreAccess } from '../../storeRequest';
import { type CatalogChange, type CatalogCommand, isOfToppings } from './catalogCommand';
import {
  catalogPendingKey,
  clearCatalogPending,
  persistCatalogPending,
  restoreCatalogPending,
} from './catalogPending';
import {
  type CatalogOutcome,
  catalogCommand,
  catalogMessage,
  catalogReadMessage,
  isCatalogRefusal,
  type ManagedCatalog,
  manageCatalog,
  notStarted,
  type QuickPatch,
  readCatalog,
  revisionFor,
  showsPatch,
  updateCatalog,
} from './managedCatalog';

/** What is open over the menu. It keeps the revision that it began with: a change made since is not overwritten. */
export type MenuPage = { revision: number } & (
  | { kind: 'product'; item?: CatalogItem }
  | { kind: 'toppings'; toppings: string[] }
  | { kind: 'prices'; ids: string[] }
);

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

  const reading = useReading({
    about: [origin, getToken, actorId, storeId],
    read: (signal) => readCatalog(store, signal),
  });
  const { value: catalogue, failure, loading } = reading;

  const command = useKeptCommand<CatalogCommand, CatalogCommand, CatalogOutcome>({
    store: keptCommands({ origin, actorId, storeId }),
    record: (change) => change,
    async send(change) {
      const outcome = await manageCatalog(store, change);
      reading.change(() => outcome);
      return outcome;
    },
    isFinal: isCatalogRefusal,
    refused: 'goes',
    message: catalogMessage,
    async refresh() {
      await reading.refresh();
      return true;
    },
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
    tell(catalogReadMessage(refusal));
    const now = await readCatalog(store).catch(() => undefined);
    if (!now) return false;
    reading.change(() => now);
    const isMade = showsPatch(now, id, patch);
    if (isMade) tell('');
    return isMade;
  }

  function tellIfLeft(leaving: AbortSignal, text: string) {
    if (leaving.aborted) tellElsewhere(getToken, t, 'Menu', text);
  }

  /** Changes one thing about a product at once. Nothing of it is kept; true when it is done. */
  async function quick({ id }: CatalogItem, patch: QuickPatch): Promise<boolean> {
    if (!editable || !managed) return false;
    let isDone = false;
    tell('');
    await action.run(async (leaving) => {
      try {
        const changed = await updateCatalog(store, id, catalogue.revision, patch);
        reading.change(() => changed);
        isDone = true;
      } catch (refusal) {
        isDone = await wasMadeAllTheSame(refusal, id, patch);
        if (!isDone) tellIfLeft(leaving, catalogReadMessage(refusal));
      }
    });
    return isDone;
  }

  /** Keeps a whole change on the phone, and sends it. */
  async function change(wanted: CatalogChange): Promise<void> {
    const isOpen = manageable && (!isOfToppings(wanted) || catalogue.toppingsEnabled === true);
    if (!editable || !isOpen) return;
    const begun = page ?? catalogue;
    tell(undefined);
    await action.run(async (leaving) => {
      try {
        const revision = await revisionUnder(begun, store);
        const prepared = await catalogCommand(store, wanted, revision);
        setSent(prepared.requestKey);
        await command.send(prepared);
      } catch (obstacle) {
        const text = catalogMessage(notStarted(obstacle));
        tell(text);
        tellIfLeft(leaving, text);
      }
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
    close: () => setPage(null),
    say: tell,
    quick,
    change,
    resume() {
      tell(undefined);
      void command.send();
    },
    reload() {
      if (busy || pending) return;
      // Why nothing can be changed stays in sight.
      tell(done || !ready ? undefined : '');
      void reading.read();
    },
  };
}

/** What a change is built on: the menu as it was when the person began with it. */
async function revisionUnder(begun: MenuPage | ManagedCatalog, store: StoreAccess): Promise<number> {
  return 'kind' in begun && begun.kind === 'product' ? revisionFor(store, begun) : begun.revision;
}

function keptCommands(scope: Parameters<typeof restoreCatalogPending>[0]) {
  return {
    key: catalogPendingKey(scope),
    restore: () =>
      restoreCatalogPending(scope).catch(() => {
        throw new Error('INVALID_SAVED_COMMAND');
      }),
    persist: (command: CatalogCommand) =>
      persistCatalogPending(scope, command).catch((failure) => {
        throw notStarted(failure);
      }),
    clear: (command: CatalogCommand) => clearCatalogPending(scope, command),
  };
}

function doneText({ pending, reply }: { pending: CatalogCommand; reply: CatalogOutcome }): string {
  if (reply.command.archived) {
    return 'Prodotto archiviato e reso non disponibile: i collegamenti allo storico sono conservati.';
  }
  if (pending.operation === 'remove') return 'Prodotto rimosso.';
  return isOfToppings(pending) ? 'Topping globali aggiornati.' : 'Menu aggiornato.';
}
