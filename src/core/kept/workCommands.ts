import { hexadecimal } from './hexadecimal';
import { type CommandStore, keptCommand } from './keptCommand';
import { keptFile } from './keptFile';

/** A staff command as the phone keeps it, with the scope that it belongs to. */
export type PendingCommand<Scope, Command> = Scope & {
  version: 1;
  /** The Italian name of what it does, for the person who finds it again. */
  label: string;
  command: Command;
};

/** What an area of a store's staff says about its kept commands. */
export type WorkArea<Scope> = {
  /** What the keys in the keystore begin with. */
  key: string;
  /** Below the phone's documents. */
  folder: string;
  /** All fields of the scope, in the order in which they stand in the key. */
  scope: (keyof Scope & string)[];
  /** The longest record, in bytes. */
  most: number;
  /** The code for a scope that another command holds. */
  otherKept: string;
  /** Throws for a command that may not be sent in the scope. */
  check(command: unknown, scope: Scope): unknown;
};

export type WorkStore<Scope, Command> = CommandStore<PendingCommand<Scope, Command>> & {
  validate(record: unknown): PendingCommand<Scope, Command>;
  /** What is to be kept of a new command. */
  record(command: Command, label: string): PendingCommand<Scope, Command>;
};

const longestLabel = 500;
const longestFolder = 96;

/**
 * The kept commands of one area of a store's staff: one for each scope, which is a person, a store and whatever
 * else the area tells apart. They lie in files, since some carry a register with them.
 */
export function workCommands<Scope extends object, Command extends { requestKey: string }>(
  area: WorkArea<Scope>,
) {
  type Pending = PendingCommand<Scope, Command>;
  const names = [...area.scope, 'version', 'label', 'command'].sort().join();

  return (scope: Scope): WorkStore<Scope, Command> => {
    const spelled = hexadecimal(JSON.stringify(area.scope.map((field) => scope[field])), 4);
    const levels = spelled.match(new RegExp(`.{1,${longestFolder}}`, 'g')) ?? [];
    const key = `${area.key}${spelled}`;

    function validate(value: unknown): Pending {
      const record = value as Pending | null;
      const isSound =
        typeof record === 'object' &&
        record !== null &&
        Object.keys(record).sort().join() === names &&
        record.version === 1 &&
        area.scope.every((field) => record[field] === scope[field]) &&
        typeof record.label === 'string' &&
        record.label.length <= longestLabel;
      if (!isSound) throw new Error('INVALID_SAVED_COMMAND');
      area.check(record.command, scope);
      return record;
    }

    const kept = keptFile<Pending>({
      key,
      folder: `documents/${area.folder}/${levels.join('/')}`,
      most: area.most,
      pack: (record) => ({ id: record.command.requestKey, text: JSON.stringify(record), note: {} }),
      unpack: (text) => validate(JSON.parse(text)),
    });

    return {
      ...keptCommand(kept, area.otherKept),
      validate,
      record: (command, label) => ({ version: 1, ...scope, label, command }),
    };
  };
}
