/*
 * Checks that the link percent-encodes the code and that the message ends with the first name, or
 * without signature.
 */
import { inviteLink, inviteMessage } from './inviteLink';

test('an invitation carries the code, and the first name of who sends it', () => {
  const link = inviteLink('AB/1');
  expect(link).toMatch(/\/accedi\?ref=AB%2F1$/);
  expect(inviteMessage(link, ' Anna Maria ').split('\n').slice(1)).toEqual([link, '— Anna']);
  expect(inviteMessage(link, ' ').split('\n')).toHaveLength(2);
});
