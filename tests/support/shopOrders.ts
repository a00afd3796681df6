import { orderCode } from '../../dev/circuit/areas/shop/order';
import { ordersOf } from '../../dev/circuit/areas/shop/orders';
import type { Phone } from './walk';

export { atLunch } from '../../dev/testing/clock';

/** A button of one order on a store's desk. */
export function buttonOn({ page }: Phone, code: string, name: string) {
  // The innermost block around the code and the last button of every order is its card.
  const last = page.getByText('Stampa', { exact: true });
  const card = page.locator('div').filter({ hasText: code }).filter({ has: last }).last();
  return card.getByRole('button', { name, exact: true });
}

/** Presses what takes an order on; again when news of the order came in between, which hold its buttons. */
export async function pressOn(desk: Phone, code: string, name: string) {
  const button = buttonOn(desk, code, name);
  for (let isTaken = false; !isTaken; ) {
    await button.click();
    isTaken = await button.waitFor({ state: 'detached', timeout: 5_000 }).then(
      () => true,
      () => false,
    );
  }
}

/** Opens a store's menu out of the directory, which may lie behind the menu that was open last. */
export async function openMenu({ button, press, sees }: Phone, store: string) {
  await press('Ordina');
  const back = button('‹ Tutti i negozi');
  await back.or(button(store)).first().waitFor();
  if (await back.isVisible()) await back.click();
  await press(store);
  await sees('Recensisci');
}

/** Puts a dish into the cart as it stands on the menu. */
export async function add({ press, type, sees }: Phone, dish: string) {
  await type('Cerca nel menu', dish);
  await press('Aggiungi');
  await sees('Aggiunto');
}

export async function openCart({ page, sees }: Phone) {
  await page.getByText('Vedi Carrello').click();
  await sees(/^Il Tuo Ordine/);
}

/** Orders a pizza and pays for it online: the member's network earns at once. */
export async function buyPizza(phone: Phone) {
  const { page, press } = phone;
  await openMenu(phone, 'Pizzeria Vesuvio');
  await add(phone, 'diavola');
  await openCart(phone);
  await press('Paga ora');
  const opened = page.context().waitForEvent('page');
  await press(/^Conferma Ordine/);
  await press('Confermo');
  const payment = await opened;
  await payment.getByRole('button', { name: /^Paga \d/ }).click();
}

/** The code of the order that reached the circuit last. */
export function newestOrder({ circuit }: Phone): string {
  const [order] = ordersOf(circuit);
  return `#${order && orderCode(order)}`;
}
