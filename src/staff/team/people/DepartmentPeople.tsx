import type { OperationsAttendance } from '#/staff/hub/operationsView';
import { teamButtons } from '#/staff/onboarding/teamStyles';
import { Button } from '#/ui/Button';
import type { PersonSection } from '../teamSections';
import { decisionOn, type Verdict } from './decisions';
import { PeopleList } from './PeopleList';
import { PersonPage } from './PersonCard';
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
export function DepartmentPeople({ register }: Props) {
  return (
    <RegisterContent register={register}>
      {register.person ? (
        <PersonPage person={register.person} register={register} />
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

function People({ register }: { register: PeopleRegister }) {
  return (
    <>
      <Button
        disabled={register.locked}
        look={teamButtons}
        message="Aggiungi persona"
        onPress={() => register.open({ kind: 'form' })}
      />
      <PeopleList register={register} />
    </>
  );
}

function Activation({ register }: { register: PeopleRegister }) {
  const { roster, locked, open, share } = register;
  const requests = pendingRequests(roster);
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
