/*
 * Shows one section of a member's imported history, or a form opened from it. Services reads the
 * section's snapshot and holds what is open: a form, a support conversation and the social tab.
 * The section components keep none of this themselves; they get the view and report presses
 * through callbacks. Going back undoes one level at a time and leaves the panel when none is left.
 */
import { type ReactNode, useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { type Reading, useReading } from '#/core/screen/useReading';
import { DriverQrApply } from '#/drivers/onboarding/DriverQrApply';
import { PvApplicationPanel } from '#/merchant/application/PvApplicationPanel';
import { EmployeeQrApply } from '#/staff/onboarding/EmployeeQrApply';
import { Card, Heading } from '#/ui/Card';
import { Text } from '#/ui/kit';
import { backLevel, useLeaving, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { prose, smallPrint } from '#/ui/theme';
import { importedDate } from './ImportedRecord';
import { type PersonalServicesView, readPersonalServices, type ServiceSection } from './importedServices';
import { OnboardingHistory } from './OnboardingHistory';
import { SlackHistory } from './SlackHistory';
import { SocialHistory, type SocialTab } from './SocialHistory';
import { SupportDraftForm } from './SupportDraftForm';
import { SupportHistory } from './SupportHistory';

type ServiceForm = 'support' | 'employee' | 'driver' | 'store';

type Props = {
  origin: string;
  getToken: GetToken;
  section: ServiceSection;
  onClose(): void;
  onWork(): void;
  /** Shows at once, and closing it leaves the panel. */
  initialForm?: ServiceForm;
  onOpenArea?(): void;
};

const titles = {
  support: 'Supporto',
  social: 'Amici e mappa',
  slack: 'Notifiche Slack',
  onboarding: 'Lavoro e app',
};

/** What a member had on the former platform, to be read, and the forms that begin something new. */
export function PersonalServicesPanel(props: Props) {
  const { section, initialForm } = props;
  // The key mounts Services afresh when the section or the initial form changes. Without it,
  // useState would keep the first initialForm, and a conversation opened earlier would stay open.
  return <Services {...props} key={`${section} ${initialForm}`} />;
}

function Services(props: Props) {
  const { origin, getToken, section, onClose, initialForm } = props;
  const [form, setForm] = useState(initialForm);
  const [conversation, setConversation] = useState<string>();
  const [socialTab, setSocialTab] = useState<SocialTab>('friend');
  // The values in about are those the request depends on; the signal lets a reading be aborted.
  const reading = useReading({
    about: [origin, getToken, section],
    read: (signal) => readPersonalServices(origin, getToken, signal, section),
    afterFailure: 'drop',
  });
  const view = reading.value;

  // A form opened from the list closes first, then an open conversation, then the panel. With no
  // initialForm, going back from 'driver' returns to the section and going back again calls
  // onClose; with initialForm 'driver' the first step already calls onClose.
  function goBack() {
    if (form && form !== initialForm) setForm(undefined);
    else if (!form && conversation) setConversation(undefined);
    else onClose();
  }
  useNativeBack(true, goBack, backLevel.panel);
  const leave = useLeaving();

  // This return has to stay below the hooks, which React needs to run in the same order on every
  // render. The shop form takes the whole panel, without the heading and snapshot line drawn
  // below.
  if (form === 'store') return <PvApplicationPanel getToken={getToken} onClose={goBack} origin={origin} />;

  // Functions, so that only the chosen section builds its elements. The Record type makes a new
  // section fail to compile until it has a body here.
  const bodies: Record<ServiceSection, () => ReactNode> = {
    support: () => (
      <SupportHistory
        conversation={conversation}
        onDraft={() => setForm('support')}
        onOpen={setConversation}
        view={view}
      />
    ),
    social: () => <SocialHistory onTab={setSocialTab} tab={socialTab} view={view} />,
    slack: () => <SlackHistory view={view} />,
    onboarding: () => <OnboardingHistory onForm={setForm} onWork={props.onWork} view={view} />,
  };

  function body() {
    if (form === 'employee') {
      return <EmployeeQrApply getToken={getToken} onClose={goBack} origin={origin} />;
    }
    if (form === 'driver') {
      return (
        <DriverQrApply getToken={getToken} onClose={goBack} onOpenArea={props.onOpenArea} origin={origin} />
      );
    }
    // The draft is stored under the account id that comes with the view, so the form can't open
    // before the view is there; until then the section's own body is drawn. The key gives another
    // account a fresh form.
    if (form === 'support' && view) {
      return (
        <Card>
          <SupportDraftForm accountId={view.accountId} key={view.accountId} origin={origin} />
        </Card>
      );
    }
    return bodies[section]();
  }

  // True just where goBack stays inside the panel. With form and initialForm both 'employee' it is
  // false, so SectionHead appears and its back leaves the panel.
  const leadsToList = form === undefined ? conversation !== undefined : form !== initialForm;
  return (
    <>
      {leadsToList ? (
        <>
          <TextLink accessibilityMessage="Indietro" message="‹ Elenco" onPress={() => leave(goBack)} />
          <Heading message={titles[section]} />
        </>
      ) : (
        <SectionHead
          busy={reading.loading}
          onBack={goBack}
          onRead={form ? undefined : reading.read}
          title={titles[section]}
        />
      )}
      <Snapshot reading={reading} />
      {body()}
    </>
  );
}

const absences = {
  not_migrated: 'Lo storico originale di questa sezione non è ancora migrato.',
  not_provisioned: 'Questo account non è ancora collegato ai dati della sezione.',
  unavailable: 'Lo storico non è leggibile con le abilitazioni correnti.',
};

/** From when the history is, or why there is none. */
function Snapshot({ reading: { value, loading, failure } }: { reading: Reading<PersonalServicesView> }) {
  // A failure is shown before anything else. The spinner appears only while there is no value, so
  // reading again leaves the date of the present snapshot on screen.
  if (failure) return <Notice message={apiMessage(failure)} />;
  if (!value) return loading ? <Spinner accessibilityMessage="Caricamento" /> : null;
  // A ready view has passed validatePersonalServices, which refuses it without a date; the
  // fallback for exportedAt below serves the type, which allows null.
  const { state, exportedAt } = value;
  if (state !== 'ready') return <Text message={absences[state]} style={prose} />;
  return (
    <Text
      message="Storico importato al {date}. Non è uno stato in tempo reale."
      style={smallPrint}
      values={{ date: importedDate(exportedAt ?? '') }}
    />
  );
}
