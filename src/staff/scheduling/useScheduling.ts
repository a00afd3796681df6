import { useEffect, useEffectEvent, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useCurrentReading } from '#/core/screen/useCurrentReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { onTeamChanged } from '../teamChanges';
import { type CalendarMode, calendarRange, schedulingToday } from './calendar';
import {
  applying,
  assigning,
  basisOf,
  cancellingPlan,
  draftOf,
  isSameBasis,
  type Operation,
  offeringTime,
  reviewing,
  type SchedulingConfirmation,
  type SchedulingDraft,
  swapping,
  withdrawing,
  withdrawingOffer,
} from './drafts';
import type { SchedulingScope } from './scheduling';
import type { SchedulingCommand } from './schedulingCommands';
import type { OpenShift, SchedulingRequest, ShiftPlan } from './schedulingRecords';
import { useOfferDays } from './useOfferDays';
import { useSchedulingCommand } from './useSchedulingCommand';
import { readWholeSchedule, type WholeSchedule } from './wholeSchedule';

/** The schedule of one store or of one person there, and what is being done about it on this phone. */
export function useScheduling(scope: SchedulingScope, getToken: GetToken, contextWritable: boolean) {
  const { t, preferences } = useAppPreferences();
  const [day, setDay] = useState(() => schedulingToday());
  const [mode, setMode] = useState<CalendarMode>('month');
  const { fromDate, toDate } = calendarRange(day, mode);
  const reading = useCurrentReading<WholeSchedule>({
    about: [JSON.stringify(scope), getToken],
    again: [fromDate, toDate, contextWritable, preferences.language],
    read(stillWanted) {
      const canSwap = scope.mode === 'self' && contextWritable;
      return readWholeSchedule(scope, getToken, { fromDate, toDate }, canSwap, stillWanted);
    },
  });
  const command = useSchedulingCommand(scope, getToken, reading.read, reading.invalidate);
  const offerDays = useOfferDays(command, reading.fresh, getToken);
  const [draft, setDraft] = useState<SchedulingDraft>();
  const [confirmation, setConfirmation] = useState<SchedulingConfirmation>();
  const [isOffering, setOffering] = useState(false);

  const schedule = reading.value;
  const { ready, busy, pending } = command;
  const writable = contextWritable && schedule?.writable !== false;
  const disabled = !schedule || !reading.fresh || !writable || !ready || busy || pending !== null;
  const basis = basisOf(schedule, contextWritable);

  const teamChanged = useEffectEvent(() => {
    if (!busy) void reading.read();
  });
  useEffect(() => onTeamChanged(() => teamChanged()), []);

  function closeTop() {
    if (confirmation) setConfirmation(undefined);
    else if (draft) setDraft(undefined);
    else setOffering(false);
  }
  useNativeBack(confirmation !== undefined || draft !== undefined || isOffering, closeTop, backLevel.form);

  function begin(operation: Operation) {
    if (disabled) return;
    setConfirmation(undefined);
    setDraft(draftOf(operation, scope, schedule, basis));
  }

  return {
    reading,
    command,
    offerDays,
    day,
    setDay,
    mode,
    setMode,
    writable,
    disabled,
    draft,
    confirmation,
    isOffering,
    isOutdated: (base: SchedulingDraft['base']) => !isSameBasis(base, basis),
    begin: {
      onAssign: (date: string) => begin(assigning(date)),
      onAvailable: (date: string) => begin(offeringTime(date)),
      onCancelPlan: (plan: ShiftPlan) => begin(cancellingPlan(plan, t)),
      onCancelOpen: (shift: OpenShift) => begin(withdrawingOffer(shift, t)),
      onApply(shift: OpenShift) {
        const own = schedule?.profiles.find(({ profileId }) => profileId === scope.profileId);
        begin(applying(shift, own?.expectedBinding, t));
      },
      onSwap: () => begin(swapping),
      onWithdraw: (request: SchedulingRequest) => begin(withdrawing(request, t)),
      onReview: (request: SchedulingRequest, decision: 'approve' | 'reject') =>
        begin(reviewing(request, decision, t)),
    },
    closeDraft: () => setDraft(undefined),
    preview(checked: SchedulingCommand, summary: string[]) {
      if (draft) setConfirmation({ command: checked, summary, base: basis, label: draft.label });
    },
    cancelConfirmation: () => setConfirmation(undefined),
    confirm() {
      if (!confirmation) return;
      setConfirmation(undefined);
      setDraft(undefined);
      void command.send(confirmation.command, confirmation.label);
    },
    openOffer: () => setOffering(!disabled),
    closeOffer: () => setOffering(false),
    publish(commands: SchedulingCommand[], label: string) {
      setOffering(false);
      offerDays.publish(commands, label);
    },
  };
}

export type Scheduling = ReturnType<typeof useScheduling>;
