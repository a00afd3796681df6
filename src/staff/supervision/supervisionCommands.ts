/*
 * Defines the commands that a screen may send about shift supervision and guards them on the way
 * out and back. One table of fields feeds the types, the list of actions and
 * `validateSupervisionCommand`, which checks a command in stages. `supervisionPendingCommand` runs
 * that check again and then asks whether the command belongs to the given scope.
 * `sendSupervisionCommand` passes through both before the request goes out, and accepts the reply
 * only if `confirms` matches it to the command. Failures surface as errors whose message is a
 * code.
 */
import {
  also,
  anyUuid,
  type Check,
  type Checked,
  distinct,
  exactObject,
  flag,
  list,
  matching,
  nullable,
  object,
  oneOf,
  optional,
  readableDate,
  text,
} from '#/core/checks/check';
import { cashRequest, cashUuid } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import type { SupervisionScope } from './supervision';
import { answerWith, supervisionRevision, writtenItem } from './supervisionRecords';

/**
 * Text of at most `most` characters that says something: blanks alone fail, even when their number
 * is within the limit.
 */
const words = (most: number) => also(text(most), (written) => written.trim() !== '');

/**
 * One to 60 items with distinct ids, of which at least one is not archived. Archived items count
 * towards the 60, and a list made up of them alone fails.
 */
const checklist = also(
  list(
    also(writtenItem, ({ id, title }) => id.trim() !== '' && title.trim() !== ''),
    60,
    1,
  ),
  (items) => distinct(items.map(({ id }) => id)) && items.some(({ archived }) => !archived),
);

/** Answers never carry photos. */
const answer = exactObject(answerWith(text(3000), text(80), list(text(), 0)));
const itemId = words(80);
/**
 * The ids are checked for form, not against any checklist, and an empty object passes because
 * `every` holds for no entries. `object({})` comes first so that `Object.keys` isn't given null.
 */
const answers: Check<Record<string, Checked<typeof answer>>> = (
  value,
): value is Record<string, Checked<typeof answer>> =>
  object({})(value) &&
  Object.keys(value).length <= 60 &&
  Object.entries(value).every(([id, given]) => itemId(id) && answer(given));

/**
 * The zone is mandatory because a date and time without one is read in the device's own zone.
 * `2024-05-01T08:30Z` matches the pattern, `2024-05-01T08:30` doesn't.
 */
const clockTime = also(readableDate, matching(/^\d{4}-\d{2}-\d{2}T.*(Z|[+-]\d{2}:\d{2})$/));

/**
 * `confirms` later uses all three: the store and the key must come back unchanged, and the
 * revision is the lowest that a receipt may state.
 */
const common = { merchantId: anyUuid, requestKey: anyUuid, expectedRevision: supervisionRevision };

/** What each command carries beside the fields that all have. */
const fields = {
  saveConfig: { guide: text(12_000), items: checklist },
  setSupervisor: { profileId: anyUuid, expectedBinding: words(100), enabled: flag },
  assign: {
    sessionId: anyUuid,
    profileId: anyUuid,
    expectedBinding: words(100),
    expectedOpenRegisters: list(anyUuid, 100),
    reason: optional(text(4000)),
  },
  acceptGuide: { registerId: anyUuid, confirmed: oneOf(true) },
  saveDraft: { registerId: anyUuid, answers },
  submit: { registerId: anyUuid, answers, confirmed: oneOf(true) },
  amend: { registerId: anyUuid, note: words(4000) },
  updateIssue: {
    issueId: anyUuid,
    status: oneOf('open', 'in_progress', 'resolved'),
    note: words(4000),
    responsibleProfileId: nullable(anyUuid),
  },
  exceptionalCheckout: {
    sessionId: anyUuid,
    clockOutAt: clockTime,
    reason: words(4000),
    confirmed: oneOf(true),
  },
};

/**
 * A new entry in `fields` widens this type and the list of write actions by itself, but
 * `statusesAfter` needs a case for it.
 */
export type SupervisionAction = keyof typeof fields;
type Fields<Action extends SupervisionAction> = Checked<ReturnType<typeof object<(typeof fields)[Action]>>>;
type Common = Checked<ReturnType<typeof object<typeof common>>>;
/**
 * Each action gets its literal name next to its fields, so a `switch` on `action` narrows a
 * command to the right ones.
 */
export type SupervisionCommands = {
  [Action in SupervisionAction]: { action: Action } & Common & Fields<Action>;
};
export type SupervisionCommand = SupervisionCommands[SupervisionAction];

export const supervisionWriteActions = Object.keys(fields) as SupervisionAction[];

/** Whoever sends a wrong one of these learns that before a missing confirmation. */
const named = ['profileId', 'sessionId', 'registerId', 'issueId', 'expectedBinding'];

