import {
  also,
  anyUuid,
  type Check,
  distinct,
  exactObject,
  list,
  maybe,
  oneOf,
  text,
  whole,
} from '#/core/checks/check';
import {
  type CatalogPhoto,
  type CatalogProduct,
  catalogBulkPrice,
  catalogProduct,
  catalogToppings,
  validCatalogPhoto,
} from './catalogue';

/** The photo stays as it is where it is absent, and goes with null. */
export type WithProduct = { product: CatalogProduct; photo?: CatalogPhoto | null };

/** What may be done to a whole menu, with what each of it needs. */
export type CatalogChange =
  | ({ operation: 'create' } & WithProduct)
  | ({ operation: 'update'; itemId: string } & WithProduct)
  | { operation: 'remove'; itemId: string }
  | { operation: 'reorder'; itemIds: string[] }
  | { operation: 'prices'; itemIds: string[]; percent: string }
  | { operation: 'toppings'; globalToppings: string[] }
  | { operation: 'syncToppings' };

/** Whether it is about the toppings that all products share. */
export function isOfToppings({ operation }: Pick<CatalogChange, 'operation'>): boolean {
  return operation === 'toppings' || operation === 'syncToppings';
}

export type CatalogCommand = {
  action: 'manageCatalog';
  storeId: string;
  requestKey: string;
  expectedRevision: number;
} & CatalogChange;

const invalid = () => new Error('INVALID_SAVED_COMMAND');

const id = text(undefined, 1);
const ids = also(list(id, undefined, 1), distinct);
/** Whether it is sound, its own rule tells. */
const given: Check<unknown> = (value): value is unknown => value !== undefined;
const withProduct = { product: given, photo: maybe(validCatalogPhoto) };

const fields: Record<CatalogChange['operation'], Record<string, Check<unknown>>> = {
  create: withProduct,
  update: { itemId: id, ...withProduct },
  remove: { itemId: id },
  reorder: { itemIds: ids },
  prices: { itemIds: ids, percent: text() },
  toppings: { globalToppings: given },
  syncToppings: {},
};

function hasForm(value: unknown, storeId: string): value is CatalogCommand {
  const { operation } = (value ?? {}) as { operation?: unknown };
  if (typeof operation !== 'string' || !Object.hasOwn(fields, operation)) return false;
  return exactObject({
    action: oneOf('manageCatalog'),
    storeId: oneOf(storeId),
    requestKey: anyUuid,
    operation: text(),
    expectedRevision: whole(1),
    ...fields[operation as CatalogChange['operation']],
  })(value);
}

/** The same command, if it may be sent for the store. */
export function validateCatalogPending(command: unknown, storeId: string): CatalogCommand {
  if (!hasForm(command, storeId)) throw invalid();
  if ('product' in command) {
    const { imageUrl } = catalogProduct(command.product);
    if (command.photo && imageUrl !== null) throw invalid();
  }
  if (command.operation === 'toppings') catalogToppings(command.globalToppings);
  if (command.operation === 'prices') catalogBulkPrice(0, command.percent);
  return command;
}
