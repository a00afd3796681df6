import { useState } from 'react';
import { cashRequestMessage } from '#/core/requests/commands';
import { useReading } from '#/core/screen/useReading';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ContentPage } from '#/ui/ContentPage';
import { DoorCard } from '#/ui/DoorCard';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { DriverCommandHome } from '../console/DriverCommandHome';
import { RetryBox } from '../console/RetryBox';
import { DriverEarningsPanel } from '../earnings/DriverEarningsPanel';
import { readDriverEarnings } from '../earnings/driverEarnings';
import type { DriverConsoleScope } from '../storeDrivers';
import { DriverManagementPanel } from './management/DriverManagementPanel';
import { OperationsPanel } from './operations/OperationsPanel';
import { deliveredRuns, readStoreWork } from './operations/storeWork';
import { DriverReportPanel } from './report/DriverReportPanel';

type Section = 'report' | 'applications' | 'drivers' | 'compensation' | 'history' | 'imported';

type Props = DriverConsoleScope & { onClose(): void };

/** The driver department of one store: its drivers at work, and everything behind that. */
export function DriverHubPanel(props: Props) {
  const { origin, actorId, merchantId } = props;
  return <DriverHub key={JSON.stringify([origin, actorId, merchantId])} {...props} />;
}

function DriverHub({ origin, getToken, actorId, merchantId }: Props) {
  const scope = { origin, getToken, actorId, merchantId };
  const [section, setSection] = useState<Section>();
  const reading = useReading({
    about: [origin, getToken, actorId, merchantId],
    read: () => readHub(scope),
    onReturn: 60_000,
  });
  const home = () => setSection(undefined);
  useNativeBack(section !== undefined, home, backLevel.tool);

  function homeAnew() {
    home();
    void reading.read();
  }

  switch (section) {
    case 'applications':
      return <DriverManagementPanel {...scope} initialLifecycle onClose={homeAnew} />;
    case 'drivers':
      return <DriverManagementPanel {...scope} onClose={homeAnew} />;
    case 'report':
      return <DriverReportPanel {...scope} onClose={home} />;
    case 'compensation':
    case 'history':
      return <DriverEarningsPanel {...scope} onClose={homeAnew} />;
    case 'imported':
      return (
        <OperationsPanel
          {...scope}
          heading="Storico Driver importato"
          initialKind="driver"
          onClose={home}
          showKindSwitcher={false}
        />
      );
    default:
      return <Home onOpen={setSection} reading={reading} scope={scope} />;
  }
}

/** What is imported and what is earned; the second may be missing without harm to the first. */
async function readHub(scope: DriverConsoleScope) {
  const [work, earnings] = await Promise.allSettled([
    readStoreWork(scope),
    readDriverEarnings(scope, { period: 'week', limit: 1 }),
  ]);
  if (work.status === 'rejected') throw work.reason;
  const isRead = earnings.status === 'fulfilled';
  return {
    work: work.value,
    earnings: isRead ? earnings.value : undefined,
    problem: isRead ? undefined : (earnings.reason as unknown),
  };
}

type HomeProps = {
  reading: ReturnType<typeof useReading<Awaited<ReturnType<typeof readHub>>>>;
  scope: DriverConsoleScope;
  onOpen(section: Section): void;
};

function Home({ reading, scope, onOpen }: HomeProps) {
  const { t } = useAppPreferences();
  const { value: hub, loading, failure } = reading;
  const { work, earnings, problem } = hub ?? {};
  return (
    <ContentPage>
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <RetryBox message={cashRequestMessage(failure)} onRetry={reading.read} /> : null}
      <Notice
        message={
          problem && !failure && !loading ? `${t('Riepilogo ZEFO:')} ${t(cashRequestMessage(problem))}` : ''
        }
      />
      <DriverCommandHome
        {...scope}
        canManage={work && work.canManage === true}
        imported={work?.profiles.filter(({ kind }) => kind === 'driver') ?? []}
        onOpen={onOpen}
        today={earnings?.today}
      />
      {work && !loading && !failure ? (
        <>
          <DoorCard
            detail={
              earnings
                ? counted(
                    t,
                    '{count} consegne ZEFO · km, importi e stato pagamento',
                    Number(earnings.all.deliveries),
                  )
                : '— consegne ZEFO · km, importi e stato pagamento'
            }
            icon="Altro"
            onPress={() => onOpen('history')}
            title="Storico"
          />
          <DoorCard
            detail={counted(
              t,
              '{count} consegne Nubix · profili e riconciliazione separati',
              deliveredRuns(work).length,
            )}
            icon="Altro"
            onPress={() => onOpen('imported')}
            title="Storico importato"
          />
        </>
      ) : null}
    </ContentPage>
  );
}
