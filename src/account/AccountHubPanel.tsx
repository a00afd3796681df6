import { Activity, type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import { AdminHubPanel } from '#/admin/AdminHubPanel';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { DriverQrApply } from '#/drivers/onboarding/DriverQrApply';
import { readMember, readNetworkPresentation } from '#/member/memberViews';
import type { ManagementSection } from '#/merchant/workspace/workspaceTools';
import { onProfileSaved } from '#/onboarding/profileSaved';
import { EmployeeAttendancePanel } from '#/staff/attendance/EmployeeAttendancePanel';
import type { EmployeeStanding } from '#/staff/attendance/employeeStanding';
import { EmployeeQrApply } from '#/staff/onboarding/EmployeeQrApply';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Failure, Notice } from '#/ui/Notice';
import { PageTop } from '#/ui/pageTop';
import { PersonalQR } from '#/ui/qr/PersonalQR';
import { SectionBoundary } from '#/ui/SectionBoundary';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { prose, space } from '#/ui/theme';
import { WalletTransactionsPanel } from '#/wallet/WalletTransactionsPanel';
import { GuidePanel } from './guide/GuidePanel';
import { HubHome } from './HubHome';
import { PersonalServicesPanel } from './imported/PersonalServicesPanel';
import { PersonalProfilePanel } from './profile/PersonalProfilePanel';
import { ServicePanel } from './service/ServicePanel';
import { useServiceActive } from './service/useServiceActive';
import { WorkHubPanel } from './work/WorkHubPanel';

export type AccountHubPanelProps = {
  origin: string;
  getToken: GetToken;
  identity?: string;
  standing: EmployeeStanding;
  onRefreshStanding(): void;
  allowedQuickKeys: string[];
  onOpenQuick(key: string): void;
  quickSettings: ReactNode;
  quickCount?: number;
  initialSection?: 'profile';
  onManagement(section: ManagementSection): void;
  onDriverArea?(): void;
  onNotifications(): void;
  onOrders(): void;
  onWallet(): void;
  onNetwork(): void;
  /** The count on the bell. */
  unread: number;
  onLogout?(): void;
  /** Leaves an account that was erased. */
  onErased?(): void;
  sessionError?: string;
  pvAccess: boolean;
  isDriver: boolean;
  /** The hub asks the shell to hide its header. */
  onBare(bare: boolean): void;
};

export type HubSection =
  | 'home'
  | 'profile'
  | 'qr'
  | 'access'
  | 'transactions'
  | 'guide'
  | 'service'
  | 'work'
  | 'attendance'
  | 'employeeApply'
  | 'driverApply'
  | 'storeApply'
  | 'admin';

