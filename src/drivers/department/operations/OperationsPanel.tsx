import { useState } from 'react';
import type { OperationsProfile } from '#/staff/hub/operationsView';
import { EmployeePayrollPanel } from '#/staff/payroll/EmployeePayrollPanel';
import { Button } from '#/ui/Button';
import { ContentPage } from '#/ui/ContentPage';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { QrPlate } from '#/ui/qr/QrPlate';
import { Tabs } from '#/ui/Tabs';
import { smallPrint, space } from '#/ui/theme';
import type { DriverConsoleScope } from '../../storeDrivers';
import { DeskHead } from '../DeskHead';
import { accountQr } from './clockCommand';
import { DriversOverview } from './DriversOverview';
import { PeopleList } from './PeopleList';
import { PersonDetail } from './PersonDetail';
import { RewardChecks } from './RewardChecks';
import { ClockRecovery, TeamTools } from './TeamTools';
import { type OperationsDesk, useOperations } from './useOperations';

export type PeopleKind = 'driver' | 'employee';

type Props = DriverConsoleScope & {
  initialKind?: PeopleKind;
  showKindSwitcher?: boolean;
  heading?: string;
  /** The person keeps the register of what the staff is paid. */
  payrollAccess?: boolean;
  onClose(): void;
};

/** A store's drivers and employees, each with everything that is known of their work. */
export function OperationsPanel(props: Props) {
  const { origin, actorId, merchantId } = props;
  return <Operations key={JSON.stringify([origin, actorId, merchantId])} {...props} />;
}

function Operations(props: Props) {
  const { initialKind = 'driver', showKindSwitcher = true, heading = 'Driver · Team' } = props;
  const { payrollAccess = false, onClose, origin, getToken, actorId, merchantId } = props;
  const scope = { origin, getToken, actorId, merchantId };
  const desk = useOperations(scope);
  const { work, busy, problem, done, refresh } = desk;
  const [kind, setKind] = useState(initialKind);
  const [chosen, setChosen] = useState<string>();
  const [isPayrollOpen, setPayrollOpen] = useState(false);
  const person = work.profiles.find(({ id }) => id === chosen);
  const close = () => choose(undefined);
  useNativeBack(person !== undefined, close, backLevel.page);

  function choose(id?: string) {
    desk.clear();
    setChosen(id);
  }

  if (isPayrollOpen) {
    const closeRegister = () => {
      setPayrollOpen(false);
      void refresh();
    };
    return <EmployeePayrollPanel {...scope} onClose={closeRegister} />;
  }
  return (
    <ContentPage>
      <DeskHead busy={busy} onBack={onClose} onRead={() => void refresh()} title={heading} />
      <View style={styles.code}>
        <QrPlate
          accessibilityMessage="QR operativo del tuo account ZEFO"
          quietZone={4}
          size={90}
          value={accountQr(actorId)}
        />
        <Text message="QR operativo del tuo account ZEFO" style={smallPrint} />
      </View>
      {showKindSwitcher ? (
        <Tabs
          chosen={kind}
          onChoose={(next) => {
            setKind(next);
            close();
          }}
          tabs={kinds}
        />
      ) : null}
      <ClockRecovery clock={desk.clock} disabled={busy} />
      {kind === 'employee' ? (
        <TeamTools desk={desk} onPayroll={payrollAccess ? () => setPayrollOpen(true) : undefined} />
      ) : (
        <DriversOverview desk={desk} />
      )}
      <People
        actorId={actorId}
        desk={desk}
        onChoose={choose}
        people={work.profiles.filter((profile) => profile.kind === kind)}
        person={person}
      />
      {work.canReviewRewards ? <RewardChecks desk={desk} /> : null}
      <Notice message={problem} />
      <Notice kind="good" message={done} />
      <Button disabled={busy} kind="quiet" message="Indietro" onPress={onClose} />
    </ContentPage>
  );
}

type PeopleProps = {
  desk: OperationsDesk;
  actorId: string;
  people: OperationsProfile[];
  person?: OperationsProfile;
  onChoose(id?: string): void;
};

/** The list, and below it whoever was chosen: each comes to the top as the other is left. */
function People({ desk, actorId, people, person, onChoose }: PeopleProps) {
  const top = usePageTop(person?.id);
  return (
    <>
      <View ref={person ? undefined : top}>
        <PeopleList chosen={person?.id} onChoose={onChoose} people={people} />
      </View>
      {person ? (
        <View ref={top}>
          <PersonDetail actorId={actorId} desk={desk} onClose={() => onChoose()} person={person} />
        </View>
      ) : null}
    </>
  );
}

const kinds = [
  { key: 'driver', label: 'Driver' },
  { key: 'employee', label: 'Team / timbratura QR' },
] as const;

const styles = StyleSheet.create({ code: { alignItems: 'center', gap: space.s } });
