import type { ReactNode } from 'react';
import { WorkHubPanel } from '#/staff/hub/WorkHubPanel';
import { DriverQrApply } from '#/staff/onboarding/DriverQrApply';
import { EmployeeQrApply } from '#/staff/onboarding/EmployeeQrApply';
import { InPreparation } from '#/ui/InPreparation';
import { SectionBoundary } from '#/ui/SectionBoundary';
import { SectionHead } from '#/ui/SectionHead';
import { PersonalServicesPanel } from '../imported/PersonalServicesPanel';
import { DeleteAccountPanel } from '../privacy/DeleteAccountPanel';
import { PersonalPrivacyPanel } from '../privacy/PersonalPrivacyPanel';
import type { ProfilePanelProps, ProfileReading } from './PersonalProfilePanel';

export type ProfilePlace =
  | 'home'
  | 'support'
  | 'visibility'
  | 'slack'
  | 'privacy'
  | 'addresses'
  | 'history'
  | 'work'
  | 'employee'
  | 'driver'
  | 'apply'
  | 'deletion';

type Props = ProfilePanelProps & {
  place: Exclude<ProfilePlace, 'home'>;
  profile: ProfileReading;
  onOpen(place: ProfilePlace): void;
};

/** What was opened from the member's page, in its place. */
export function ProfileSection(props: Props) {
  const { place, onOpen, onDriverArea, onErased } = props;
  const account = { origin: props.origin, getToken: props.getToken };
  const goHome = () => onOpen('home');
  const services = { ...account, onWork: () => onOpen('work') };

  const sections: Record<Props['place'], () => ReactNode> = {
    employee: () => <EmployeeQrApply {...account} onClose={goHome} />,
    driver: () => <DriverQrApply {...account} onClose={goHome} onOpenArea={onDriverArea} />,
    apply: () => (
      <PersonalServicesPanel
        {...services}
        initialForm="store"
        onClose={goHome}
        onOpenArea={onDriverArea}
        section="onboarding"
      />
    ),
    work: () => <WorkHubPanel {...account} initialPage="shifts" onClose={goHome} />,
    support: () => <InPreparation icon="MessageCircle" onBack={goHome} title="Supporto" />,
    visibility: () => (
      <SectionBoundary label="Chi mi vede" onClose={goHome}>
        <InPreparation icon="Eye" onBack={goHome} title="Chi mi vede" />
      </SectionBoundary>
    ),
    addresses: () => <InPreparation icon="MapPin" onBack={goHome} title="I miei indirizzi" />,
    history: () => (
      <PersonalServicesPanel {...services} onClose={() => onOpen('support')} section="support" />
    ),
    slack: () => <PersonalServicesPanel {...services} onClose={goHome} section="slack" />,
    privacy: () => <PersonalPrivacyPanel {...account} onBack={goHome} onSignedOut={onErased} />,
    deletion: () => (
      <>
        <SectionHead onBack={goHome} />
        {onErased ? <DeleteAccountPanel {...account} onDone={onErased} /> : null}
      </>
    ),
  };
  return sections[place]();
}
