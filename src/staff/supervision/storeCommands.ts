/*
 * Turns what a manager chose on the dashboard into a Prepared: the command to send, a label, and a
 * summary in words to read before confirming. The functions send nothing and change nothing. Each
 * command takes its store and request key from the dashboard through about, and adds the revision
 * or binding that the manager was looking at, so that the service can compare it with its own
 * state.
 */
import type { Translate } from '#/i18n/filled';
import type { Prepared } from './MissionParts';
import { missionTime, shortId, told } from './missionFormats';
import type {
  SupervisionDashboard,
  SupervisionIssue,
  SupervisionItem,
  SupervisionProfile,
  SupervisionRegister,
  SupervisionSession,
} from './supervisionRecords';
import { supervisionStatus } from './supervisionStatus';

/** A store's missions with every page of its lists. */
export type StoreMissions = { dashboard: SupervisionDashboard; registers: SupervisionRegister[] };

export const replacementWarning =
  'Le missioni aperte saranno annullate e sostituite. Nessun registro inviato viene modificato.';
export const exceptionWarning =
  'Il registro resta mancante. Questa eccezione non conferma i controlli del lavoratore.';

/**
 * Commands prepared from the same dashboard carry the same requestKey. The revision is passed in
 * because it belongs to the thing being changed: an issue, a register, a profile or the
 * configuration.
 */
const about = ({ merchantId, requestKey }: SupervisionDashboard, expectedRevision: string) => ({
  merchantId,
  requestKey,
  expectedRevision,
});

/** The open missions that a new one would take the place of. */
export function replacedMissions({ dashboard, registers }: StoreMissions): string[] {
  // An open register that is absent from registers would drop out of the summary although the
  // command still names it, which is why StoreMissions holds every page.
  return registers
    .filter(({ registerId }) => dashboard.expectedOpenRegisters.includes(registerId))
    .map(({ displayName, registerId }) => told(displayName, shortId(registerId)));
}

/**
 * The reason is left out of the command when it is blank, since spreading false adds no field;
 * otherwise it goes as typed, untrimmed. With one open register, the summary shows the worker, the
 * shift, the warning, a line such as "Luca Moretti · #48d1e59b" and the reason.
 */
export function assignment(
  missions: StoreMissions,
  { sessionId, profileId, expectedBinding, displayName, clockIn }: SupervisionSession,
  reason: string,
  t: Translate,
): Prepared {
  const { dashboard } = missions;
  const { expectedOpenRegisters } = dashboard;
  const replaced = expectedOpenRegisters.length > 0 ? [t(replacementWarning)] : [];
  return {
    command: {
      action: 'assign',
      ...about(dashboard, '0'),
      sessionId,
      profileId,
      expectedBinding,
      expectedOpenRegisters,
      ...(reason.trim() !== '' && { reason }),
    },
    label: 'Assegna missione',
    summary: [
      displayName,
      told(missionTime(clockIn), shortId(sessionId)),
      ...replaced,
      ...replacedMissions(missions),
      reason,
    ],
  };
}

/**
 * A responsible of null stands for the store's manager, not for a choice still to be made.
 */
export type IssueChoice = { status: SupervisionIssue['status']; responsible: string | null; reason: string };

export function issueUpdate(
  dashboard: SupervisionDashboard,
  { issueId, revision, title }: SupervisionIssue,
  { status, responsible, reason }: IssueChoice,
  t: Translate,
): Prepared {
  // Looked up for the summary alone; the command carries the id as chosen, even if no profile
  // matches and the line stays empty.
  const person = dashboard.profiles.find(({ profileId }) => profileId === responsible);
  return {
    command: {
      action: 'updateIssue',
      ...about(dashboard, revision),
      issueId,
      status,
      note: reason,
      responsibleProfileId: responsible,
    },
    label: 'Gestisci anomalia',
    summary: [
      t(title),
      t(supervisionStatus[status]),
      responsible === null ? t('Responsabile PV') : (person?.displayName ?? ''),
      reason,
    ],
  };
}

/**
 * clockOutAt appears in the summary exactly as it is sent, zone included, so the manager confirms
 * the very text that the service gets.
 */
export function exceptionalExit(
  dashboard: SupervisionDashboard,
  { sessionId, revision, displayName }: SupervisionRegister,
  clockOutAt: string,
  reason: string,
  t: Translate,
): Prepared {
  return {
    command: {
      action: 'exceptionalCheckout',
      ...about(dashboard, revision),
      sessionId,
      clockOutAt,
      reason,
      confirmed: true,
    },
    label: 'Uscita eccezionale',
    summary: [displayName, clockOutAt, reason, t(exceptionWarning)],
  };
}

/**
 * Works as a switch: a profile with enabled true yields a command with enabled false and the label
 * for revoking, and the other way round.
 */
export function nomination(
  dashboard: SupervisionDashboard,
  { profileId, expectedBinding, enabled, revision, displayName }: SupervisionProfile,
  t: Translate,
): Prepared {
  return {
    command: {
      action: 'setSupervisor',
      ...about(dashboard, revision),
      profileId,
      expectedBinding,
      enabled: !enabled,
    },
    label: enabled ? 'Revoca abilitazione' : 'Abilita supervisore',
    summary: [displayName, t('L’abilitazione non assegna automaticamente una missione.')],
  };
}

export type ChecklistDraft = { items: SupervisionItem[]; guide: string };

/**
 * Sends the whole list, archived items included, and their titles appear in the summary too. The
 * revision is that of the configuration.
 */
export function newChecklist(
  dashboard: SupervisionDashboard,
  { items, guide }: ChecklistDraft,
  t: Translate,
): Prepared {
  return {
    command: { action: 'saveConfig', ...about(dashboard, dashboard.config.revision), items, guide },
    label: 'Checklist e guida',
    summary: [
      t('La nuova versione non modifica le missioni già assegnate.'),
      guide,
      ...items.map(({ title }) => t(title)),
    ],
  };
}