/** The account tab: one screen whose sections take each other's place. */
export function AccountHubPanel(props: AccountHubPanelProps) {
  const { origin, getToken, initialSection = 'home', onRefreshStanding, onBare, onLogout } = props;
  const [section, setSection] = useState<HubSection>(initialSection);
  const [guideReturn, setGuideReturn] = useState<'home' | 'profile'>('home');
  const me = useReading({
    about: [origin, getToken],
    read: (signal) => readMember(origin, 'me', getToken, signal),
    afterFailure: 'drop',
    on: onProfileSaved,
  });
  const network = useReading({
    about: [origin, getToken],
    read(signal) {
      const look = () => readNetworkPresentation(origin, getToken, signal);
      // Without it the way to the administration is missing, and nothing says why.
      return look().catch(look);
    },
    afterFailure: 'drop',
  });
  const service = useServiceActive(origin, props.identity ?? '');

  const arrive = useEffectEvent(() => {
    onBare(section === 'work');
    if (section === 'home') onRefreshStanding();
  });
  const leave = useEffectEvent(() => onBare(false));
  // biome-ignore lint/correctness/useExhaustiveDependencies: at each arrival in a section
  useEffect(() => {
    arrive();
    return () => leave();
  }, [section]);

  const goHome = () => setSection('home');
  const before = sectionBefore(section, guideReturn);
  const goBack = () => setSection(before);
  const isOverProfile = before === 'profile';
  // The work hub and the console take the press themselves.
  useNativeBack(!['home', 'work', 'admin'].includes(section), goBack, backLevel.area);

  function openGuide(from: 'home' | 'profile') {
    setGuideReturn(from);
    setSection('guide');
  }

  function startService() {
    service.set(true);
    setSection('service');
  }

  function finishService() {
    service.set(false);
    goHome();
  }

  const account = { origin, getToken };
  const sections: Record<HubSection, () => ReactNode> = {
    home: () => (
      <HubHome
        {...props}
        isAdmin={network.value?.roles?.admin === true}
        isServing={service.active}
        me={me}
        onGuide={() => openGuide('home')}
        onOpen={setSection}
        onStartService={startService}
      />
    ),
    profile: () => (
      <SectionBoundary label="Il mio profilo" onClose={goHome}>
        <PersonalProfilePanel
          getToken={getToken}
          onAccess={() => setSection('access')}
          onBack={goBack}
          onDriverArea={props.onDriverArea}
          onErased={props.onErased}
          onGuide={() => openGuide('profile')}
          onNotifications={props.onNotifications}
          onQR={() => setSection('qr')}
          onSignedOut={onLogout}
          origin={origin}
        />
      </SectionBoundary>
    ),
    qr: () => (
      <>
        <SectionHead busy={me.loading} onBack={goBack} onRead={me.read} title="Il mio QR" />
        {me.loading && !me.value ? <Spinner accessibilityMessage="Caricamento account" /> : null}
        {me.value?.memberId ? <PersonalQR isNamed memberId={me.value.memberId} /> : null}
      </>
    ),
    access: () => (
      <>
        <SectionHead onBack={goBack} title="Accesso e sessione" />
        <SessionCard onLogout={onLogout} />
      </>
    ),
    transactions: () => (
      <>
        <SectionHead onBack={goBack} title="Storico dei movimenti" />
        <WalletTransactionsPanel getToken={getToken} origin={origin} />
      </>
    ),
    guide: () => (
      <>
        <SectionHead onBack={goBack} title="Come funziona" />
        <GuidePanel onClose={goBack} />
      </>
    ),
    service: () => (
      <>
        <SectionHead onBack={goBack} title="Strumenti del servizio" />
        <ServicePanel allowed={props.allowedQuickKeys} onFinish={finishService} onOpen={props.onOpenQuick} />
      </>
    ),
    work: () => <WorkHubPanel {...account} initialPage="shifts" onClose={goHome} />,
    attendance: () => <EmployeeAttendancePanel {...account} onClose={goHome} />,
    employeeApply: () => <EmployeeQrApply {...account} onClose={goHome} />,
    driverApply: () => <DriverQrApply {...account} onClose={goHome} onOpenArea={props.onDriverArea} />,
    storeApply: () => (
      <PersonalServicesPanel
        {...account}
        initialForm="store"
        onClose={goHome}
        onOpenArea={props.onDriverArea}
        onWork={() => setSection('work')}
        section="onboarding"
      />
    ),
    admin: () => <AdminHubPanel {...account} onClose={goHome} />,
  };

  return (
    <View style={styles.hub}>
      <PageTop of={section} />
      {me.loading && section !== 'qr' ? (
        <ActivityIndicator accessibilityMessage="Caricamento account" style={styles.loading} />
      ) : null}
      {me.failure && section === 'home' ? (
        <Failure message={apiMessage(me.failure)} onRetry={me.read} />
      ) : null}
      {/* The other pages read their own data, and have a button for that. */}
      {me.failure && section !== 'home' ? <Notice message={apiMessage(me.failure)} /> : null}
      <Notice message={props.sessionError ?? ''} />
      {/* What is being written there stays while something else is looked at. */}
      {isOverProfile || section === 'profile' ? (
        <Activity mode={isOverProfile ? 'hidden' : 'visible'}>{sections.profile()}</Activity>
      ) : null}
      {section === 'profile' ? null : sections[section]()}
    </View>
  );
}

function sectionBefore(section: HubSection, guideReturn: 'home' | 'profile'): HubSection {
  if (section === 'guide') return guideReturn;
  return section === 'qr' || section === 'access' ? 'profile' : 'home';
}

function SessionCard({ onLogout }: { onLogout?(): void }) {
  return (
    <Card title="La tua sessione è attiva">
      <Text message="Per cambiare account, esci e accedi con l’altro profilo." style={styles.text} />
      <Button disabled={!onLogout} kind="danger" message="Esci dall’account" onPress={onLogout} />
    </Card>
  );
}

const styles = StyleSheet.create({
  hub: { gap: space.l },
  loading: { position: 'absolute', right: space.m, top: space.m },
  text: prose,
});
