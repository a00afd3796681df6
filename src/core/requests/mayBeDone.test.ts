import { ApiError } from './apiError';
import { CashRequestError } from './commands';
import { CommandFailure } from './confirmedCommand';
import { mayBeDone } from './mayBeDone';

test.each([
  ['got no answer', new Error('RESULT_UNKNOWN'), true],
  ['got an answer that says nothing', new SyntaxError(), true],
  ['met a gateway that waited too long', new CashRequestError('SERVICE_UNAVAILABLE', undefined, 504), true],
  ['was refused', new CashRequestError('FORBIDDEN', undefined, 403), false],
  ['found no network to renew the session with, and was never sent', new ApiError(401), false],
  ['had nobody to go for', new Error('UNAUTHENTICATED'), false],
  ['was a member’s own, and got no answer', new CommandFailure('RESULT_UNKNOWN', true), true],
  ['was a member’s own, and was refused', new CommandFailure('INVALID_ADDRESS'), false],
])('whether a command may have been carried out that %s', (_, failure, isOpen) => {
  expect(mayBeDone(failure)).toBe(isOpen);
});
