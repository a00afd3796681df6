/*
 * Picks the panel for the place that was opened and gives it the account and its ways out. A table
 * holds one builder for each place, and only the builder of the current one runs. Panels close to
 * 'home', except the support history, which goes back to 'support'. Those that need the account's
 * id are built through `own`, which shows the state of the profile reading until there is a value.
 */
import type { ReactNode } from 'react';
import { DriverQrApply } from '#/drivers/onboarding/DriverQrApply';
import { EmployeeQrApply } from '#/staff/onboarding/EmployeeQrApply';
import { ReadingView } from '#/ui/ReadingView';
import { SectionBoundary } from '#/ui/SectionBoundary';
import { SectionHead } from '#/ui/SectionHead';
import { AddressBookPanel } from '../addresses/AddressBookPanel';
import { PersonalServicesPanel } from '../imported/PersonalServicesPanel';
import { DeleteAccountPanel } from '../privacy/DeleteAccountPanel';
import { PersonalPrivacyPanel } from '../privacy/PersonalPrivacyPanel';
import { SupportChatPanel } from '../support/SupportChatPanel';
import { VisibilityPanel } from '../visibility/VisibilityPanel';
import { WorkHubPanel } from '../work/WorkHubPanel';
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
  const { place, profile, onOpen, onDriverArea, onErased } = props;
  const account = { origin: props.origin, getToken: props.getToken };
  const goHome = () => onOpen('home');
  // The services panel can lead on to the work pages, which here means changing the place to
  // 'work'.
  const services = { ...account, onWork: () => onOpen('work') };

  /** What belongs to the member's account waits until that is known. */
  function own(panel: (actorId: string) => ReactNode): ReactNode {
    // The value is looked at before the state of the reading, so a panel already open stays while
    // the profile is read again, as long as the reading keeps its value.
    if (profile.value) return panel(profile.value.accountId);
    return (
      <>
        <SectionHead onBack={goHome} />
        <ReadingView reading={profile}>{() => null}</ReadingView>
      </>
    );
  }

  // The type asks for a builder for every place but 'home', so a place added to `ProfilePlace`
  // does not compile until it has one here.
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
    support: () =>
      own((actorId) => (
        <SupportChatPanel
          {...account}
          actorId={actorId}
          onClose={goHome}
          onHistory={() => onOpen('history')}
        />
      )),
    // Doesn't wait for the profile: the panel is drawn at once, and gets undefined while the
    // member is unknown or when the account has no `memberId`.
    visibility: () => (
      <SectionBoundary label="Chi mi vede" onClose={goHome}>
        <VisibilityPanel {...account} memberId={profile.value?.memberId ?? undefined} onClose={goHome} />
      </SectionBoundary>
    ),
    addresses: () => (
      <SectionBoundary label="I miei indirizzi" onClose={goHome}>
        {own((actorId) => (
          <AddressBookPanel {...account} actorId={actorId} onClose={goHome} />
        ))}
      </SectionBoundary>
    ),
    history: () => (
      <PersonalServicesPanel {...services} onClose={() => onOpen('support')} section="support" />
    ),
    slack: () => <PersonalServicesPanel {...services} onClose={goHome} section="slack" />,
    privacy: () => <PersonalPrivacyPanel {...account} onBack={goHome} onSignedOut={onErased} />,
    // Without `onErased` only the head with its way back is drawn, since there would be nothing to
    // call once the account is gone.
    deletion: () => (
      <>
        <SectionHead onBack={goHome} />
        {onErased ? <DeleteAccountPanel {...account} onDone={onErased} /> : null}
      </>
    ),
  };
  return sections[place]();
}
