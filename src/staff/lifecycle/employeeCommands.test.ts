/*
 * Pins down which staff commands and staff data the validators accept, and in what form they give
 * them back. One valid command for each accepted shape is built from shared parts; the first test
 * takes it whole, then with a field missing and with one too many. The tables after it change a
 * valid example in a small way and expect the one error code that both validators throw.
 */
import { validateEmployeeCommand, validateEmployeeFields } from './employeeCommands';

/**
 * The capitals matter: they let the tests see that identifiers come back in lower case. One value
 * serves for every identifier, as the validators do not compare them with each other.
 */
const id = '3F6C1D52-8A0E-4B7F-9C35-51D2E8A4F701';
const common = { merchantId: id, requestKey: id, expectedRevision: '7' };
const seen = { expectedBase: 'a'.repeat(64), expectedBinding: '' };
/**
 * This set sits on the edges that must pass: the highest rate, empty contacts, a shift over
 * midnight and a name with blanks around it.
 */
const fields = {
  displayName: ' Anna Conti ',
  email: '',
  phone: '',
  rateMinor: 100_000,
  expectedStart: '22:00',
  expectedEnd: '06:00',
};

const create = { ...common, action: 'createEmployee', expectedRevision: '0', fields };
/**
 * A rate of 0 is a real change. It would be lost if given fields were counted by truthiness
 * instead of against undefined.
 */
const update = { ...common, ...seen, action: 'updateEmployee', profileId: id, fields: { rateMinor: 0 } };
const bind = { ...common, ...seen, action: 'bindEmployee', profileId: id, accountId: id, confirmed: true };
const archive = { ...common, ...seen, action: 'archiveEmployee', profileId: id, confirmed: true };
/**
 * The empty base stands after the spread and so replaces the digest. Applying accepts it, while an
 * update with an empty base is refused further down.
 */
const apply = { ...common, ...seen, action: 'applyEmployee', storeId: 'vesuvio_1', expectedBase: '' };
const imported = { ...common, ...seen, action: 'reviewImportedEmployee', profileId: id };
const approveImported = { ...imported, decision: 'approve', accountId: id, confirmed: true };
const rejectImported = { ...imported, decision: 'reject', rejectionReason: ' no ' };
const review = { ...common, action: 'reviewEmployee', activationId: id, accountId: id };
const approveNew = { ...review, decision: 'approve', confirmed: true };
const approveKnown = { ...approveNew, ...seen, profileId: id };
const reject = { ...review, decision: 'reject', rejectionReason: 'Organico completo' };

const commands = {
  create,
  update,
  bind,
  archive,
  apply,
  approveImported,
  rejectImported,
  approveNew,
  approveKnown,
  reject,
};

test.each(Object.entries(commands))('takes "%s", and only whole', (_name, command) => {
  // `fields` is left out of the comparison because its name comes back trimmed; a separate test
  // covers that.
  const identifiers = /^(merchantId|requestKey|profileId|accountId|activationId)$/;
  const sent = Object.entries(validateEmployeeCommand(command));
  for (const [name, value] of sent) {
    if (identifiers.test(name)) expect(value).toBe(id.toLowerCase());
    else if (name !== 'fields') expect(value).toBe(command[name as keyof typeof command]);
  }
  // Every key in these examples is required, so leaving out any one must fail. Optional fields
  // that a decision ignores are therefore not in the examples.
  for (const name of Object.keys(command)) {
    const { [name as keyof typeof command]: _left, ...rest } = command;
    // Without its profile an approval is another valid one: of a new person.
    if (command === approveKnown && name === 'profileId') continue;
    expect(() => validateEmployeeCommand(rest)).toThrow('INVALID_EMPLOYEE_COMMAND');
  }
  expect(() => validateEmployeeCommand({ ...command, extra: 1 })).toThrow('INVALID_EMPLOYEE_COMMAND');
});

// The action "constructor" is a name that plain objects inherit, so a lookup by action in such an
// object would find something where nothing was defined.
test.each([
  ['a new person built on a revision', { ...create, expectedRevision: '1' }],
  ['no field to change', { ...update, fields: {} }],
  ['an unknown profile state', { ...update, expectedBase: '' }],
  ['a revision with a leading zero', { ...archive, expectedRevision: '07' }],
  ['an unconfirmed link', { ...bind, confirmed: false }],
  ['a rejection that is confirmed', { ...rejectImported, confirmed: true }],
  ['a rejection without words', { ...reject, rejectionReason: '  ' }],
  ['a rejection that names a profile', { ...reject, profileId: id }],
  ['an approval built on nothing', { ...approveKnown, expectedBase: '' }],
  ['another action', { ...archive, action: 'constructor' }],
  ['a list', [archive]],
  ['nothing', null],
])('refuses %s', (_name, command) => {
  expect(() => validateEmployeeCommand(command)).toThrow('INVALID_EMPLOYEE_COMMAND');
});

test('a name is trimmed, in a copy', () => {
  const sent = validateEmployeeCommand(create);
  expect(sent).toMatchObject({ fields: { ...fields, displayName: 'Anna Conti' } });
  expect(fields.displayName).toBe(' Anna Conti ');
});

// Rows come in pairs around a limit where they can: 150 signs pass and 151 fail. The start 06:00
// fails because it equals the end in `fields`, which would make a shift of no length.
test.each([
  [{ displayName: 'x'.repeat(150) }, true],
  [{ displayName: 'x'.repeat(151) }, false],
  [{ displayName: '  ' }, false],
  [{ displayName: 'Anna\nConti' }, false],
  [{ phone: '+32\u007f' }, false],
  [{ email: 'anna@zefo.test' }, true],
  [{ email: 'anna@zefo' }, false],
  [{ email: 'anna@conti@zefo.test' }, false],
  [{ rateMinor: 100_001 }, false],
  [{ rateMinor: 15.2 }, false],
  [{ expectedStart: '24:00' }, false],
  [{ expectedStart: '06:00' }, false],
  [{ expectedStart: null }, false],
])('staff data with %j: %s', (change, valid) => {
  const validate = () => validateEmployeeFields({ ...fields, ...change });
  if (valid) expect(validate()).toMatchObject(change);
  else expect(validate).toThrow('INVALID_EMPLOYEE_COMMAND');
});
