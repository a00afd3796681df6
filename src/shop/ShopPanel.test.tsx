import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { ordersOf } from '#dev/circuit/areas/shop/orders';
import { managedShops, shopsOf } from '#dev/circuit/areas/shop/shops';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { membersOf } from '#dev/circuit/town/members';
import { canPress, press, settled } from '#dev/testing/screen';
import { ShopPanel } from './ShopPanel';
import { emitOrdersChanged } from './service/orderChanges';
import type { CatalogItem } from './service/pricing';

jest.mock(
  'react-native-safe-area-context',
  () => jest.requireActual('react-native-safe-area-context/jest/mock').default,
);
const mockRing = { rewind: async () => {}, play: jest.fn(), pause() {} };
jest.mock('#/platform/sounds', () => ({ createRing: () => mockRing, createSound: () => ({ play() {} }) }));

// Whole screens take their time on a busy machine.
jest.setTimeout(30_000);

function owner() {
  const circuit = createCircuit();
  const { origin, getToken, actorId } = signedIn(circuit, 'Marco Esposito');
  const [shop] = managedShops(circuit.person('Marco Esposito'), circuit);
  if (!shop) throw new Error('Marco has no shop.');
  return { circuit, shop, desk: { origin, getToken, identity: actorId, managedStore: shop.id } };
}

test('a store takes an order for a customer on the phone', async () => {
  const { circuit, desk } = owner();
  const [customer] = membersOf(circuit);
  const phoneCustomer = { memberId: customer?.id ?? '', name: 'Anna Rossi', phone: '0470 41 28 16' };
  const created = jest.fn();
  render(<ShopPanel {...desk} onPhoneOrderCreated={created} phoneCustomer={phoneCustomer} />);

  await press('Aggiungi');
  await press(/^Vedi Carrello/);
  expect(await screen.findByDisplayValue('0470 41 28 16')).toBeTruthy();
  expect(screen.queryByText('Usa i Nubix')).toBeNull();
  expect(screen.getByRole('button', { name: 'Contanti' })).toBeSelected();
  await screen.findByText(/^Ritiro appena pronto/);
  await press(/^Conferma Ordine/);
  await screen.findByText('Confermo');
  // Nobody has read the order yet.
  expect(canPress('Confermo')).toBe(false);
  await press('Confermo');
  await waitFor(() => expect(created).toHaveBeenCalledTimes(1));
  expect(ordersOf(circuit)[0]).toMatchObject({
    memberId: customer?.id,
    phone: '+32470412816',
    phonedTo: desk.identity,
  });
});

test('a phone order for a store that is gone says so, and shows no other store', async () => {
  const { desk } = owner();
  const phoneCustomer = { memberId: 'anna', name: 'Anna Rossi', phone: '0470 41 28 16' };
  render(<ShopPanel {...desk} managedStore="gone" phoneCustomer={phoneCustomer} />);
  await screen.findByText('Questo negozio non è disponibile. Il carrello è conservato.');
  await press('Riprova');
  expect(screen.queryByText('Aperti ora')).toBeNull();
});

test('a menu asks for the photos near the screen, and for those that somebody scrolls to', async () => {
  const { circuit, shop, desk } = owner();
  const [customer] = membersOf(circuit);
  const phoneCustomer = { memberId: customer?.id ?? '', name: 'Anna Rossi', phone: '0470 41 28 16' };
  render(<ShopPanel {...desk} phoneCustomer={phoneCustomer} />);
  const isAsked = ({ id }: { id: string }) =>
    circuit.requests.some(({ text }) => text.includes('"catalogImage"') && text.includes(id));
  const [first, last] = [shop.menu[0], shop.menu.at(-1)] as [CatalogItem, CatalogItem];
  await screen.findByText(last.name);
  await waitFor(() => expect(isAsked(first)).toBe(true));
  await settled();
  expect(isAsked(last)).toBe(false);
  const nativeEvent = { contentOffset: { x: 0, y: 6_000 }, contentSize: { height: 7_000, width: 360 } };
  fireEvent.scroll(screen.getByText(last.name), { nativeEvent });
  await waitFor(() => expect(isAsked(last)).toBe(true));
});

test('a store’s desk shows its queue and no way into the shop', async () => {
  const { desk } = owner();
  render(<ShopPanel {...desk} />);
  await screen.findByText('Ordini del negozio');
  expect((await screen.findAllByText('NUOVO')).length).toBeGreaterThan(0);
  expect(screen.queryByText('Ordina Online')).toBeNull();
  await press('Conferma');
  await screen.findByText('Ordine confermato. I Nubix partiranno solo quando registri l’incasso.');
});

