import { settings } from '#/core/settings';
import { failuresOnMutations } from '#dev/testing/mutations';
import { checkoutUrl, validOnlineResult } from './onlinePayment';

const page = 'https://pagamento.zefo.test/c/pay?id=1#top';

beforeAll(() => {
  settings.checkoutHost = 'pagamento.zefo.test';
});

test.each([
  [page, page],
  ['https://PAGAMENTO.zefo.test:443/c', 'https://pagamento.zefo.test/c'],
  ['https://pagamento.zefo.test:8443/c', null],
  ['https://me@pagamento.zefo.test/c', null],
  ['http://pagamento.zefo.test/c', null],
  ['https://pagamento.zefo.test.example/c', null],
  ['https://example.test/?https://pagamento.zefo.test', null],
  ['pagamento', null],
  [undefined, null],
])('the payment page %p opens at %p', (address, opened) => {
  expect(checkoutUrl(address)).toBe(opened);
});

test('a build without a payment host opens no page', () => {
  const replaced = jest.replaceProperty(settings, 'checkoutHost', '');
  expect(checkoutUrl(page)).toBeNull();
  replaced.restore();
});

test.each([
  [{ state: 'open', url: page }, true],
  [{ state: 'open' }, false],
  [{ state: 'open', url: 'https://example.test/' }, false],
  [{ state: 'paid_pending' }, true],
  [{ state: 'failed', url: null }, false],
  [{ state: 'refunded' }, false],
  [null, false],
])('the payment %j: %p', (reply, expected) => {
  expect(validOnlineResult(reply)).toBe(expected);
});

test('broken replies are refused without a word', () => {
  expect(failuresOnMutations({ state: 'open', url: page }, validOnlineResult)).toEqual([]);
});
