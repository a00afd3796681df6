/*
 * Each `start` makes a new reader, as a relaunch would, while the remembered link stays in storage
 * between them: every expectation builds on the ones before it.
 */
import { expectReturn, launchReader } from './launch';

jest.mock('./secureStorage');

test('a launch link counts for one start, and again after a start without it or a way out of the app', async () => {
  const start = (link: string | null) => launchReader(async () => link);
  const first = start('zarorevo://orders');
  // Two calls on one reader share a single reading; a second one would find the link already used.
  expect(await Promise.all([first(), first()])).toEqual(['zarorevo://orders', 'zarorevo://orders']);
  expect(await start('zarorevo://orders')()).toBeNull();
  await expectReturn();
  expect(await start('zarorevo://orders')()).toBe('zarorevo://orders');
  expect(await start('zarorevo://referral?ref=AB')()).toBe('zarorevo://referral?ref=AB');
  expect(await start(null)()).toBeNull();
  expect(await start('zarorevo://referral?ref=AB')()).toBe('zarorevo://referral?ref=AB');
});
