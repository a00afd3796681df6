import { doneButUnread, notKept } from '../requests/apiError';
import { codeOf } from '../requests/errorText';
import { emitEndedElsewhere } from '../screen/endedElsewhere';
import { createStore } from '../screen/store';
import type { Ended } from '../screen/useReading';
import { isUnsound } from './kept';
import type { CommandStore } from './keptCommand';
import { pauseAfter } from './readKept';

/**
 * When the person may close a kept command: once it was refused, and the screen's data were read again since
 * ('read') or at least asked for ('asked'); or whenever they want to ('any time').
 */
type Closing = 'read' | 'asked' | 'any time';

/** What an area says about its commands. */
export type CommandRules<Command, Pending, Reply> = {
  /** Where the command of this person and this scope is kept. */
  store: CommandStore<Pending>;
  /** What is kept of a new command. */
  record(command: Command, label: string): Pending;
  /** Sends what is kept, the first time and every other, and checks the reply. */
  send(pending: Pending): Promise<Reply>;
  /**
   * The server itself refused the command for good. After any other failure, a missing token among them, the
   * command stays: sent before, it may have been carried out. `again` tells that it was kept from an earlier try.
   */
  isFinal(failure: unknown, again: boolean): boolean;
  /** The Italian text of a failure. */
  message(failure: unknown): string;
  /** Reads the screen's data again. */
  refresh(): Promise<Ended>;
  /**
   * Marks the screen's data as out of date, since a command is about to change them. `onRead` is called whenever they
   * were read from then on.
   */
  invalidate?(onRead: () => void): void;
  /**
   * Tells somebody who has left the screen meanwhile what became of the command. Without it they find that out
   * when they come back.
   */
  tell?(ended: CommandState<Pending, Reply>, pending: Pending): void;
  /** A command that was refused for good stays until the person closes it ('stays', unless told), or goes at once. */
  refused?: 'stays' | 'goes';
  /** 'read', unless told. */
  closing?: Closing;
  /**
   * The phone keeps a command until the server has confirmed it ('confirmed', unless told), or until the screen's
   * data were read again since ('read'): when that fails, so has the command.
   */
  keptUntil?: 'confirmed' | 'read';
  texts?: Partial<Texts>;
};

/** What is said of an outcome that is no failure of the command. Italian texts, or "". */
type Texts = {
  done: string;
  /** Done, but the screen's data could not be read again. */
  unread: string;
  /** Done, but the phone keeps the command still: sent again it changes nothing. */
  uncleared: string;
  closed: string;
  /** Not kept, and so not sent. */
  unsaved: string;
};

const usual: Texts = {
  done: 'Operazione confermata. Stato aggiornato.',
  unread: doneButUnread,
  uncleared: 'Operazione confermata dal server. Il recupero sul dispositivo è da completare.',
  closed: 'Invio rifiutato chiuso. Verifica i dati aggiornati prima di riprovare.',
  unsaved: notKept,
};

/** The area has words for it, as for another command that is kept: it is more than a phone without room. */
const isNamed = (failure: unknown) => /^(?!STORAGE_UNAVAILABLE$)[A-Z_]+$/.test(codeOf(failure));

/** The phone doesn't tell what it keeps: the area's words would speak of a command that was sent. */
const silent = 'Comando salvato non leggibile. Verifica la memoria del dispositivo prima di altre modifiche.';

/** With it the screen's data are read, and a service may refuse them for long. */
const lookAgainMs = 15_000;

const discarded = 'Richiesta scartata. Verifica i dati aggiornati prima di riprovare.';

export type CommandState<Pending, Reply = unknown> = {
  /** The command that the phone keeps. While there is one, no other is sent. */
  pending: Pending | null;
  /** The phone has told what it keeps: before, nothing is sent. */
  ready: boolean;
  /**
   * What the phone keeps can't be read, and stands in the way of every other command. True once the screen's data were
   * read again: the person may let it go then.
   */
  damaged: boolean;
  busy: boolean;
  /** The pending command is on its way for the first time: there is nothing to recover yet. */
  fresh: boolean;
  /** The last outcome, in Italian. */
  message: string;
  /** What `message` says, by name, or the failure that it tells. */
  outcome: keyof Texts | Error | null;
  /** The server refused the last command for good. */
  rejected: boolean;
  /** The server confirmed the last command. */
  confirmed: boolean;
  /** That command, and the reply. */
  done: Done<Pending, Reply> | null;
};

type Said = Pick<CommandState<unknown>, 'message' | 'outcome'>;
const nothingSaid: Said = { message: '', outcome: null };
const failed = (failure: unknown, message: string): Said => ({ message, outcome: failure as Error });
const worded = (outcome: keyof Texts, texts?: Partial<Texts>): Said => ({
  message: { ...usual, ...texts }[outcome],
  outcome,
});