export function validateSupervisionCommand(command: unknown): SupervisionCommand {
  // Null and undefined become an empty object, so they fail the check of the action instead of
  // breaking the destructuring.
  const { action } = (command ?? {}) as { action?: unknown };
  if (!oneOf(...supervisionWriteActions)(action)) throw invalid();
  const shape: Record<string, Check<unknown>> = { action: oneOf(action), ...common, ...fields[action] };
  // The first stage covers the common fields and the ids. `action` isn't among them, having been
  // checked above.
  const first = Object.entries(shape).filter(([name]) => name in common || named.includes(name));
  // A name outside the shape fails here too: an `assign` with a `note` is invalid however good its
  // ids are.
  const isNamed =
    object(Object.fromEntries(first))(command) &&
    Object.keys(command).every((name) => Object.hasOwn(shape, name));
  if (!isNamed) throw invalid();
  // This precedes the full check, so a `submit` with sound ids, malformed answers and no
  // confirmation is told about the confirmation.
  if ('confirmed' in shape && (command as { confirmed?: unknown }).confirmed !== true) {
    throw new Error('SUPERVISION_CONFIRMATION_REQUIRED');
  }
  if (!object(shape)(command)) throw invalid();
  return command as SupervisionCommand;
}

const invalid = () => new Error('INVALID_SUPERVISION_COMMAND');

const ownActions: SupervisionAction[] = ['acceptGuide', 'saveDraft', 'submit', 'amend'];

/** A command that may be kept and sent in the scope, checked anew. */
export function supervisionPendingCommand(command: unknown, scope: SupervisionScope): SupervisionCommand {
  // A value that isn't an object counts as an unreadable saved command. An object with wrong
  // fields gets the validator's own code instead.
  if (!object({})(command)) throw new Error('INVALID_SAVED_COMMAND');
  const sound = validateSupervisionCommand(command);
  // A command without a register counts as null, so `saveConfig` or `updateIssue` fits just a
  // scope whose `registerId` is null.
  const { registerId = null, profileId } = sound as { registerId?: string; profileId?: string };
  // Profiles are compared when both sides name one. A manager's scope without a profile can
  // therefore carry `setSupervisor` for anybody.
  const fits =
    sound.merchantId === scope.merchantId &&
    registerId === scope.registerId &&
    (scope.mode === 'manager' || ownActions.includes(sound.action)) &&
    (!profileId || !scope.profileId || profileId === scope.profileId);
  if (!fits) throw new Error('INVALID_SAVED_COMMAND');
  return sound;
}

const receipt = object({
  saved: oneOf(true),
  actorId: text(),
  action: text(),
  requestKey: text(),
  merchantId: text(),
  revision: supervisionRevision,
  registerId: nullable(cashUuid),
  issueId: nullable(cashUuid),
  status: text(),
});

export type SupervisionReceipt = Checked<typeof receipt>;

/** Sends a command and checks that the reply confirms this one and no other. */
export async function sendSupervisionCommand(
  scope: SupervisionScope,
  getToken: GetToken,
  command: SupervisionCommand,
): Promise<SupervisionReceipt> {
  const sound = supervisionPendingCommand(command, scope);
  const reply = await cashRequest(scope.origin, getToken, sound, scope.actorId, 'employee-supervision');
  // This plain `Error` isn't a refusal to `supervisionRefused`: the command may have taken effect,
  // so its outcome stays open.
  if (!receipt(reply) || !confirms(reply, sound, scope)) throw new Error('INVALID_SUPERVISION_RECEIPT');
  return reply;
}

function confirms(reply: SupervisionReceipt, command: SupervisionCommand, scope: SupervisionScope): boolean {
  const { action, requestKey, expectedRevision } = command;
  const same = ['registerId', 'issueId', 'sessionId', 'profileId'] as const;
  // An id that the command lacks isn't compared. For `assign` the register is new to the sender,
  // so `confirms` asks just that it isn't null.
  const echoes = (name: (typeof same)[number]) =>
    !(name in command) ||
    (reply as Record<string, unknown>)[name] === (command as Record<string, unknown>)[name];
  // Revisions are strings and are compared as numbers, since as text "9" would come after "10". An
  // equal revision passes.
  return (
    reply.actorId === scope.actorId &&
    reply.merchantId === scope.merchantId &&
    reply.action === action &&
    reply.requestKey === requestKey &&
    Number(reply.revision) >= Number(expectedRevision) &&
    same.every(echoes) &&
    (action !== 'assign' || reply.registerId !== null) &&
    statusesAfter(command).includes(reply.status)
  );
}

/**
 * Several statuses are allowed where the register may stand at different stages when the receipt
 * is written: after `assign` it may be a draft or already submitted. `updateIssue` must return
 * exactly the status it asked for.
 */
function statusesAfter(command: SupervisionCommand): string[] {
  const submitted = ['submitted', 'submitted_anomalies'];
  switch (command.action) {
    case 'saveConfig':
      return ['configured'];
    case 'setSupervisor':
      return [command.enabled ? 'enabled' : 'disabled'];
    case 'assign':
      return ['expected', 'draft', ...submitted];
    case 'acceptGuide':
      return ['expected', 'draft'];
    case 'saveDraft':
      return ['draft'];
    case 'submit':
    case 'amend':
      return submitted;
    case 'updateIssue':
      return [command.status];
    case 'exceptionalCheckout':
      return ['exceptional_checkout'];
  }
}
