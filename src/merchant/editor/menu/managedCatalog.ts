import {
  also,
  anything,
  anyUuid,
  type Check,
  type Checked,
  distinct,
  either,
  flag,
  holding,
  list,
  matching,
  maybe,
  number,
  object,
  oneOf,
  optional,
  readableDate,
  text,
  whole,
} from '#/core/checks/check';
import { isSame } from '#/core/kept/kept';
import { codeOf, errorText } from '#/core/requests/errorText';
import { ShopRequestError, shopRequest } from '#/core/requests/shopRequest';
import type { CatalogItem } from '#/shop/service/pricing';
import { type StoreAccess, storeRequest } from '../../storeRequest';
import { type CatalogChange, type CatalogCommand, isOfToppings } from './catalogCommand';
import { minorOf } from './productFields';

const item = object({
  id: text(),
  punto_vendita_id: text(),
  image_id: maybe(anyUuid),
  name: text(),
  category: text(),
  base_price: number(0),
}) as Check<CatalogItem>;

const counts: Check<Record<string, string>> = (value): value is Record<string, string> =>
  object({})(value) && Object.values(value).every(matching(/^\d+$/));

/** How much of each product was sold within the last 30 days. */
const sales = either(
  holding({ state: 'unavailable' }),
  object({
    state: oneOf('ready'),
    asOf: readableDate,
    from: readableDate,
    source: oneOf('native_orders'),
    byItem: counts,
  }),
);

const topping = also(text(100), (name) => name.trim() !== '');

const catalogue = object({
  native: flag,
  managed: flag,
  revision: whole(1),
  managementEnabled: optional(flag),
  imagesEnabled: optional(flag),
  toppingsEnabled: optional(flag),
  globalToppings: optional(also(list(topping, 200), distinct)),
  sales: optional(sales),
  items: also(list(item), (items) => distinct(items.map(({ id }) => id))),
});

/** A store's menu as those see it who may change it. */
export type ManagedCatalog = Checked<typeof catalogue>;

export function validCatalog(value: unknown, storeId: string): value is ManagedCatalog {
  return (
    catalogue(value) &&
    value.items.every((each) => each.punto_vendita_id === storeId) &&
    (value.toppingsEnabled !== true || value.globalToppings !== undefined)
  );
}

function catalogIn(reply: unknown, { storeId }: StoreAccess): ManagedCatalog {
  if (!validCatalog(reply, storeId)) throw new Error('SERVICE_UNAVAILABLE');
  return reply;
}

export async function readCatalog(store: StoreAccess, signal?: AbortSignal): Promise<ManagedCatalog> {
  return catalogIn(await storeRequest(store, 'catalog', {}, signal), store);
}

/** What can be changed of a product at once, one at a time. */
export type QuickPatch =
  { isAvailable: boolean } | { basePriceMinor: number } | { soldOutDate: string | null };

async function updateCatalog(
  store: StoreAccess,
  itemId: string,
  expectedRevision: number,
  patch: QuickPatch,
): Promise<ManagedCatalog> {
  const reply = await storeRequest(store, 'updateCatalog', { itemId, expectedRevision, patch });
  return catalogIn(reply, store);
}

/** A menu that has moved on refuses the change: as long as nobody has touched this product, it is sent once more. */
export async function updateProduct(
  store: StoreAccess,
  item: CatalogItem,
  revision: number,
  patch: QuickPatch,
): Promise<ManagedCatalog> {
  try {
    return await updateCatalog(store, item.id, revision, patch);
  } catch (refusal) {
    const newest = codeOf(refusal) === changed ? await revisionFor(store, { item, revision }) : revision;
    if (newest === revision) throw refusal;
    return updateCatalog(store, item.id, newest, patch);
  }
}

/** Whether the menu is as the change wanted it. */
export function showsPatch({ items }: ManagedCatalog, itemId: string, patch: QuickPatch): boolean {
  const product = items.find(({ id }) => id === itemId);
  if (!product) return false;
  if ('isAvailable' in patch) return (product.is_available !== false) === patch.isAvailable;
  if ('basePriceMinor' in patch) return minorOf(product.base_price) === patch.basePriceMinor;
  return (product.sold_out_date ?? null) === patch.soldOutDate;
}

/** What a form was opened on. */
type Begun = { revision: number; item?: CatalogItem; toppings?: string[] };

/**
 * The revision that a form is saved on. As long as nobody else has changed what it is about, that is the newest one:
 * what happened to the rest of the menu is no reason to refuse it. Otherwise it is the form's own.
 */
export async function revisionFor(store: StoreAccess, { item, toppings, revision }: Begun): Promise<number> {
  const now = await readCatalog(store);
  const current = now.items.find(({ id }) => id === item?.id);
  const isUntouched =
    (!item || isSame(current, item)) && (!toppings || isSame(now.globalToppings ?? [], toppings));
  return isUntouched ? now.revision : revision;
}

const context = object({
  actorId: text(),
  requestKey: anyUuid,
  catalogStores: anything,
  managedStores: anything,
});

