import { CashRequestError } from './commands';
import { isRefusal } from './refusal';
import { ShopRequestError } from './shopRequest';

test.each([
  ['the shop’s own answer', new ShopRequestError('SLOT_FULL'), true],
  ['a gateway that waited too long', new ShopRequestError('SERVICE_UNAVAILABLE', undefined, 504), false],
  ['a refusal without a reason', new CashRequestError('SERVICE_UNAVAILABLE', undefined, 400), false],
  ['a fault on the server’s side', new CashRequestError('INTERNAL', undefined, 500), false],
  ['no answer', new Error('RESULT_UNKNOWN'), false],
])('whether nothing was done after %s', (_, failure, isRefused) => {
  expect(isRefusal(failure)).toBe(isRefused);
});
