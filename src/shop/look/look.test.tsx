import { render, screen } from '@testing-library/react-native';
import { CartDock } from '../cart/CartDock';
import { CheckoutTotals } from '../checkout/CheckoutTotals';
import { ProductCard } from '../menu/ProductCard';
import type { CartProgressRecord, OrderEarnings } from '../service/orderPoints';
import type { CatalogItem } from '../service/pricing';

/** With plain blanks, whichever ones the locale puts before its currency. */
const shown = () =>
  screen.getAllByText(/./).map(({ props }) => [props.children].flat().join('').replace(/\s/g, ' '));

const plain = { id: '1', name: 'Margherita', base_price: 6, global_toppings: [], ingredients: ['basilico'] };

test.each<[string, object, string, boolean]>([
  ['without choices', { removable_ingredients: [] }, '6,00 €', false],
  ['with ingredients to leave out', {}, '6,00 €', true],
  ['with sizes', { removable_ingredients: [], sizes: [{ price: 8.5 }, { price: 7 }] }, 'da 7,00 €', true],
])('an item %s', (_, about, price, custom) => {
  const item = { ...plain, ...about } as unknown as CatalogItem;
  render(
    <ProductCard added={false} item={item} onAdd={jest.fn()} onCustomize={jest.fn()} selected={false} />,
  );
  expect(shown()).toContain(price);
  expect(screen.queryAllByRole('button', { name: 'Personalizza Margherita' })).toHaveLength(custom ? 1 : 0);
});

test.each([
  [undefined, '#ed1044'],
  [{ progressBps: 4999 }, '#ed1044'],
  [{ progressBps: 5000 }, '#ff7a0b'],
  [{ progressBps: 10_000, reached: true }, '#009b75'],
])('the cart’s bar with a progress of %j is %s', (about, color) => {
  const progress = about && ({ source: 'store', reached: false, ...about } as CartProgressRecord);
  render(<CartDock count={1} onPress={jest.fn()} progress={progress} total={850} />);
  expect(screen.getByRole('button')).toHaveStyle({ backgroundColor: color });
  expect(screen.queryByRole('progressbar') !== null).toBe(progress?.reached === false);
  expect(shown()).toContain('1 articolo');
});

test('totals leave out what is not there', () => {
  const earnings = { totalCustomerPoints: 0, bonusPoints: 0 } as OrderEarnings;
  render(<CheckoutTotals delivery={0} earnings={earnings} pointsSpent={0} subtotal={1000} tip={0} />);
  expect(shown()).toEqual(['Subtotale', '10,00 €', 'Totale', '10,00 €']);

  const bonus = { totalCustomerPoints: 1240, bonusPoints: 620 } as OrderEarnings;
  screen.rerender(
    <CheckoutTotals delivery={300} earnings={bonus} pointsSpent={200} review subtotal={1000} tip={100} />,
  );
  expect(shown()).toEqual([
    'Subtotale',
    '10,00 €',
    'Consegna',
    '3,00 €',
    'Sconto NB',
    '− 2,00 € · 200 NB',
    'Mancia',
    '+ 1,00 €',
    'Totale',
    '12,00 €',
    'Guadagni · punti doppi',
    '+1.240 NB',
  ]);
});
