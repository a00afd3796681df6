import { ApiError } from '#/core/requests/apiError';
import { changed, failuresOnMutations } from '#dev/testing/mutations';
import { validateNetworkSection } from './sections';

const list = {
  state: 'ready',
  exportedAt: null,
  items: [
    {
      id: 'conversation_1',
      title: 'Anna',
      kind: 'direct',
      imageUrl: 'https://api.zefo.test/anna.jpg',
      otherMemberId: null,
      lastMessage: 'Ciao',
      at: '2027-01-01T10:00:00Z',
      unread: 3,
    },
  ],
};

const validate = (body: unknown) => validateNetworkSection('chat', body);

test('takes a list of conversations, and a broken one whole or not at all', () => {
  expect(validate(list)).toBe(list);
  expect(failuresOnMutations(list, validate)).toEqual(['ApiError: MEMBER_API_ERROR']);
});

test.each([
  { state: 'unavailable' },
  { exportedAt: undefined },
  { 'items.0.unread': 501 },
  { 'items.0.otherMemberId': undefined },
  { 'items.0.imageUrl': 'https://anna@api.zefo.test/' },
])('refuses %j', (change) => {
  expect(() => validate(changed(list, change))).toThrow(new ApiError(502));
});
