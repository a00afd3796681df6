/*
 * Connects the register to the screens of the Team department. An open person takes the whole
 * place; otherwise the imported requests come first, followed by either the activation view or the
 * join requests with the list of people. The helpers turn register state into plain props for the
 * report and activation components and turn their callbacks back into register calls. No state is
 * kept here, so what is on show changes when the register does.
 */
import type { OperationsAttendance } from '../../hub/operationsView';
import type { EmployeeProfile } from '../../lifecycle/employeeRecords';
import { PersonDetailNb } from '../reports/PersonDetailNb';
import { PersoneListNb } from '../reports/PersoneListNb';
import type { PersonSection } from '../teamSections';
import { decisionOn, type Verdict } from './decisions';
import { PersonCard } from './PersonCard';
import { orderedEmployeePeople } from './peopleOrder';
import { RegisterContent } from './RegisterContent';
import { ImportedRequests, JoinRequests, pendingRequests } from './RequestCards';
import { TeamActivationNb } from './TeamActivationNb';
import type { PeopleRegister } from './usePeopleRegister';

type Props = {
  register: PeopleRegister;
  /** The store's clocked shifts, for a person's page. */
  attendance?: OperationsAttendance[];
  /** Where a person's page can lead. */
  sections?: PersonSection[];
  onOpenSection?(section: PersonSection): void;
};

/** The register as a part of the Team department. */
export function DepartmentPeople(props: Props) {
  const { register } = props;
  return (
    <RegisterContent register={register}>
      {register.person ? (
        <Person {...props} person={register.person} />
      ) : (
        <>
          <ImportedRequests register={register} />
          {register.view === 'activation' ? (
            <Activation register={register} />
          ) : (
            <>
              <JoinRequests register={register} />
              <People register={register} />
            </>
          )}
        </>
      )}
    </RegisterContent>
  );
}

function Person({ register, person, ...department }: Props & { person: EmployeeProfile }) {
  const { attendance, sections = [], onOpenSection = () => {} } = department;
  const { locale, locked, open, openPerson } = register;
  // Editing needs both the permission on the person and an unlocked register. Failing either,
  // onEditRate is passed as undefined and not as a function that does nothing.
  const canEdit = person.allowedActions.includes('updateEmployee') && !locked;
  return (
    <PersonDetailNb
      attendance={attendance}
      locale={locale}
      onBack={() => openPerson()}
      onEditRate={canEdit ? () => open({ kind: 'form', profile: person }) : undefined}
      onOpenSection={onOpenSection}
      person={person}
      sections={sections}
    >
      <PersonCard person={person} register={register} />
    </PersonDetailNb>
  );
}

/**
 * loaded is sent apart from people because a roster that has not been read also gives an empty
 * list; without it the two cases could not be told apart.
 */
function People({ register }: { register: PeopleRegister }) {
  const { roster, search, showsFormer } = register;
  return (
    <PersoneListNb
      former={showsFormer}
      loaded={roster !== undefined}
      locale={register.locale}
      newDisabled={register.locked}
      onFormer={register.toggleFormer}
      onNew={() => register.open({ kind: 'form' })}
      onOpen={register.openPerson}
      onQr={() => register.setView('activation')}
      onSearch={register.setSearch}
      people={orderedEmployeePeople(roster?.profiles ?? [], search)}
      search={search}
    />
  );
}

function Activation({ register }: { register: PeopleRegister }) {
  const { roster, locked, open, share } = register;
  const requests = pendingRequests(roster);
  // TeamActivationNb hands back just an id, so the request is looked up again among the pending
  // ones. An id that is no longer there, or a verdict missing from its allowedActions, opens
  // nothing. Otherwise the press opens a decision card, which still has to be completed before
  // anything is approved or rejected.
  function decide(id: string, verdict: Verdict) {
    const request = requests.find(({ activationId }) => activationId === id);
    if (request?.allowedActions.includes(verdict)) open(decisionOn.request(request, verdict));
  }
  return (
    <TeamActivationNb
      busy={locked}
      onApprove={(id) => decide(id, 'approve')}
      onReject={(id) => decide(id, 'reject')}
      onShare={() => void share()}
      qr={roster?.activationQr ?? null}
      requests={requests.map(({ activationId, displayName, accountId }) => ({
        id: activationId,
        name: displayName,
        detail: accountId,
      }))}
    />
  );
}