/** A change with the key under which the shop will know it, once the person proves to be the one who may make it. */
export async function catalogCommand(
  { origin, getToken, actorId, storeId }: StoreAccess,
  { operation, ...fields }: CatalogChange,
  expectedRevision: number,
): Promise<CatalogCommand> {
  const reply = await shopRequest(origin, getToken, { action: 'context' });
  if (!context(reply) || reply.actorId !== actorId || !storesIn(reply).includes(storeId)) {
    throw new Error('SHOP_FORBIDDEN');
  }
  const { requestKey } = reply;
  const command = { action: 'manageCatalog', storeId, requestKey, operation, expectedRevision, ...fields };
  return command as CatalogCommand;
}

function storesIn({ catalogStores, managedStores }: Checked<typeof context>): unknown[] {
  const stores = catalogStores === undefined ? managedStores : catalogStores;
  return Array.isArray(stores) ? stores : [];
}

const outcome = object({ command: object({ revision: whole() }) });
export type CatalogOutcome = ManagedCatalog & { command: { revision: number; archived?: unknown } };

/** Sends a change. Fails unless the reply proves that it was made. */
export async function manageCatalog(store: StoreAccess, command: CatalogCommand): Promise<CatalogOutcome> {
  const { origin, getToken, actorId } = store;
  const reply = catalogIn(await shopRequest(origin, getToken, command, actorId), store);
  const isConfirmed =
    reply.managementEnabled && (!isOfToppings(command) || reply.toppingsEnabled === true) && outcome(reply);
  if (!isConfirmed) throw new Error('SERVICE_UNAVAILABLE');
  return reply as CatalogOutcome;
}

const changed = 'CATALOG_CHANGED';
const refusals = [changed, 'CATALOG_ITEM_NOT_FOUND', 'INVALID_CATALOG', 'INVALID_CATALOG_PHOTO'];

/** The shop will never make this change: it needs to be kept no longer. */
export function isCatalogRefusal(failure: unknown): boolean {
  return failure instanceof ShopRequestError && refusals.includes(failure.message);
}

const startCodes = [
  'SHOP_FORBIDDEN',
  'INVALID_SAVED_COMMAND',
  'CATALOG_COMMAND_TOO_LARGE',
  'CATALOG_PENDING_EXISTS',
];

/** Why a change was not even sent. */
export function notStarted(failure: unknown): Error {
  return new Error(startCodes.includes(codeOf(failure)) ? codeOf(failure) : 'CATALOG_NOT_STARTED');
}

const texts: Record<string, string> = {
  CATALOG_COMMAND_TOO_LARGE:
    'Scheda troppo grande. Riduci la foto o gli elenchi del prodotto e salva di nuovo.',
  CATALOG_PENDING_EXISTS: 'Un altro invio è già salvato. Riprendi quello prima di nuove modifiche.',
  INVALID_SAVED_COMMAND:
    'Comando salvato non leggibile. Non inviare altre modifiche: verifica la memoria del dispositivo e riapri il menu.',
  CATALOG_CHANGED:
    'Il menu è cambiato. Chiudi la scheda e riaprila per confrontare i dati aggiornati prima di salvare.',
  CATALOG_IMAGE_NOT_READY: 'Il caricamento foto non è attivo per questo negozio.',
  INVALID_CATALOG_PHOTO: 'Foto non valida. Scegli un’altra immagine e salva di nuovo.',
  INVALID_CATALOG: 'Controlla i campi del prodotto e i prezzi.',
  CATALOG_ITEM_NOT_FOUND: 'Prodotto non più presente. Aggiorna il menu.',
  CATALOG_NOT_READY: 'Gestione completa non ancora attiva per questo negozio.',
  CATALOG_NOT_MIGRATED: 'Prima va collegato il catalogo nativo del negozio.',
  CATALOG_NOT_STARTED:
    'Salvataggio non avviato. Controlla connessione e memoria del dispositivo, poi riprova.',
  SHOP_FORBIDDEN: 'Non hai più accesso alla gestione di questo negozio.',
  UNAUTHENTICATED: 'Accesso scaduto. Accedi di nuovo per riprendere.',
  REQUEST_CONFLICT: 'Il comando salvato richiede verifica. Non creare un secondo prodotto.',
};

/** For a change that the phone keeps. */
export function catalogMessage(failure: unknown): string {
  return errorText(
    failure,
    texts,
    'Salvataggio non confermato. Riprendi lo stesso invio: il comando è conservato e non verrà duplicato.',
  );
}

/** For a reading or a quick change, of which nothing is kept. */
export function catalogReadMessage(failure: unknown): string {
  return errorText(failure, texts, 'Servizio non disponibile. Riprova.');
}

/** For a change that was made in the list of products: no form is open that could be opened again. */
export const listMessage = (message: (failure: unknown) => string) => (failure: unknown) =>
  codeOf(failure) === changed
    ? 'Il menu è cambiato nel frattempo e nulla è stato salvato. Controlla e riprova.'
    : message(failure);
