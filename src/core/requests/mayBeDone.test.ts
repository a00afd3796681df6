/*
 * Checks how failures are sorted into those that leave a command's outcome open and those that
 * settle it, and then how sentOnceMore uses that to choose which of two failures to tell. The
 * error's class, status and code decide, so the cases build real errors of each kind.
 */
import { ApiError } from './apiError';
import { CashRequestError } from './commands';
import { CommandFailure } from './confirmedCommand';
import { mayBeDone, sentOnceMore } from './mayBeDone';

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

const lost = new Error('RESULT_UNKNOWN');
const refused = new CashRequestError('STATE_CONFLICT', undefined, 409);

// Only a refusal of the command itself, like the 409, replaces the first failure. A 429, a missing
// token or a 504 says nothing about the first sending, so its lost answer is told.
test.each([
  ['was refused the second time', refused, refused],
  ['may not ask just now', new CashRequestError('RATE_LIMITED', undefined, 429), lost],
  ['has nobody to go for any more', new Error('UNAUTHENTICATED'), lost],
  ['met a gateway that waited too long', new CashRequestError('SERVICE_UNAVAILABLE', undefined, 504), lost],
])('a command whose first answer got lost, and that %s', async (_, second, told) => {
  const send = jest.fn().mockRejectedValueOnce(lost).mockRejectedValueOnce(second);
  await expect(sentOnceMore(send)).rejects.toBe(told);
});
