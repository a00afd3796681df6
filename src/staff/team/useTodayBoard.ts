import { useRef, useState } from 'react';
import type { ApiCommand } from '#/core/requests/commands';
import { doneOrFound } from '#/core/requests/mayBeDone';
import { useOneAction } from '#/core/screen/useOneAction';
import type { OperationsView } from '../hub/operationsView';
import { readTeamView, type TeamCall } from './teamView';
import { closingTime, hasEndedAt, hasStars, type LiveShift } from './today';

export type TodayProps = {
  data: OperationsView;
  merchantId: string;
  call: TeamCall;
  /** Reads the day again; it tells of its own failure, and never fails. */
  onRefresh(): Promise<unknown>;
  /** Shows the day as it was read here. */
  onRead(day: OperationsView): void;
  /** Tells what failed after somebody had gone on to another screen. */
  onLateFailure(message: string): void;
};

export const unconfirmed = 'Operazione non confermata. Aggiorna e riprova.';

/** How long a forgotten shift lasted: in minutes, and as it is written in the field. */
export type Correction = { id: string; minutes: number; hours: string };

type Task = {
  command: ApiCommand;
  /** Whether the day shows that it was done, whatever became of the answer. */
  isDone(day: OperationsView): boolean;
  close(): void;
  message: string;
};

/** What came of an operation, and the row that it was about. A failure holds until the day shows otherwise. */
type Outcome = { about: string; message: string; failed: boolean; isDone?: Task['isDone'] };

const usualMinutes = 180;
/** The phone's clock may be ahead of the service's, which takes no time to come. */
const clockSlack = 2_000;

const lasting = (id: string, minutes: number): Correction => ({ id, minutes, hours: String(minutes / 60) });

/** What whoever runs the store does about its shifts: one thing at a time, each about one row. */
export function useTodayBoard({ data, merchantId, call, onRefresh, onRead, onLateFailure }: TodayProps) {
  const { run } = useOneAction();
  const [busyWith, setBusyWith] = useState('');
  const [outcome, setOutcome] = useState<Outcome>();
  const [ending, setEnding] = useState('');
  const [correction, setCorrection] = useState<Correction>();
  const [rating, setRating] = useState('');
  /** All the times as of which each shift was to end: a try whose answer got lost may have arrived. */
  const ends = useRef<Record<string, string[]>>({});

  const work = (key: string, action: (leaving: AbortSignal) => Promise<void>) =>
    void run(async (leaving) => {
      setBusyWith(key);
      setOutcome(undefined);
      await action(leaving);
      setBusyWith('');
    });

  const readDay = () => readTeamView(call, merchantId);

  const operate = (about: string, { command, isDone, close, message }: Task) =>
    work(about, async (leaving) => {
      try {
        await doneOrFound(call(command), readDay, isDone);
      } catch {
        setOutcome({ about, message: unconfirmed, failed: true, isDone });
        if (leaving.aborted) onLateFailure(unconfirmed);
        else await readDay().then(onRead, () => {});
        return;
      }
      close();
      await onRefresh();
      setOutcome({ about, message, failed: false });
    });

  /** Without a network the day stays in sight. */
  const refresh = () =>
    work('refresh', () =>
      readDay().then(onRead, () =>
        setOutcome({ about: 'refresh', message: unconfirmed, failed: true, isDone: (day) => day !== data }),
      ),
    );

  /** The last of the times is sent. Under the same key the service takes no other one than the first that arrived. */
  function closeShift(id: string, times: string[], message: string) {
    const { requestKey } = data;
    const action = 'reconcileAttendance';
    const clockOutTime = times.at(-1);
    const command = { action, merchantId, sessionId: id, requestKey, clockOutTime, confirmed: true };
    const isDone = ({ attendance }: OperationsView) => times.some((time) => hasEndedAt(attendance, id, time));
    operate(id, { command, isDone, close: closeBoxes, message });
  }

  function end(id: string) {
    const times = [...(ends.current[id] ?? []), new Date(Date.now() - clockSlack).toISOString()];
    ends.current[id] = times;
    closeShift(id, times, 'Turno terminato');
  }

  function closeBoxes() {
    setEnding('');
    setCorrection(undefined);
  }

  /** That one shift has ended is not said of the next. */
  const opening = (toggle: (id: string) => void) => (id: string) => {
    setOutcome((now) => (now?.failed ? now : undefined));
    toggle(id);
  };

  return {
    busyWith,
    outcome: outcome?.isDone?.(data) ? undefined : outcome,
    ending,
    correction,
    rating,
    refresh,
    toggleEnding: opening((id) => setEnding((open) => (open === id ? '' : id))),
    toggleCorrection: opening((id) =>
      setCorrection((open) => (open?.id === id ? undefined : lasting(id, usualMinutes))),
    ),
    toggleRating: opening((id) => setRating((open) => (open === id ? '' : id))),
    chooseHours: (id: string, hours: number) => setCorrection(lasting(id, hours * 60)),
    writeHours: (text: string) => setCorrection((open) => open && written(open, text)),
    end,
    correct: ({ id, clockIn }: LiveShift, minutes: number) =>
      closeShift(id, [closingTime(clockIn, minutes)], 'Turno corretto e chiuso'),
    award(id: string, stars: number, notes: string) {
      const command = { action: 'assignStaffStars', merchantId, attendanceId: id, stars, notes };
      const isDone = ({ attendance }: OperationsView) => hasStars(attendance, id, stars);
      const confirmed = 'Valutazione e premio confermati.';
      operate(id, { command, isDone, close: () => setRating(''), message: confirmed });
    },
  };
}

export type TodayBoard = ReturnType<typeof useTodayBoard>;

/** Hours as they are typed, with a comma or a point; what is no number leaves the minutes as they were. */
function written({ id, minutes }: Correction, text: string): Correction {
  const hours = text.replace(',', '.');
  const read = Number(hours);
  return { id, hours, minutes: Number.isFinite(read) ? Math.round(read * 60) : minutes };
}

export function canCorrect({ clockIn, maxHours }: LiveShift, minutes: number): boolean {
  return !Number.isNaN(Date.parse(clockIn)) && minutes > 0 && minutes <= maxHours * 60;
}