test('an order that has just come takes no press meant for the one whose place it took', async () => {
  AppState.currentState = 'active';
  const { circuit, desk } = owner();
  render(<ShopPanel {...desk} />);
  const waiting = (await screen.findAllByText('NUOVO')).length;
  // A first list is held by nothing, and is one for a moment.
  await act(() => new Promise((resolve) => setTimeout(resolve, 1_100)));
  const [first] = ordersOf(circuit).filter(({ storeId }) => storeId === desk.managedStore);
  if (!first) throw new Error('Nobody has ordered.');
  ordersOf(circuit).unshift({
    ...first,
    id: crypto.randomUUID(),
    status: 'received',
    createdAt: circuit.now(),
  });
  act(() => emitOrdersChanged());
  await waitFor(() => expect(screen.getAllByText('NUOVO')).toHaveLength(waiting + 1));
  const isHeld = () =>
    screen
      .getAllByRole('button', { name: 'Conferma' })
      .map((button) => button.props.accessibilityState?.disabled);
  expect(isHeld()).toEqual(Array(waiting + 1).fill(true));
  await waitFor(() => expect(canPress('Conferma')).toBe(true));
});

test('a desk goes on ringing for the orders that wait, whatever went wrong there', async () => {
  AppState.currentState = 'active';
  const { circuit, desk } = owner();
  render(<ShopPanel {...desk} />);
  await screen.findAllByText('NUOVO');
  await waitFor(() => expect(mockRing.play).toHaveBeenCalled());
  circuit.fail({ action: 'transition', kind: 'refused', code: 'STATE_CONFLICT' });
  await press('Conferma');
  mockRing.play.mockClear();
  await screen.findAllByText(/^Lo stato dell’ordine è cambiato/);
  await waitFor(() => expect(mockRing.play).toHaveBeenCalled());
});

test('orders that could not be read are no empty page once their reason was tapped away', async () => {
  const { circuit, desk } = owner();
  circuit.fail({ action: 'orders', kind: 'refused', status: 500 });
  render(<ShopPanel {...desk} />);
  fireEvent.press(await screen.findByText(/^Servizio non disponibile/));
  expect(screen.queryByText(/^Servizio non disponibile/)).toBeNull();
  screen.getByText(/^Aggiornamento degli ordini non confermato/);
  await press('Aggiorna');
  await waitFor(() => expect(screen.queryByText(/^Aggiornamento degli ordini/)).toBeNull());
});

test('a category asked for again shows again, whatever was chosen meanwhile', async () => {
  const { origin, getToken, actorId: identity } = signedIn(createCircuit(), 'Giulia Ferrari');
  const shop = (sequence: number) => (
    <ShopPanel
      getToken={getToken}
      identity={identity}
      openStore={{ sequence, category: 'pizzeria' }}
      origin={origin}
    />
  );
  render(shop(1));
  await press('Pizzerie');
  await press('Ristoranti');
  expect(screen.queryByRole('button', { name: 'Pizzerie' })).toBeNull();
  screen.rerender(shop(2));
  await screen.findByRole('button', { name: 'Pizzerie' });
});

test.each([
  ['SLOT_FULL', /^Questa fascia si è appena riempita/],
  ['SHOP_CLOSED', /^Il negozio è chiuso/],
])(
  'a time that is gone after a refusal takes neither the day nor the reason along: %s',
  async (code, reason) => {
    const circuit = createCircuit();
    const { origin, getToken, actorId: identity } = signedIn(circuit, 'Giulia Ferrari');
    const { id, slots } = shopsOf(circuit).find((shop) => shop.slots) ?? {};
    render(
      <ShopPanel getToken={getToken} identity={identity} openStore={{ sequence: 1, id }} origin={origin} />,
    );
    await press('Aggiungi');
    await press(/^Vedi Carrello/);
    await press('Domani');
    await press('1 disponibili');
    await press(/^Conferma Ordine/);
    circuit.fail({ action: 'create', kind: 'refused', code });
    if (slots) slots.capacity = 0;
    await press('Confermo');
    await screen.findAllByText('Completo');
    await screen.findAllByText(reason);
    await screen.findAllByText('Seleziona una fascia di ritiro.');
    expect(screen.getByRole('button', { name: 'Domani' })).toBeSelected();
  },
);
