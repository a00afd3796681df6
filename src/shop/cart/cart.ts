import { isUnsound } from '#/core/kept/kept';
import { pauseAfter } from '#/core/kept/readKept';
import { keepingSameParts } from '#/core/screen/sameParts';
import { createSound, type Sound } from '#/platform/sounds';
import { Alert } from '#/ui/kit';
import type { Loads } from '../orders/orderLoads';
import { allCategories, isBusy, type Panel, type PanelState } from '../panel/panel';
import { type DeliveryChoice, emptyChoice } from '../service/delivery';
import type { CartLine, CatalogItem } from '../service/pricing';
import type { ShopOrder } from '../service/shopOrder';
import { beginCartAnew, type CartDraft, cartKey, emptyCart, readCart, writeCart } from './cartDraft';
import { cartNotice } from './cartNotice';
import { cartPrice, linePrice } from './cartPrice';

export type CartState = {
  cart: CartDraft;
  /** The stored cart was read: from now on it is written, and may be sent. */
  restored: boolean;
  /** There is a stored cart that can't be read. It may hold an order that was sent. */
  isCartUnreadable: boolean;
  /** The item that the editor shows; `place` is its line in the cart, absent for a new one. */
  editing?: { item: CatalogItem; place?: number };
  justAdded?: string;
  sheetOpen: boolean;
};

const mostOfOneLine = 50;
const justAddedMs = 1_400;
const unsaved = 'Impossibile salvare il carrello sul dispositivo.';

let dropSound: Sound | undefined;

function playDrop() {
  try {
    dropSound ??= createSound(require('../../../assets/sounds/cart-drop.wav'));
    dropSound.play();
  } catch {
    // The line is in the cart all the same.
  }
}

export function newLine({ id, sizes }: CatalogItem): CartLine {
  return { itemId: id, quantity: 1, size: sizes?.[0]?.label ?? null, added: [], removed: [], notes: '' };
}

/** An order is on its way, or may be sent again: what was confirmed must stay as it is. */
export const isCartLocked = ({ cart, working }: PanelState) =>
  cart.pending !== undefined || (working && cart.confirmed === true);

/** The lines with another in one place, or without that place. */
function withLine(lines: CartLine[], place: number, line?: CartLine): CartLine[] {
  return lines.flatMap((kept, i) => (i === place ? (line ?? []) : kept));
}

export type Cart = ReturnType<typeof createCart>;

