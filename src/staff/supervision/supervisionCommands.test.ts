/*
 * Pins down the rules for a supervision command on its way out and back: which commands are valid,
 * which ones a scope may send, which receipt confirms one, and which errors are final. The tables
 * vary a few valid commands by one or two fields, so a row's name tells what matters in it. The
 * ids are shared between commands, scopes and receipt on purpose: changing one digit is enough to
 * make something belong elsewhere.
 */
import { CashRequestError } from '#/core/requests/commands';
import type { SupervisionScope } from './supervision';
import {
  sendSupervisionCommand,
  supervisionPendingCommand,
  validateSupervisionCommand,
} from './supervisionCommands';
import { supervisionMessage, supervisionRefused } from './supervisionMessages';

/**
 * Takes a single digit, which keeps the form of a UUID; the same digit gives the same id wherever
 * it is used.
 */
const id = (digit: number) => `${digit}f6c1d52-8a0e-4b7f-9c35-51d2e8a4f701`;
const common = { merchantId: id(1), requestKey: id(2), expectedRevision: '3' };
const answer = { value: '', problem: '', action_note: '', recipient: '', reason: '', photos: [] };
const item = { id: 'a', title: 'Sala', description: '', required: true, allow_na: false, archived: false };
const items = (count: number) =>
  Array.from({ length: count }, (_, place) => ({ ...item, id: `item ${place}` }));

const config = { ...common, action: 'saveConfig', guide: '', items: [item] };
const assign = {
  ...common,
  action: 'assign',
  sessionId: id(3),
  profileId: id(4),
  expectedBinding: 'account',
  expectedOpenRegisters: [],
};
/**
 * The answers are keyed by the item's id, here "a". An empty answer is valid in a command, so
 * completeness has to be judged elsewhere, as isAnswered does.
 */
const submit = { ...common, action: 'submit', registerId: id(5), answers: { a: answer }, confirmed: true };
const issue = {
  ...common,
  action: 'updateIssue',
  issueId: id(6),
  status: 'resolved',
  note: 'Fatto.',
  responsibleProfileId: null,
};
const exit = {
  ...common,
  action: 'exceptionalCheckout',
  sessionId: id(3),
  clockOutAt: '2027-01-01T22:30:00+01:00',
  reason: 'Telefono rotto.',
  confirmed: true,
};

const invalid = 'INVALID_SUPERVISION_COMMAND';
const unconfirmed = 'SUPERVISION_CONFIRMATION_REQUIRED';

// The last column is the expected error code, or null for a valid command. Form comes before
// confirmation: a bad register id with no confirmation counts as invalid, while a well-formed exit
// without reason and confirmation gets the code of its own. The action "constructor" is there
// because a plain object inherits that name, so a careless lookup would find it.
test.each<[string, unknown, string | null]>([
  ['a checklist of 60 items', { ...config, items: items(60) }, null],
  ['one of 61', { ...config, items: items(61) }, invalid],
  ['one that is all archived', { ...config, items: [{ ...item, archived: true }] }, invalid],
  ['one that names an item twice', { ...config, items: [item, item] }, invalid],
  ['a guide that is too long', { ...config, guide: 'x'.repeat(12_001) }, invalid],
  ['an assignment without a reason', assign, null],
  ['one with a blank reason', { ...assign, reason: ' ' }, null],
  ['one that replaces 101', { ...assign, expectedOpenRegisters: Array(101).fill(id(7)) }, invalid],
  ['one with a field of another command', { ...assign, registerId: id(5) }, invalid],
  ['answers that are still empty', submit, null],
  ['an answer with a photo', { ...submit, answers: { a: { ...answer, photos: [id(8)] } } }, invalid],
  ['no register and no confirmation', { ...submit, registerId: 'x', confirmed: undefined }, invalid],
  ['an exit without reason and confirmation', { ...exit, reason: '', confirmed: false }, unconfirmed],
  ['an exit', exit, null],
  ['an exit in no zone', { ...exit, clockOutAt: '2027-01-01T22:30:00' }, invalid],
  ['an exit in month 13', { ...exit, clockOutAt: '2027-13-01T22:30:00Z' }, invalid],
  ['an anomaly of the manager’s', issue, null],
  ['one of nobody’s', { ...issue, responsibleProfileId: undefined }, invalid],
  ['an action that every object has', { ...common, action: 'constructor' }, invalid],
  ['nothing', null, invalid],
])('%s', (_name, command, code) => {
  const check = () => validateSupervisionCommand(command);
  if (code) expect(check).toThrow(code);
  else expect(check()).toBe(command);
});

