import { useEffect, useEffectEvent, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { filled, type Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { tellElsewhere } from '#/ui/tellElsewhere';
import type { SchedulingCommand } from './schedulingCommands';
import type { SchedulingCommandRun } from './useSchedulingCommand';

/** "2 giorni dell'offerta ancora da pubblicare". */
export function waitingDays(count: number, t: Translate): string {
  const days =
    count === 1 ? "giorno dell'offerta ancora da pubblicare" : "giorni dell'offerta ancora da pubblicare";
  return `${count} ${t(days)}`;
}

function droppedDays(count: number, t: Translate): string {
  const text =
    count === 1
      ? 'Un giorno dell’offerta non è stato pubblicato: offrilo di nuovo.'
      : '{count} giorni dell’offerta non sono stati pubblicati: offrili di nuovo.';
  return filled(t(text), { count });
}

function placeOf(command: SchedulingCommand): string {
  if (command.action !== 'createOpenShift') return '';
  const { date, start, role } = command.fields;
  return [date, start, role].join(' ');
}

/**
 * The days of an offer go out one at a time: each once the service has confirmed the one before and the schedule was
 * read again. A refusal ends it, and so does whoever leaves the store's schedule, who is told.
 */
export function useOfferDays(run: SchedulingCommandRun, fresh: boolean, getToken: GetToken) {
  const { t } = useAppPreferences();
  // The first one is on its way, or about to be: it stays here until it is confirmed itself.
  const [days, setDays] = useState<SchedulingCommand[]>([]);
  const { ready, busy, pending, confirmed, rejected, done, send } = run;
  const isOut = busy || pending !== null || confirmed;
  const waiting = rejected ? 0 : Math.max(0, days.length - (isOut ? 1 : 0));

  // None leaves after a refused one. They stay here until that is closed, to be told of.
  useEffect(() => (rejected ? () => setDays([]) : undefined), [rejected]);

  const goOn = useEffectEvent(() => {
    if (!confirmed || !ready || busy || pending !== null || !fresh) return;
    const isFirstOut = done?.pending.command.requestKey === days[0]?.requestKey;
    // The same list must stay the same: a new one would call this again, without end.
    const left = isFirstOut ? days.slice(1) : days;
    setDays(left);
    if (left[0]) void send(left[0], 'Pubblica offerta');
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: whatever of these changes may let the next day go
  useEffect(() => {
    if (days.length > 0) goOn();
  }, [days, ready, busy, pending, confirmed, fresh]);

  const leave = useEffectEvent(() => {
    if (waiting === 0) return;
    tellElsewhere(getToken, t, 'Pubblica offerta', droppedDays(waiting, t));
  });
  useEffect(() => () => leave(), []);

  return {
    /** How many days have yet to leave. */
    waiting,
    /** What became of them once one was refused. Of a single one the refusal says it all. */
    loss: rejected && days.length > 1 ? droppedDays(days.length, t) : '',
    publish(commands: SchedulingCommand[], label: string) {
      const places = commands.map(placeOf);
      // What the phone couldn't keep still waits: offered anew, it must not go out twice.
      setDays([...commands, ...days.filter((day) => !places.includes(placeOf(day)))]);
      void send(commands[0], label);
    },
    stop: () => setDays([]),
  };
}