/** The cart that the phone keeps, and everything that puts lines into it or takes them out. */
export function createCart(panel: Panel, loads: Loads) {
  const key = cartKey(panel.identity, panel.phoneCustomer?.memberId);
  let unmark: ReturnType<typeof setTimeout> | undefined;
  let restoring: ReturnType<typeof setTimeout> | undefined;
  let silences = 0;

  /** Shows a cart and keeps it; the promise tells whether the phone has it. */
  function put(cart: CartDraft): Promise<void> {
    panel.change({ cart });
    return panel.now.restored ? writeCart(key, cart) : Promise.resolve();
  }

  function putAnyhow(cart: CartDraft): void {
    put(cart).catch(() => panel.showToast({ error: unsaved }));
  }

  /** The person changes the cart: what was said of it as it was holds no more. */
  function change({ confirmed: _, ...cart }: CartDraft): void {
    panel.change({ error: '' });
    putAnyhow(cart);
  }

  function commit(item: CatalogItem, line: CartLine, place?: number) {
    if (isCartLocked(panel.now)) return;
    const { cart } = panel.now;
    const storeId = item.punto_vendita_id;
    if (place === undefined) playDrop();
    if (cart.storeId !== storeId) change({ ...emptyCart, storeId, lines: [line] });
    else if (place === undefined) change({ ...cart, lines: [...cart.lines, line] });
    else change({ ...cart, lines: withLine(cart.lines, place, line) });

    clearTimeout(unmark);
    unmark = setTimeout(() => panel.change({ justAdded: undefined }), justAddedMs);
    panel.change({
      justAdded: item.id,
      editing: undefined,
      ...(place !== undefined && { sheetOpen: true }),
    });
  }

  /** The cart holds one store's dishes: those of another ask before they take their place. */
  function join(storeId: string, add: () => void): void {
    const { cart } = panel.now;
    if (cart.lines.length === 0 || cart.storeId === storeId) return add();
    const { t } = panel.host;
    Alert.alert(t('Cambiare negozio?'), t('Il carrello contiene prodotti di un altro negozio.'), [
      { text: t('Annulla'), style: 'cancel' },
      { text: t('Svuota e aggiungi'), onPress: add },
    ]);
  }

  /** The stored cart, as soon as it can be read. Dishes chosen meanwhile join it, but never an order that was sent. */
  function takeUp(stored: CartDraft | null): void {
    // It may be asked for twice at once, and the next panel reads it for itself.
    if (panel.now.restored || !panel.isMounted) return;
    const chosen = panel.now.cart;
    panel.change({ restored: true, isCartUnreadable: false, cart: stored ?? emptyCart });
    showItsMenu();
    if (chosen.lines.length === 0 || isCartLocked(panel.now)) return;
    join(chosen.storeId, () => {
      const { cart } = panel.now;
      // Before the others, where one that is being edited keeps its place.
      const lines = [...chosen.lines, ...cart.lines];
      putAnyhow(cart.storeId === chosen.storeId ? { ...cart, lines } : chosen);
      showItsMenu();
    });
  }

  /** An open sheet shows another store's dishes only with their menu. */
  function showItsMenu(): void {
    if (panel.now.sheetOpen && panel.now.cart.storeId) operations.open();
  }

  const operations = {
    key,
    put,
    putAnyhow,

    async restore(): Promise<void> {
      // A panel that goes on has the newest cart, and has written it.
      if (panel.now.restored) return;
      clearTimeout(restoring);
      const told = cartNotice(panel.now);
      try {
        takeUp(await readCart(key));
      } catch (failure) {
        panel.change({ isCartUnreadable: true });
        // The phone may say it the next time.
        if (!isUnsound(failure) && panel.isMounted) {
          restoring = setTimeout(operations.restore, pauseAfter(++silences));
        }
      }
      const notice = cartNotice(panel.now);
      if (notice && notice !== told) panel.showToast({ error: notice });
      else if (panel.now.error === told) panel.change({ error: notice });
    },

    /** For somebody who has read that the unreadable cart may hold an order. Dishes chosen since stay. */
    async beginAnew(): Promise<void> {
      try {
        const stored = await beginCartAnew(key);
        panel.change({ error: '' });
        takeUp(stored);
      } catch {
        panel.showToast({ error: unsaved });
      }
    },

    /**
     * Any change by the person. An order whose answer is awaited stays as it was sent, and a panel that is gone
     * has no say any more in a cart that the next one has read.
     */
    edit(changes: Partial<CartDraft>): void {
      if (!isCartLocked(panel.now) && panel.isMounted) change({ ...panel.now.cart, ...changes });
    },

    /** The chosen time can't be had any more. The person changed nothing: what was said of the cart still holds. */
    dropPickupTime(): void {
      if (!isCartLocked(panel.now) && panel.isMounted) putAnyhow({ ...panel.now.cart, pickupAt: null });
    },

    /** A fee that comes late is for the choice it was asked for, and for no other. */
    chooseDelivery(storeId: string, choice: DeliveryChoice): void {
      const { cart } = panel.now;
      const held = cart.delivery ?? emptyChoice;
      const isSameChoice =
        choice.fulfilment === held.fulfilment &&
        keepingSameParts(held.address, choice.address) === held.address;
      if (cart.storeId !== storeId || (choice.quote && !isSameChoice)) return;
      const isNewDelivery = choice.fulfilment === 'delivery' && held.fulfilment !== 'delivery';
      operations.edit({ delivery: choice, ...(isNewDelivery && { paymentMethod: 'cash' }) });
    },

    /** One touch on a dish; one with sizes has to be chosen first. */
    add(item: CatalogItem): void {
      if (item.sizes?.length) operations.customise(item);
      else operations.save(item, newLine(item));
    },

    customise(item: CatalogItem): void {
      if (!isCartLocked(panel.now)) panel.change({ editing: { item } });
    },

    editLine(item: CatalogItem, place: number): void {
      panel.change({ sheetOpen: false, editing: { item, place } });
    },

    /** Puts a line into the cart, or in the place of another; a cart of another store asks first. */
    save(item: CatalogItem, line: CartLine, place?: number): void {
      join(item.punto_vendita_id, () => commit(item, line, place));
    },

    closeEditor(): void {
      const wasEdit = panel.now.editing?.place !== undefined;
      panel.change({ editing: undefined, ...(wasEdit && { sheetOpen: true }) });
    },

    /** A line that comes to nothing leaves the cart. */
    count(place: number, step: 1 | -1): void {
      const { lines } = panel.now.cart;
      const line = lines[place];
      if (!line) return;
      const quantity = Math.min(line.quantity + step, mostOfOneLine);
      operations.edit({ lines: withLine(lines, place, quantity > 0 ? { ...line, quantity } : undefined) });
    },

    removeFailing(): void {
      const { lines } = panel.now.cart;
      const failing = cartPrice(panel.now)?.failing ?? [];
      operations.edit({ lines: lines.filter((_, place) => !failing.includes(place)) });
    },

    close: () => panel.change({ sheetOpen: false }),

    open(): void {
      const { cart, store } = panel.now;
      const isElsewhere = store !== cart.storeId;
      loads.hush();
      panel.change({
        sheetOpen: true,
        store: cart.storeId,
        ...(isElsewhere && { menuCategory: allCategories, menuSearch: '' }),
      });
    },

    /** The dishes of a past order, at today's prices. */
    reorder(order: ShopOrder): void {
      const { now } = panel;
      if (isBusy(now)) return;
      if (isCartLocked(now)) return panel.showToast({ error: cartNotice(now) });
      if (!now.context?.stores.some(({ id }) => id === order.storeId)) {
        return panel.showToast({ error: 'Questo negozio non è disponibile. Il carrello è conservato.' });
      }
      if (now.cart.lines.length === 0) return replaceWith(order);
      const { t } = panel.host;
      Alert.alert(
        t('Sostituire il carrello?'),
        t('I prodotti dell’ordine verranno ricalcolati con i prezzi e la disponibilità attuali.'),
        [
          { text: t('Annulla'), style: 'cancel' },
          { text: t('Riordina'), onPress: () => replaceWith(order) },
        ],
      );
    },

    stop(): void {
      clearTimeout(unmark);
      clearTimeout(restoring);
    },
  };

  function replaceWith(order: ShopOrder) {
    // The question may have waited for its answer.
    if (isCartLocked(panel.now) || isBusy(panel.now)) return;
    const { storeId } = order;
    const past = order.lines.map(({ itemId, quantity, size, added, removed, notes }) => ({
      itemId,
      quantity,
      size: size ?? null,
      added: [...(added ?? [])],
      removed: [...(removed ?? [])],
      notes: notes ?? '',
    }));
    const lines = past.filter(isStillServed(storeId));
    if (lines.length === 0) {
      return panel.showToast({ error: 'Nessun prodotto di questo ordine è più disponibile.' });
    }
    loads.cancel();
    change({ ...emptyCart, storeId, lines });
    panel.change({
      reviewing: false,
      review: undefined,
      store: storeId,
      menuSearch: '',
      menuCategory: allCategories,
      page: 'shops',
      sheetOpen: true,
    });
    if (lines.length < past.length) {
      panel.showToast({ error: 'Alcuni prodotti non sono più disponibili e non sono stati aggiunti.' });
    }
  }

  /** Without that store's menu at hand every line passes; the sheet tells later which don't. */
  function isStillServed(storeId: string): (line: CartLine) => boolean {
    const { menu, today } = panel.now;
    if (menu.storeId !== storeId || !menu.ready) return () => true;
    return (line) => linePrice(menu.items, storeId, line, today) !== undefined;
  }

  return operations;
}
