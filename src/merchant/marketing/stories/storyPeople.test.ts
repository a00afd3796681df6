import { parseStoryPeople, personName, validStoryPeople } from './storyPeople';

const storyId = '3f6c1d52-8a0e-4b7f-9c35-51d2e8a4f701';
const viewer = { memberId: null, name: 'Anna', at: '2026-12-31T20:15:00Z', reaction: null };
const reactor = { ...viewer, reaction: 'wow' };
const lists = { storyId, enabled: true, reactors: [reactor], viewers: [viewer] };

test.each([
  ['with both lists', {}, true],
  ['of another story', { storyId: storyId.toUpperCase() }, false],
  ['with people though reactions are off', { enabled: false }, false],
  ['without anybody while reactions are off', { enabled: false, reactors: [], viewers: [] }, true],
  ['with a reactor who has not reacted', { reactors: [viewer] }, false],
  ['with a viewer who has reacted', { viewers: [reactor] }, false],
  ['with 101 viewers', { viewers: Array(101).fill(viewer) }, false],
  [
    'with the longest name and member',
    { viewers: [{ ...viewer, name: 'a'.repeat(120), memberId: 'm'.repeat(80) }] },
    true,
  ],
  ['with a name too long', { viewers: [{ ...viewer, name: 'a'.repeat(121) }] }, false],
  ['with no name', { viewers: [{ ...viewer, name: '' }] }, false],
  ['with a time that is none', { viewers: [{ ...viewer, at: 'ieri' }] }, false],
])('a reply %s is accepted: %#', (_, changes, accepted) => {
  expect(validStoryPeople({ ...lists, ...changes }, storyId)).toBe(accepted);
});

test('a question names a story and nothing else', () => {
  expect(parseStoryPeople({ action: 'storyPeople', storyId })).toBe(storyId);
  expect(() => parseStoryPeople({ storyId, storeId: 's' })).toThrow('INVALID_STORY_PEOPLE');
  expect(() => parseStoryPeople({ storyId: 'x' })).toThrow('INVALID_STORY_PEOPLE');
});

test.each([
  ['  Anna \n  Rossi ', 'Anna Rossi'],
  [null, 'Cliente'],
  ['  ', 'Cliente'],
  ['a'.repeat(130), 'a'.repeat(120)],
])('%j is shown as %j', (value, name) => {
  expect(personName(value)).toBe(name);
});
