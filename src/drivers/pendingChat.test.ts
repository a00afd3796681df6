import { setPendingDriverChat, takePendingDriverChat } from './pendingChat';

test.each([
  ['vesuvio', 29_999, { userId: 'karim' }],
  ['vesuvio', 30_000, undefined],
  ['cattedrale', 0, undefined],
])('the chat asked for is opened at %s after %i ms: %p', (merchant, after, opened) => {
  setPendingDriverChat('vesuvio', 'paolo', 1);
  setPendingDriverChat('vesuvio', 'karim', 1000);
  expect(takePendingDriverChat(merchant, 1000 + after)).toEqual(opened);
  expect(takePendingDriverChat('vesuvio', 1000)).toBeUndefined();
});
