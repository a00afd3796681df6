import { named, type Translate } from '#/i18n/filled';
import type { EmployeeCommand, EmployeeFields } from '../../lifecycle/employeeCommands';
import type {
  EmployeeAccountPreview,
  EmployeeActivation,
  EmployeeProfile,
  EmployeeRoster,
} from '../../lifecycle/employeeRecords';
import { payrollMoney } from '../../payroll/payrollFormats';
import type { RecordedFields } from './personFields';

/** A command exactly as it will be sent, and what the manager reads of it before. */
export type PersonConfirmation = {
  command: EmployeeCommand;
  title: string;
  /** The person's; the phone keeps the command under it. */
  name: string;
  accountId?: string;
  details: string[];
  /** Somebody's identity is at stake: the manager has to say that they looked. */
  verify: boolean;
};

/** What every command about somebody in the staff says of the state that it was built on. */
function stamp(profile: EmployeeProfile) {
  return {
    merchantId: profile.merchantId,
    profileId: profile.profileId,
    requestKey: profile.requestKey,
    expectedRevision: profile.revision,
    expectedBase: profile.base,
    expectedBinding: profile.expectedBinding,
  };
}

export function savedPerson(
  fields: RecordedFields,
  profile: EmployeeProfile | undefined,
  { merchantId, requestKey }: EmployeeRoster,
  t: Translate,
  locale: string,
): PersonConfirmation {
  const { displayName: name, email, phone } = fields;
  const details = [email, phone, rateLine(fields.rateMinor, t, locale), hoursLine(fields, t)];
  if (!profile) {
    return {
      command: {
        action: 'createEmployee',
        merchantId,
        requestKey,
        expectedRevision: '0',
        // The form of a newcomer leaves none out.
        fields: fields as EmployeeFields,
      },
      title: 'Conferma nuova persona',
      name,
      details,
      verify: false,
    };
  }
  return {
    command: { action: 'updateEmployee', ...stamp(profile), fields },
    title: 'Conferma modifiche persona',
    name,
    accountId: profile.userId ?? undefined,
    details,
    verify: profile.userId !== null,
  };
}

export function rateLine(cents: number | null | undefined, t: Translate, locale: string): string {
  return named(t, 'Tariffa oraria (€)', payrollMoney(cents == null ? null : String(cents), locale));
}

type Hours = { expectedStart?: string | null; expectedEnd?: string | null };

export function hoursLine({ expectedStart, expectedEnd }: Hours, t: Translate): string {
  return named(t, 'Orari previsti', `${expectedStart ?? '—'} → ${expectedEnd ?? '—'}`);
}

/** Gives somebody in the staff the account that the service has just named. */
export function linkedAccount(
  profile: EmployeeProfile,
  isImported: boolean,
  { accountId, displayName }: EmployeeAccountPreview,
  t: Translate,
): PersonConfirmation {
  const given = { ...stamp(profile), accountId, confirmed: true } as const;
  return {
    command: isImported
      ? { action: 'reviewImportedEmployee', decision: 'approve', ...given }
      : { action: 'bindEmployee', ...given },
    title: isImported ? 'Conferma approvazione' : 'Conferma collegamento account',
    name: profile.displayName,
    accountId,
    details: [
      displayName,
      t('Il profilo e l’account devono appartenere alla stessa persona. Non verranno uniti per email.'),
    ],
    verify: true,
  };
}

export function refusedImport(profile: EmployeeProfile, reason: string): PersonConfirmation {
  return {
    command: {
      action: 'reviewImportedEmployee',
      decision: 'reject',
      ...stamp(profile),
      rejectionReason: reason,
    },
    title: 'Conferma rifiuto',
    name: profile.displayName,
    details: [reason],
    verify: false,
  };
}

const requested = ({ merchantId, activationId, accountId, requestKey, revision }: EmployeeActivation) => ({
  merchantId,
  activationId,
  accountId,
  requestKey,
  expectedRevision: revision,
});

/** Takes on whoever asked to join: as somebody whom the staff has already, or as a new person. */
export function acceptedRequest(
  request: EmployeeActivation,
  profile: EmployeeProfile | undefined,
  t: Translate,
): PersonConfirmation {
  const command = {
    action: 'reviewEmployee',
    decision: 'approve',
    ...requested(request),
    confirmed: true,
  } as const;
  return {
    command: profile
      ? {
          ...command,
          profileId: profile.profileId,
          expectedBase: profile.base,
          expectedBinding: profile.expectedBinding,
        }
      : command,
    title: 'Conferma approvazione',
    name: request.displayName,
    accountId: request.accountId,
    details: [
      profile
        ? named(t, 'Collega al profilo esistente', profile.displayName)
        : t('Crea una nuova persona nel team'),
    ],
    verify: true,
  };
}

export function refusedRequest(request: EmployeeActivation, reason: string): PersonConfirmation {
  return {
    command: {
      action: 'reviewEmployee',
      decision: 'reject',
      ...requested(request),
      rejectionReason: reason,
    },
    title: 'Conferma rifiuto',
    name: request.displayName,
    accountId: request.accountId,
    details: [reason],
    verify: false,
  };
}

export function archivedPerson(profile: EmployeeProfile, t: Translate): PersonConfirmation {
  return {
    command: { action: 'archiveEmployee', ...stamp(profile), confirmed: true },
    title: 'Conferma archiviazione',
    name: profile.displayName,
    accountId: profile.userId ?? undefined,
    details: [
      t(
        'La persona verrà rimossa dal team attivo e perderà l’accesso operativo. Lo storico non viene cancellato.',
      ),
      t('I turni aperti, anche importati, impediscono l’archiviazione.'),
    ],
    verify: false,
  };
}
