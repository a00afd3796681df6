import { named, type Translate } from '#/i18n/filled';
import { shiftTime } from './labels';
import type { SchedulingScope } from './scheduling';
import type { SchedulingAction, SchedulingCommand } from './schedulingCommands';
import type { OpenShift, SchedulingRequest, ShiftPlan, SwapOption } from './schedulingRecords';
import type { WholeSchedule } from './wholeSchedule';

/** The data that a draft rests on. A reading that says the same leaves each of them the very object it was. */
export type Basis = readonly unknown[];

/** Something that somebody is about to do, with what is known of it before they fill in the rest. */
export type SchedulingDraft = {
  /** Offers of open places are made whole elsewhere. */
  action: Exclude<SchedulingAction, 'createOpenShift'>;
  /** Its Italian name. */
  label: string;
  base: Basis;
  summary: string[];
  command: Record<string, unknown>;
};

/** A checked command that waits for the last word. */
export type SchedulingConfirmation = Pick<SchedulingDraft, 'label' | 'base' | 'summary'> & {
  command: SchedulingCommand;
};

/** What each beginning knows; its fields stand over those that all commands share. */
export type Operation = Pick<SchedulingDraft, 'action' | 'label' | 'summary'> & { own: object };

export function basisOf(schedule: WholeSchedule | undefined, contextWritable: boolean): Basis {
  if (!schedule) return [contextWritable];
  const { profiles, plans, openShifts, requests, options, writable, fromDate, toDate } = schedule;
  return [profiles, plans, openShifts, requests, options, writable, contextWritable, fromDate, toDate];
}

export const isSameBasis = (one: Basis, other: Basis): boolean =>
  one.length === other.length && one.every((part, place) => Object.is(part, other[place]));

export function draftOf(
  { own, ...operation }: Operation,
  { merchantId, profileId }: SchedulingScope,
  { requestKey }: WholeSchedule,
  base: Basis,
): SchedulingDraft {
  const person = profileId === null ? {} : { profileId };
  return {
    ...operation,
    base,
    command: { merchantId, requestKey, expectedRevision: '0', ...person, ...own },
  };
}

/** A swap in words: what is given away, and for what, as far as the service tells. */
export function exchangeLines(
  original: SwapOption | null,
  target: SwapOption | null,
  t: Translate,
): string[] {
  const line = (word: string, shift: SwapOption | null) =>
    shift ? [named(t, word, `${shift.displayName} · ${shiftTime(shift)}`)] : [];
  return [...line('Offro', original), ...line('Per', target)];
}

export function assigning(date: string): Operation {
  return { action: 'planShift', label: 'Assegna turno', own: { date }, summary: [] };
}

export function offeringTime(date: string): Operation {
  return { action: 'applyCalendar', label: 'Invia disponibilità', own: { date }, summary: [] };
}

export function cancellingPlan(plan: ShiftPlan, t: Translate): Operation {
  const { planId, revision, displayName } = plan;
  return {
    action: 'cancelPlan',
    label: 'Annulla piano',
    own: { planId, expectedRevision: revision, confirmed: true },
    summary: [
      displayName,
      shiftTime(plan),
      t('Il piano resta nello storico. Nessuna presenza viene cancellata.'),
    ],
  };
}

export function withdrawingOffer(shift: OpenShift, t: Translate): Operation {
  const { openShiftId, revision } = shift;
  return {
    action: 'cancelOpenShift',
    label: 'Ritira annuncio',
    own: { openShiftId, expectedRevision: revision, confirmed: true },
    summary: [
      shiftTime(shift),
      t('Le candidature in attesa saranno rifiutate. I turni già assegnati restano validi.'),
    ],
  };
}

/** `binding` is the person's link to the store, if the schedule has it. */
export function applying(shift: OpenShift, binding: string | undefined, t: Translate): Operation {
  const { openShiftId, revision, role } = shift;
  return {
    action: 'applyOpenShift',
    label: 'Candidati al posto',
    own: {
      openShiftId,
      expectedOpenShiftRevision: revision,
      ...(binding !== undefined && { expectedBinding: binding }),
    },
    summary: [shiftTime(shift), t(role)],
  };
}

export const swapping: Operation = {
  action: 'requestSwap',
  label: 'Richiedi scambio',
  own: {},
  summary: [],
};

/** The day that a request is about; an exchange has two. */
const daysOf = (request: SchedulingRequest): string[] => (request.date ? [shiftTime(request)] : []);

export function withdrawing(request: SchedulingRequest, t: Translate): Operation {
  const { profileId, requestId, revision, displayName } = request;
  return {
    action: 'withdrawRequest',
    label: 'Ritira richiesta',
    own: { profileId, requestId, expectedRevision: revision },
    summary: [displayName, ...daysOf(request), t('Il ritiro riguarda solo questa richiesta in attesa.')],
  };
}

export function reviewing(
  request: SchedulingRequest,
  decision: 'approve' | 'reject',
  t: Translate,
): Operation {
  const { requestId, revision, displayName, originalPlan, targetPlan, expectedTargets } = request;
  const isApproved = decision === 'approve';
  const plans = originalPlan ? exchangeLines(originalPlan, targetPlan, t) : daysOf(request);
  return {
    action: 'reviewRequest',
    label: isApproved ? 'Approva richiesta' : 'Rifiuta richiesta',
    own: { requestId, expectedRevision: revision, decision, expectedTargets },
    summary: isApproved ? [displayName, ...plans] : [displayName],
  };
}