const store: SupervisionScope = {
  origin: 'https://circuito.zefo.test',
  actorId: id(9),
  merchantId: id(1),
  mode: 'manager',
  profileId: null,
  registerId: null,
};
/**
 * Has the profile that assign names, so the refusal below can't be due to a foreign profile; the
 * worker's mode is what differs from the store's view.
 */
const own: SupervisionScope = { ...store, mode: 'self', profileId: id(4) };

// The commands stay the same and the scope varies. submit names register id(5), so it passes in a
// worker's scope on id(5) and fails on id(6); assign names store id(1) and fails in a scope on
// id(2).
test.each<[string, SupervisionScope, object, boolean]>([
  ['a manager assigns', store, assign, true],
  ['a manager fills in no register from the store’s view', store, submit, false],
  ['a worker assigns nothing', own, assign, false],
  ['a worker hands in the register that is open', { ...own, registerId: id(5) }, submit, true],
  ['and no other', { ...own, registerId: id(6) }, submit, false],
  ['nothing goes to another store', { ...store, merchantId: id(2) }, assign, false],
])('%s', (_name, scope, command, isAllowed) => {
  const check = () => supervisionPendingCommand(command, scope);
  if (isAllowed) expect(check()).toBe(command);
  else expect(check).toThrow('INVALID_SAVED_COMMAND');
});

test('only a receipt for this very command confirms it', async () => {
  // Repeats actor, action, key, store, session and profile from the request. It also names a
  // register, which the command itself doesn't have, and its revision 3 equals the expected one.
  const receipt = {
    ...{ saved: true, actorId: id(9), action: 'assign', requestKey: id(2), merchantId: id(1) },
    ...{ revision: '3', registerId: id(5), issueId: null, sessionId: id(3), profileId: id(4) },
    status: 'expected',
  };
  const send = (reply: object) => {
    globalThis.fetch = async () => new Response(JSON.stringify(reply));
    // The cast gets the plain object past the parameter's type; the checks at run time still see
    // it as it is.
    return sendSupervisionCommand(store, async () => 'token', assign as never);
  };
  await expect(send(receipt)).resolves.toEqual(receipt);
  // Each change spoils the good receipt in one field: a revision below the expected 3, no
  // register, a status that doesn't fit an assignment, another session, another actor, and a saved
  // that is text instead of true.
  const wrong = [
    { revision: '2' },
    { registerId: null },
    { status: 'configured' },
    { sessionId: id(7) },
    { actorId: id(8) },
    { saved: 'yes' },
  ];
  for (const change of wrong) {
    // Awaited one by one, because each send replaces the global fetch.
    await expect(send({ ...receipt, ...change })).rejects.toThrow('INVALID_SUPERVISION_RECEIPT');
  }
});

// The second column tells whether the command is certainly refused. For the last two codes it is
// not, and the message for SERVICE_UNAVAILABLE says that the outcome is unconfirmed.
test.each([
  ['SUPERVISION_NOT_FOUND', true, /^Operazione rifiutata/],
  ['SUPERVISION_REVISION_CONFLICT', true, /^Il registro è cambiato/],
  ['SUPERVISION_UNAVAILABLE', false, /^La supervisione non è disponibile/],
  ['SERVICE_UNAVAILABLE', false, /^Esito non confermato/],
])('what the server means by %s', (code, isFinal, text) => {
  expect(supervisionRefused(new CashRequestError(code))).toBe(isFinal);
  expect(supervisionMessage(new CashRequestError(code))).toMatch(text);
  // The code alone isn't enough: an ordinary Error with the same text doesn't count as the
  // server's refusal.
  expect(supervisionRefused(new Error(code))).toBe(false);
});
