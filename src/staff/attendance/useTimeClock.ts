import { useEffect, useEffectEvent, useState } from 'react';
import { unread } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useCurrentReading } from '#/core/screen/useCurrentReading';
import type { Ended } from '#/core/screen/useReading';
import { askForCamera, cameraPermission } from '#/platform/camera';
import { useAppPreferences } from '#/ui/AppPreferences';
import { onTeamChanged } from '../teamChanges';
import type { AttendanceScope } from './attendance';
import { type AttendanceCommand, validateAttendanceCommand } from './attendanceCommands';
import { attendanceMessage } from './attendanceMessages';
import { rulesPending } from './employeeStanding';
import {
  type AttendanceAction,
  acceptanceOf,
  baseOf,
  type Clocking,
  clockingWith,
  offers,
  readTimeClock,
} from './timeClock';
import { useAttendanceCommand } from './useAttendanceCommand';

/** A clocking that waits to be confirmed, and what it was built on. */
export type Preview = { command: AttendanceCommand; label: string; base: string };

const labels = { clockIn: 'Conferma ingresso', clockOut: 'Conferma uscita' };

/** One profile's time clock: what is read of it, and the way from a scan to a confirmed clocking. */
export function useTimeClock(scope: AttendanceScope, getToken: GetToken) {
  const { language } = useAppPreferences().preferences;
  const [inRules, showRules] = useState(false);
  const [wereRulesShown, setRulesShown] = useState(false);
  const [scan, setScan] = useState<Clocking>();
  const [preview, setPreview] = useState<Preview>();
  const [fault, setFault] = useState('');

  const reading = useCurrentReading({
    about: [JSON.stringify(scope), getToken],
    again: [language],
    read: (stillWanted) => readTimeClock(scope, getToken, language, stillWanted),
    onLeave() {
      setFault('');
      drop();
    },
  });
  const { value: clock, failure, loading, fresh, invalidate } = reading;
  const state = clock?.state;
  const command = useAttendanceCommand(scope, getToken, read, invalidate);

  const isBlocked = !fresh || !state?.writable || !command.ready || command.busy || command.pending !== null;
  const can = (action: AttendanceAction) => !isBlocked && state !== undefined && offers(state, action);
  const mustAccept = state !== undefined && rulesPending(state) && command.pending === null && !command.busy;

  if (fresh && state && rulesPending(state) && !wereRulesShown) {
    setRulesShown(true);
    showRules(true);
  }

  // The shift may have been ended by whoever runs the store. What somebody is about to confirm stays before them.
  const teamChanged = useEffectEvent(() => {
    if (!command.busy && !scan && !preview) void reading.read();
  });
  useEffect(() => onTeamChanged(() => teamChanged()), []);

  function drop() {
    setScan(undefined);
    setPreview(undefined);
  }

  function read(): Promise<Ended> {
    setFault('');
    setPreview(undefined);
    return reading.read();
  }

  function checked(given: object): AttendanceCommand | undefined {
    try {
      const valid = validateAttendanceCommand(given);
      setFault('');
      return valid;
    } catch (failure) {
      setFault(attendanceMessage(failure));
      return undefined;
    }
  }

  /** The phone's question about the camera puts the app aside, and that closes a scanner: so it comes first. */
  async function startScan(action: Clocking) {
    setFault('');
    const permission = await cameraPermission().catch(() => null);
    if (permission && !permission.granted && permission.canAskAgain) await askForCamera().catch(() => null);
    setScan(action);
  }

  function start() {
    if (state?.activeSession) void startScan('clockOut');
    else if (can('clockIn')) void startScan('clockIn');
    else showRules(true);
  }

  function scanned(qr: string) {
    setScan(undefined);
    if (!scan || !state) return;
    const given = clockingWith(qr, scan, state);
    const valid = given && checked(given);
    if (valid) setPreview({ command: valid, label: labels[scan], base: baseOf(state) });
  }

  const canConfirm =
    preview !== undefined &&
    state !== undefined &&
    can(preview.command.action) &&
    preview.base === baseOf(state);

  function confirm() {
    if (!preview || !canConfirm) return;
    setPreview(undefined);
    showRules(false);
    void command.send(preview.command, preview.label);
  }

  function accept() {
    const valid = state?.document && can('acceptRules') && checked(acceptanceOf(state.document, state));
    if (!valid) return;
    showRules(false);
    void command.send(valid, 'Conferma accettazione regole');
  }

  return {
    clock,
    command,
    loading,
    fresh,
    message: fault || (failure ? attendanceMessage(failure, unread) : ''),
    isBusy: loading || command.busy,
    can,
    canStart: state?.activeSession ? can('clockOut') : can('clockIn') || can('acceptRules'),
    mustAccept,
    inRules,
    showRules,
    /** Open only while its code would count. */
    isScanning: scan !== undefined && can(scan),
    preview,
    canConfirm,
    read,
    start,
    scanned,
    confirm,
    accept,
    drop,
  };
}

export type TimeClockView = ReturnType<typeof useTimeClock>;
