/*
 * Holds the state of the screen that lists the missions of a store or of one worker. A reading
 * gathers the dashboard and completes its pages. The manager opens a sheet, fills it in and asks
 * for a preview, which builds a command, validates it and puts it up for confirmation; `confirm`
 * then sends it. Nominations and checklists take the same path through `prepare`. Sheets and
 * confirmations carry the snapshot of the data they were opened on.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useCurrentReading } from '#/core/screen/useCurrentReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { backLevel, useLeaving, useNativeBack } from '#/ui/NativeBack';
import type { Confirmation, Prepared } from './MissionParts';
import {
  assignment,
  type ChecklistDraft,
  exceptionalExit,
  type IssueChoice,
  issueUpdate,
  newChecklist,
  nomination,
  type StoreMissions,
} from './storeCommands';
import { completeSupervisionPage, readSupervisionDashboard, type SupervisionScope } from './supervision';
import { validateSupervisionCommand } from './supervisionCommands';
import { supervisionMessage } from './supervisionMessages';
import type {
  SupervisionEvent,
  SupervisionIssue,
  SupervisionProfile,
  SupervisionRegister,
  SupervisionSession,
} from './supervisionRecords';
import { useSupervisionCommand } from './useSupervisionCommand';

export type AllMissions = StoreMissions & { issues: SupervisionIssue[]; events: SupervisionEvent[] };

/**
 * The kind says which record goes with the sheet, and `previewSheet` picks the builder by it.
 * `config` has no record.
 */
type Subject =
  | { kind: 'assign'; session: SupervisionSession }
  | { kind: 'issue'; issue: SupervisionIssue }
  | { kind: 'exception'; register: SupervisionRegister }
  | { kind: 'config' };

/** What a manager is about to do, what they have typed for it, and the data that it rests on. */
export type MissionSheet = Subject & IssueChoice & { clockOutAt: string; snapshot: string };

/** The missions of a store or of one worker, and what is being done about them on this phone. */
export function useStoreMissions(scope: SupervisionScope, getToken: GetToken, contextWritable: boolean) {
  const { t, preferences } = useAppPreferences();
  const reading = useCurrentReading<AllMissions>({
    about: [JSON.stringify(scope), getToken],
    again: [preferences.language],
    // The dashboard brings the first page of each list, and the rest is fetched one list after
    // another. Outside manager mode the history is left empty and isn't completed.
    async read(stillWanted) {
      const dashboard = await readSupervisionDashboard(scope, getToken);
      const { registers, issues, events } = dashboard;
      return {
        dashboard,
        registers: await completeSupervisionPage(scope, getToken, 'registers', registers, stillWanted),
        issues: await completeSupervisionPage(scope, getToken, 'issues', issues, stillWanted),
        events:
          scope.mode === 'manager'
            ? await completeSupervisionPage(scope, getToken, 'events', events, stillWanted)
            : [],
      };
    },
  });
  const command = useSupervisionCommand(scope, getToken, reading.read, reading.invalidate);
  const [sheet, setSheet] = useState<MissionSheet>();
  const [confirmation, setConfirmation] = useState<Confirmation>();
  const [problem, setProblem] = useState('');

  const missions = reading.value;
  const snapshot = missions ? snapshotOf(missions, contextWritable) : '';
  // Before the first reading the dashboard's flag is undefined and doesn't count against writing.
  // `disabled` covers that time by asking for `missions`.
  const writable = contextWritable && missions?.dashboard.writable !== false;
  const { ready, busy, pending } = command;
  const disabled = !missions || !reading.fresh || !writable || !ready || busy || pending !== null;

  function closeSheet() {
    setSheet(undefined);
    setProblem('');
  }

  const leaving = useLeaving();
  // Back is handled here just while something is open. The confirmation closes first and leaves
  // the sheet with its entries; the sheet itself goes through `leaving`.
  useNativeBack(
    confirmation !== undefined || sheet !== undefined,
    () => (confirmation ? setConfirmation(undefined) : leaving(closeSheet)),
    backLevel.form,
  );

  // `choice` overrides the defaults, so an issue in progress opens with that status instead of
  // `open`. `snapshot` comes last and can't be replaced by it.
  function open(subject: Subject, choice: Partial<IssueChoice> = {}) {
    setConfirmation(undefined);
    setProblem('');
    setSheet({
      ...subject,
      status: 'open',
      responsible: null,
      reason: '',
      clockOutAt: '',
      ...choice,
      snapshot,
    });
  }

  // Validating before the confirmation is shown lets a missing field be reported while the sheet
  // is still open. On failure the sheet keeps its entries and `problem` gets the text.
  function prepare(prepared: Prepared) {
    if (disabled) return;
    try {
      validateSupervisionCommand(prepared.command);
      setConfirmation({ ...prepared, snapshot });
      setProblem('');
    } catch (failure) {
      setProblem(supervisionMessage(failure));
    }
  }

  return {
    reading,
    command,
    writable,
    disabled,
    snapshot,
    sheet,
    confirmation,
    problem,
    open: {
      assignment: (session: SupervisionSession) => open({ kind: 'assign', session }),
      issue: (issue: SupervisionIssue) =>
        open({ kind: 'issue', issue }, { status: issue.status, responsible: issue.responsibleProfileId }),
      exception: (register: SupervisionRegister) => open({ kind: 'exception', register }),
      checklist: () => open({ kind: 'config' }),
    },
    // Works on the latest sheet, so changes made in quick succession add up. When no sheet is open
    // it stays closed.
    changeSheet: (part: Partial<IssueChoice & { clockOutAt: string }>) =>
      setSheet((now) => now && { ...now, ...part }),
    closeSheet,
    cancel: () => setConfirmation(undefined),
    // Handles three of the four kinds. A `config` sheet prepares nothing here, because its draft
    // arrives through `previewChecklist`.
    previewSheet() {
      if (!missions || !sheet) return;
      const { dashboard } = missions;
      const { reason, clockOutAt } = sheet;
      if (sheet.kind === 'assign') prepare(assignment(missions, sheet.session, reason, t));
      if (sheet.kind === 'issue') prepare(issueUpdate(dashboard, sheet.issue, sheet, t));
      if (sheet.kind === 'exception')
        prepare(exceptionalExit(dashboard, sheet.register, clockOutAt.trim(), reason, t));
    },
    // Needs no sheet: the profile is enough to build the command, which then waits for
    // confirmation like the others.
    previewNomination(profile: SupervisionProfile) {
      if (missions) prepare(nomination(missions.dashboard, profile, t));
    },
    previewChecklist(draft: ChecklistDraft) {
      if (missions) prepare(newChecklist(missions.dashboard, draft, t));
    },
    // Confirmation and sheet close at once, without waiting for the reply. What becomes of the
    // command is reported through `command`.
    confirm() {
      if (!confirmation) return;
      setConfirmation(undefined);
      setSheet(undefined);
      void command.send(confirmation.command, confirmation.label);
    },
  };
}

/** What sheets and confirmations rest on. The history may grow meanwhile. */
function snapshotOf({ dashboard, registers, issues }: AllMissions, contextWritable: boolean): string {
  // The dashboard's counts are left out along with the history. An issue that goes from `open` to
  // `resolved`, or a change in the right to write, gives a different string.
  const { config, profiles, sessions, canNominate, writable } = dashboard;
  return JSON.stringify([
    config,
    profiles,
    sessions,
    registers,
    issues,
    canNominate,
    writable,
    contextWritable,
  ]);
}
