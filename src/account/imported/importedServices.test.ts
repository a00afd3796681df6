/*
 * Checks that a good reply is reduced to the fields each kind has, and that one bad record or a
 * contradiction in the envelope refuses the whole reply.
 */
import { type ServiceSection, validatePersonalServices } from './importedServices';

const at = '2026-06-30T22:00:00Z';

/**
 * The others come last in the object, so a case can replace a field of a reply that is otherwise
 * valid.
 */
function reply(section: ServiceSection, records: unknown, others = {}) {
  const accountId = '1c9e7a34-5b60-4d2f-8e13-7a4f90c6b101';
  return {
    accountId,
    section,
    state: 'ready',
    exportedAt: at,
    mode: 'read_only_snapshot',
    records,
    ...others,
  };
}

const conversation = { id: 't', kind: 'support_conversation', name: 'Ticket' };
/**
 * It has the same id as the conversation on purpose: ids must differ within a kind, not between
 * kinds.
 */
const message = { id: 't', kind: 'support_message', name: 'Giulia', conversationId: 't', content: 'Ciao' };
/**
 * Both coordinates lie on the edge of their range and must still pass.
 */
const person = { id: 'p', kind: 'person_location', name: 'Luca', latitude: 90, longitude: -180 };

test('a record keeps what its kind has, and nothing else', () => {
  // A friend has neither content nor latitude, so these come out null rather than failing the
  // check.
  const friend = { id: 'f', kind: 'friend', name: 'Luca', content: 'x', conversationId: 'c', latitude: 3 };
  const { records } = validatePersonalServices(reply('social', [friend, person]));
  expect(records[0]).toMatchObject({ content: null, conversationId: 'c', latitude: null, at: null });
  expect(records[1]).toMatchObject({ latitude: 90, longitude: -180, direction: null });
  const support = reply('support', [{ ...conversation, is_internal_note: false }, message]);
  expect(validatePersonalServices(support).records).toHaveLength(2);
});

test.each<[string, unknown]>([
  ['a note of the staff', reply('support', [{ ...conversation, is_internal_note: null }])],
  ['a message without its conversation', reply('support', [message])],
  ['a record twice', reply('support', [conversation, conversation])],
  ['a kind of another section', reply('slack', [conversation])],
  ['a place off the earth', reply('social', [{ ...person, latitude: 90.0001 }])],
  [
    'too many',
    reply(
      'support',
      Array.from({ length: 2001 }, (_, id) => ({ ...conversation, id: `${id}` })),
    ),
  ],
  ['records of a section that is not ready', reply('support', [conversation], { state: 'not_migrated' })],
  ['no date', reply('support', [], { exportedAt: null })],
  ['a date of nothing', reply('support', [], { state: 'unavailable' })],
])('a reply with %s is refused whole', (_what, value) => {
  // The pattern covers both errors, INVALID_SERVICE_SOURCE from the records and
  // INVALID_SERVICES_RESPONSE from the envelope.
  expect(() => validatePersonalServices(value)).toThrow(/^INVALID_SERVICE/);
});
