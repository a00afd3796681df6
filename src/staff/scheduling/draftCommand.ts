import type { Translate } from '#/i18n/filled';
import { exchangeLines, type SchedulingDraft } from './drafts';
import { shiftTime } from './labels';
import { type SchedulingCommand, validateSchedulingCommand } from './schedulingCommands';
import type { SchedulingProfile, SwapOption } from './schedulingRecords';

/** What is filled in for a draft; what its action does not ask for stays as it began. */
export type DraftEntries = {
  date: string;
  start: string;
  end: string;
  notes: string;
  reason: string;
  profileId?: string;
  /** The plans of a swap: the person's own, and the one that they would rather have. */
  own?: string;
  wanted?: string;
};

type Asked = {
  /** Whose shift it is is chosen, or known from the person themselves. */
  person?: true;
  times?: true;
  swap?: true;
  /** The Italian names of the field for notes, and of the button. */
  notes?: string;
  reason?: true;
  button: string;
};

const shift = { person: true, times: true, notes: 'Note (opzionali)' } as const;
const review: Asked = { button: 'Verifica operazione' };

const asked: Record<SchedulingDraft['action'], Asked> = {
  planShift: { ...shift, button: 'Assegna' },
  applyCalendar: { ...shift, button: 'Invia Candidatura' },
  applyOpenShift: { notes: 'Messaggio per il manager (opzionale)', button: 'Invia Candidatura' },
  requestSwap: { swap: true, notes: '3. Motivo (opzionale)', button: 'Invia Richiesta' },
  cancelPlan: { ...review, reason: true },
  reviewRequest: review,
  cancelOpenShift: review,
  withdrawRequest: review,
};

export function askedFor({ action, command }: SchedulingDraft): Asked {
  return command.decision === 'reject' ? { ...review, reason: true } : asked[action];
}

export function firstEntries({ action, command }: SchedulingDraft): DraftEntries {
  const [start, end] = action === 'planShift' ? ['18:00', '23:00'] : ['09:00', '17:00'];
  const { date = '', profileId } = command as { date?: string; profileId?: string };
  return { date, start, end, notes: '', reason: '', profileId };
}

/** The plans that the person may give away, and those that they may ask for. */
export function swapChoices(options: SwapOption[], profileId: string | undefined) {
  const eligible = options.filter((option) => option.eligible);
  return {
    own: eligible.filter((option) => option.profileId === profileId),
    others: eligible.filter((option) => option.profileId !== profileId),
  };
}

export const planText = (plan: SwapOption): string => `${shiftTime(plan)} · ${plan.displayName}`;

export const isNextDay = ({ start, end }: Pick<DraftEntries, 'start' | 'end'>): boolean => end < start;

type Filled = { command: SchedulingCommand; summary: string[] };

/** The whole command, checked, and what it says in words. Throws for entries that make none. */
export function filledIn(
  draft: SchedulingDraft,
  entries: DraftEntries,
  profiles: SchedulingProfile[],
  options: SwapOption[],
  t: Translate,
): Filled {
  const { person, times, swap, notes, reason } = askedFor(draft);
  const { date, start, end } = entries;
  const parts: [fields: object, lines: string[]][] = [
    [{ ...draft.command, action: draft.action }, draft.summary],
  ];
  if (times) {
    const line = `${shiftTime(entries)}${isNextDay(entries) ? ' (+1)' : ''}`;
    parts.push([{ date, start, end }, [line]]);
  }
  if (reason) parts.push([{ reason: entries.reason }, [entries.reason]]);
  if (person) parts.push(personOf(entries, profiles));
  if (swap) parts.push(swapOf(entries, options, t));
  if (notes) parts.push([{ notes: entries.notes }, entries.notes === '' ? [] : [entries.notes]]);
  return {
    command: validateSchedulingCommand(Object.assign({}, ...parts.map(([fields]) => fields))),
    summary: parts.flatMap(([, lines]) => lines),
  };
}

function personOf(entries: DraftEntries, profiles: SchedulingProfile[]): [object, string[]] {
  const { profileId, expectedBinding, displayName } = found(profiles, (profile) => {
    return profile.profileId === entries.profileId;
  });
  return [{ profileId, expectedBinding }, [displayName]];
}

function swapOf(entries: DraftEntries, options: SwapOption[], t: Translate): [object, string[]] {
  const choices = swapChoices(options, entries.profileId);
  const original = found(choices.own, ({ planId }) => planId === entries.own);
  const target = found(choices.others, ({ planId }) => planId === entries.wanted);
  const fields = {
    originalPlanId: original.planId,
    targetPlanId: target.planId,
    expectedOriginalRevision: original.revision,
    expectedTargetRevision: target.revision,
    expectedBindings: { original: original.expectedBinding, target: target.expectedBinding },
  };
  return [fields, exchangeLines(original, target, t)];
}

function found<T>(records: T[], is: (record: T) => boolean): T {
  const record = records.find(is);
  if (!record) throw new Error('INVALID_SCHEDULING_COMMAND');
  return record;
}
