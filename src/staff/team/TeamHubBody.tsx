import { useEffect } from 'react';
import { cashRequestMessage } from '#/core/requests/commands';
import { useNow } from '#/core/screen/useNow';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Share } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { ReadingView } from '#/ui/ReadingView';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { operationalPresence, shiftClock } from '../hub/personalWork';
import { employeeLocale } from '../onboarding/employeeLabels';
import { EmployeePayrollPanel } from '../payroll/EmployeePayrollPanel';
import { StaffPermissionsPanel } from '../permissions/StaffPermissionsPanel';
import { EmployeeSchedulingPanel } from '../scheduling/EmployeeSchedulingPanel';
import { EmployeeSupervisionPanel } from '../supervision/EmployeeSupervisionPanel';
import { PresenzeNb } from './PresenzeNb';
import { TeamActivationNb } from './people/TeamActivationNb';
import { TeamPeoplePanel } from './people/TeamPeoplePanel';
import { PersoneReadOnly } from './reports/PersoneReadOnly';
import { StaffActivityNb } from './reports/StaffActivityNb';
import { TeamReportNb } from './reports/TeamReportNb';
import { TeamHome } from './TeamHome';
import type { TeamHubProps } from './TeamHubPanel';
import { contentOf, personSections, type TeamSection } from './teamSections';
import { useTeamView } from './useTeamView';

type Props = TeamHubProps & {
  section: TeamSection;
  /** How often somebody new was to be added: each time opens the form again. */
  newcomers: number;
  setSection(section: TeamSection): void;
  onPresent(count: number): void;
};

/** One section of the department, with the store's day for those that show it. */
export function TeamHubBody(props: Props) {
  const { section, setSection, onPresent, operationalAccess, ...hub } = props;
  const { origin, getToken, actorId, merchantId } = hub;
  const { call, reading } = useTeamView({ origin, getToken, actorId, merchantId }, operationalAccess);

  const now = useNow(30_000);
  const attendance = reading.value?.attendance;
  const present = attendance && operationalPresence(attendance, shiftClock(attendance, now)).current.length;
  useEffect(() => {
    if (present !== undefined) onPresent(present);
  }, [present, onPresent]);

  const onClose = () => setSection('home');
  useNativeBack(section !== 'home', onClose, backLevel.tool);

  function leaveRevoked() {
    onClose();
    props.onAccessRevoked?.();
  }

  const { preferences, t } = useAppPreferences();
  const locale = employeeLocale(preferences.language);
  const tool = { origin, getToken, actorId, merchantId, onClose };
  switch (contentOf(section, props)) {
    case 'supervision':
      return <EmployeeSupervisionPanel {...tool} mode="manager" />;
    case 'planning':
      return <EmployeeSchedulingPanel {...tool} mode="manager" />;
    case 'register':
      return (
        <TeamPeoplePanel
          {...tool}
          attendance={reading.value?.attendance}
          initialNew={section === 'newPerson'}
          initialView={section === 'activation' ? 'activation' : 'people'}
          inline
          newcomers={props.newcomers}
          onOpenSection={setSection}
          sections={personSections(props)}
        />
      );
    case 'activationCode':
      return (
        <ReadingView message={cashRequestMessage} reading={reading}>
          {({ activationQr }) => <ActivationCode qr={activationQr ?? null} />}
        </ReadingView>
      );
    case 'peopleList':
      return (
        <ReadingView message={cashRequestMessage} reading={reading}>
          {({ profiles, attendance }) => (
            <PersoneReadOnly
              attendance={attendance}
              loaded
              locale={locale}
              onOpenSection={setSection}
              profiles={profiles}
              sections={personSections(props)}
            />
          )}
        </ReadingView>
      );
    case 'payroll':
      return <EmployeePayrollPanel {...tool} />;
    case 'permissions':
      return <StaffPermissionsPanel {...tool} onAccessRevoked={leaveRevoked} />;
    case 'reports':
      return (
        <ReadingView message={cashRequestMessage} reading={reading}>
          {({ profiles, attendance, plans }) => (
            <>
              <TeamReportNb attendance={attendance} plans={plans} profiles={profiles} />
              <StaffActivityNb call={call} merchantId={merchantId} />
            </>
          )}
        </ReadingView>
      );
    case 'attendance':
      return (
        <ReadingView message={cashRequestMessage} reading={reading}>
          {({ profiles, attendance, plans }) => (
            <PresenzeNb attendance={attendance} locale={locale} plans={plans} profiles={profiles} />
          )}
        </ReadingView>
      );
    case 'home':
      return (
        <TeamHome
          access={props}
          call={call}
          merchantId={merchantId}
          onLateFailure={(message) => tellElsewhere(getToken, t, 'Team', message)}
          onOpen={setSection}
          reading={reading}
        />
      );
  }
}

/** The code for newcomers, for whoever may show it and not decide about them. */
function ActivationCode({ qr }: { qr: string | null }) {
  function share() {
    if (qr) void Share.share({ message: qr }).catch(() => {});
  }
  return (
    <TeamActivationNb
      busy={false}
      onApprove={() => {}}
      onReject={() => {}}
      onShare={share}
      qr={qr}
      requests={[]}
    />
  );
}