export function mayClose(
  closing: Closing | undefined,
  { pending, rejected }: CommandState<unknown>,
): boolean {
  return pending !== null && (rejected || closing === 'any time');
}

/** A command that was carried out: the one that the phone kept, if it kept one, and not the one just given. */
export type Done<Pending, Reply> = { pending: Pending; reply: Reply };

export type CommandRun<Command, Pending, Reply> = ReturnType<typeof createRun<Command, Pending, Reply>>;

// biome-ignore lint/suspicious/noExplicitAny: under one key there are only commands of one area
const runs = new Map<string, CommandRun<any, any, any>>();

/**
 * The sending of one scope's commands. It stands outside the screens: what a person confirmed is brought to its end
 * though they leave, and whoever comes back finds it under way, or reads what became of it.
 */
export function commandRun<Command, Pending, Reply>(key: string): CommandRun<Command, Pending, Reply> {
  const run = runs.get(key) ?? createRun<Command, Pending, Reply>(key);
  runs.set(key, run);
  return run;
}

function createRun<Command, Pending, Reply>(key: string) {
  type Rules = CommandRules<Command, Pending, Reply>;
  const state = createStore<CommandState<Pending, Reply>>({
    pending: null,
    ready: false,
    damaged: false,
    busy: false,
    fresh: false,
    ...nothingSaid,
    rejected: false,
    confirmed: false,
    done: null,
  });
  const screens = new Set<() => Rules>();
  /** How often in a row the phone has not told what it keeps: once is nothing to speak of. */
  let silences = 0;
  /** What was said of that. */
  let complaint = nothingSaid;
  let later: ReturnType<typeof setTimeout> | undefined;
  const run = { key, state, open, restore, send, dismiss, hush };
  return run;

  /** A screen shows the run until the returned function is called. */
  function open(rules: () => Rules): () => void {
    runs.set(key, run);
    screens.add(rules);
    if (!state.now.busy) void restore(rules());
    return () => {
      screens.delete(rules);
      if (screens.size === 0) clearTimeout(later);
      if (screens.size === 0 && !state.now.busy) forget();
    };
  }

  /** All but a refusal that is still to be closed: read back from the phone, its command would seem to be open. */
  function forget() {
    const { rejected, pending } = state.now;
    if (rejected && pending !== null) return;
    runs.delete(key);
    // A screen that opens as this one closes has taken the run already: there it is no news.
    state.change({ ...nothingSaid, confirmed: false, done: null });
  }

  /** Until the phone tells what it keeps, or what is damaged may be let go, it is asked again. */
  function restoreLater(ms: number) {
    clearTimeout(later);
    later = setTimeout(() => {
      const [screen] = screens;
      const { ready, damaged, busy } = state.now;
      if (screen && !ready && !damaged && !busy) void restore(screen());
    }, ms);
  }

  async function restore({ store, message }: Rules): Promise<void> {
    try {
      const pending = await store.restore();
      const { ready, rejected, pending: before } = state.now;
      const isGone = rejected && before !== null && pending === null;
      const isOver = !ready && state.now.outcome === complaint.outcome;
      silences = 0;
      state.change({
        pending,
        ready: true,
        damaged: false,
        rejected: rejected && !isGone,
        // What was said of a phone that did not answer holds no more, nor of a refused command that has gone.
        ...((isOver || isGone) && nothingSaid),
      });
    } catch (failure) {
      silences = isUnsound(failure) ? 0 : silences + 1;
      if (silences !== 1) complaint = failed(failure, isNamed(failure) ? message(failure) : silent);
      state.change({ ready: false, damaged: false, ...(silences !== 1 && complaint) });
      // Whoever lets it go looks up first what may have come of it.
      if (codeOf(failure) === 'INVALID_SAVED_COMMAND') {
        state.change({ damaged: !(await readAgain()) });
        restoreLater(lookAgainMs);
      }
      if (!isUnsound(failure)) restoreLater(pauseAfter(silences));
    }
  }

  /** Sends the kept command, or when there is none the given one. */
  async function send(
    rules: Rules,
    command?: Command,
    label = '',
  ): Promise<Done<Pending, Reply> | undefined> {
    const newest = runs.get(key) ?? run;
    // The caller's screen has closed, and another one has opened with a run of its own.
    if (newest !== run) return newest.send(rules, command, label);
    runs.set(key, run);
    if (!state.now.ready && !state.now.busy) {
      await restore(rules);
      // The person gave theirs without having seen the one that is kept.
      if (command !== undefined && state.now.pending !== null) return;
      if (command !== undefined && silences > 0) state.change(worded('unsaved', rules.texts));
    }
    const { busy, ready, pending: kept } = state.now;
    const pending = kept ?? (command && rules.record(command, label));
    if (busy || !ready || pending === undefined) return;
    state.change({
      busy: true,
      fresh: kept === null,
      rejected: false,
      confirmed: false,
      done: null,
      ...nothingSaid,
    });
    const begun = [...screens];
    for (const screen of begun) screen().invalidate?.(() => caughtUp(rules));
    try {
      if (await keep(rules, pending)) return await deliver(rules, pending);
    } finally {
      state.change({ busy: false, fresh: false });
      // While it was busy, nobody asked the phone.
      if (silences > 0) restoreLater(pauseAfter(silences));
      if (screens.size === 0 && rules.tell) {
        const ended = state.now;
        forget();
        rules.tell(ended, pending);
      }
      if (begun.length === 0 || begun.some((screen) => !screens.has(screen))) emitEndedElsewhere();
    }
  }

  async function keep(rules: Rules, pending: Pending): Promise<boolean> {
    try {
      await rules.store.persist(pending);
      state.change({ pending });
      return true;
    } catch (failure) {
      const text = isNamed(failure) ? rules.message(failure) : usual.unsaved;
      state.change({ message: rules.texts?.unsaved ?? text, outcome: 'unsaved' });
      // The phone keeps another command, which this run has not loaded yet.
      await restore(rules);
      if (state.now.pending === null) await readAgain();
      return false;
    }
  }

  async function deliver(rules: Rules, pending: Pending): Promise<Done<Pending, Reply> | undefined> {
    let reply: Reply;
    try {
      reply = await rules.send(pending);
      if (rules.keptUntil === 'read') {
        await read();
        await rules.store.clear(pending);
      }
    } catch (failure) {
      await fail(rules, pending, failure);
      return;
    }
    const done = { pending, reply };
    state.change({ confirmed: true, done });
    await finish(rules, pending);
    return done;
  }

  async function finish({ store, texts, keptUntil }: Rules, pending: Pending): Promise<void> {
    try {
      await store.clear(pending);
    } catch {
      await readAgain();
      return state.change(worded('uncleared', texts));
    }
    state.change({ pending: null });
    const isRead = keptUntil === 'read' || !(await readAgain());
    // Once the screen has closed, there is no list on it to press “Aggiorna” for.
    state.change(worded(isRead || screens.size === 0 ? 'done' : 'unread', texts));
  }

  /** The screen's data were read, whoever asked for that: nobody has to press “Aggiorna” any more. */
  function caughtUp({ texts }: Rules): void {
    if (state.now.outcome === 'unread') state.change(worded('done', texts));
  }

  async function fail(rules: Rules, pending: Pending, failure: unknown): Promise<void> {
    const rejected = rules.isFinal(failure, !state.now.fresh);
    state.change({ ...failed(failure, rules.message(failure)), rejected });
    // It may have been carried out: the screen's data tell.
    if (!rejected) return void readAgain();
    if (rules.refused === 'goes') {
      await rules.store.clear(pending).then(
        () => state.change({ pending: null }),
        () => {},
      );
    }
    await readAgain();
  }

  /** Somebody goes on to the next thing, or has the screen read anew: what was said of the last command is over. */
  function hush(): void {
    const { busy, ready, pending } = state.now;
    if (!busy && ready && pending === null) state.change(nothingSaid);
  }

  /** Lets a kept command go: it will not be sent again. */
  async function dismiss(rules: Rules): Promise<boolean> {
    const { store, message, closing = 'read', keptUntil, texts } = rules;
    const { busy, pending, damaged } = state.now;
    if (damaged && !busy) return discard(rules);
    if (busy || pending === null || !mayClose(closing, state.now)) return false;
    state.change({ busy: true });
    try {
      if (keptUntil === 'read') await read();
      else if (closing !== 'any time' && (await readAgain()) && closing === 'read') return false;
      await store.clear(pending);
      state.change({ pending: null, rejected: false, ...worded('closed', texts) });
      // It may have been carried out, and what shows is from before. The person goes on meanwhile.
      if (closing === 'any time') void readAgain();
      return true;
    } catch (failure) {
      state.change(failed(failure, message(failure)));
      return false;
    } finally {
      state.change({ busy: false });
    }
  }

  async function discard(rules: Rules): Promise<boolean> {
    state.change({ busy: true });
    await rules.store.discard().catch(() => undefined);
    await restore(rules);
    const { ready } = state.now;
    state.change({ busy: false, ...(ready && { message: discarded, outcome: 'closed' }) });
    return ready;
  }

  async function read(): Promise<void> {
    const failure = await readAgain();
    if (failure !== undefined) throw failure;
  }

  /** Gives the failure of the first screen that can't read its data again. */
  async function readAgain(): Promise<unknown> {
    const ends = await Promise.all([...screens].map((rules) => rules().refresh()));
    return ends.find(({ failure }) => failure !== undefined)?.failure;
  }
}
