/*
 * Draws the member's personal page and swaps it for whichever section is opened from it. One
 * `place` state decides between them: rows and tiles call `onOpen`, which is `setPlace`, and a
 * section hands back 'home' to return. The profile reading is passed down to the page and the
 * sections alike, while the employment and driver readings are reduced to two flags that pick the
 * work rows. The page stays mounted behind a section, so its own state outlives the visit.
 */
import { Activity, useEffect, useState } from 'react';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { onEndedElsewhere } from '#/core/screen/endedElsewhere';
import { type Reading, useReading } from '#/core/screen/useReading';
import { readDriverContext } from '#/drivers/lifecycle/driverClient';
import { type PersonalProfileView, readPersonalProfile } from '#/member/accountViews';
import { readEmployeeContext } from '#/staff/lifecycle/employeeClient';
import { onTeamChanged } from '#/staff/teamChanges';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { Alert, StyleSheet, View } from '#/ui/kit';
import { backLevel, useLeaving, useNativeBack } from '#/ui/NativeBack';
import { Failure } from '#/ui/Notice';
import { PageTop } from '#/ui/pageTop';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { colours, font, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { MenuGroup, MenuRow } from '../MenuRow';
import { PersonalData } from './PersonalData';
import { type ProfilePlace, ProfileSection } from './ProfileSection';
import { QuickTiles } from './QuickTiles';

export type ProfilePanelProps = {
  origin: string;
  getToken: GetToken;
  onBack(): void;
  onQR(): void;
  onNotifications(): void;
  onAccess(): void;
  onGuide(): void;
  /** Without it the person can't leave from here. */
  onSignedOut?(): void;
  /** Leaves an account that was erased; without it none can be erased from here. */
  onErased?(): void;
  /**
   * Without it even an approved driver gets the row that opens the application, since there is no
   * driver area to lead to.
   */
  onDriverArea?(): void;
};

/**
 * The part of the reading that the children may rely on. The panel passes its whole reading, which
 * fits because it has at least these members.
 */
export type ProfileReading = Pick<
  Reading<PersonalProfileView>,
  'value' | 'loading' | 'failure' | 'read' | 'refresh'
>;

/** What a press of the back button leads back from; the others take the press, or leave it to the hub. */
const leavesByBack: ProfilePlace[] = [
  'employee',
  'driver',
  'apply',
  'visibility',
  'addresses',
  'privacy',
  'deletion',
];

/** The member's personal page. What is opened from it takes its place. */
export function PersonalProfilePanel(props: ProfilePanelProps) {
  const { origin, getToken } = props;
  const [place, setPlace] = useState<ProfilePlace>('home');
  // All three readings belong to the same account, which is told apart by its origin and its token
  // getter.
  const about = [origin, getToken];
  const profile = useReading({
    about,
    read: (signal) => readPersonalProfile(origin, getToken, signal),
    afterFailure: 'drop',
    on: onEndedElsewhere,
  });
  const employment = useReading({
    about,
    read: () => readEmployeeContext(origin, getToken),
    on: onTeamChanged,
  });
  const driving = useReading({ about, read: () => readDriverContext(origin, getToken) });
  // While nothing has been read the flag is false, so the page first offers 'Lavora in un locale'
  // and changes to the shift rows once the reading arrives. One active registration is enough,
  // whatever the status of the others.
  const isEmployed = employment.value?.registrations.some(({ status }) => status === 'active') ?? false;
  // A driver counts from 'approved', where an employee counts from 'active'. A registration in
  // another status leaves the flag false and the application row in place.
  const isDriver = driving.value?.registrations.some(({ status }) => status === 'approved') ?? false;

  // Also runs as an effect after the first render, where it sets 'home' over 'home' and changes
  // nothing, and again whenever `origin` or `getToken` is a new value. The caller therefore has to
  // keep `getToken` the same function between renders: a fresh one would close the open section
  // and bring the person back to the page.
  const goHome = () => setPlace('home');
  // The handler is switched on by the place: at 'privacy' a press leads home, while at 'home',
  // 'work' or 'support' this one stays out of the way. A new place needs a decision about whether
  // it belongs in that list.
  useNativeBack(leavesByBack.includes(place), goHome, backLevel.tool);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another account begins on its own page
  useEffect(goHome, [origin, getToken]);

  // The page and the open section get the same setter and the same reading, so neither reads the
  // profile a second time.
  const shown = { ...props, onOpen: setPlace, profile };
  return (
    <>
      <PageTop of={place} />
      {/* What is being written there stays while something else is looked at. */}
      <Activity mode={place === 'home' ? 'visible' : 'hidden'}>
        <ProfileHome {...shown} isDriver={isDriver} isEmployed={isEmployed} />
      </Activity>
      {place === 'home' ? null : <ProfileSection {...shown} place={place} />}
    </>
  );
}

type HomeProps = ProfilePanelProps & {
  profile: ProfileReading;
  isEmployed: boolean;
  isDriver: boolean;
  onOpen(place: ProfilePlace): void;
};

/**
 * Closing the details only hides them by style and tells `PersonalData` so through `isClosed`. The
 * form is not unmounted, and what it holds is still there when the details are opened again.
 */
function ProfileHome(props: HomeProps) {
  const { origin, getToken, profile, onOpen } = props;
  // Without a `value`, `onDetails` is not a function, which disables the details tile. The QR row
  // needs a `memberId` besides, so an account without one has a profile but no QR row. When there
  // is no failure the message is an empty text.
  const { value, loading, failure, read } = profile;
  // The details start open. The spinner of this page is drawn only while they are closed and a
  // reading is under way.
  const [showsDetails, setShowsDetails] = useState(true);
  const leaving = useLeaving();
  return (
    <>
      <SectionHead onBack={props.onBack}>
        <Person {...props} />
      </SectionHead>
      {loading && !showsDetails ? <Spinner accessibilityMessage="Caricamento dati personali" /> : null}
      <Failure message={failure ? apiMessage(failure) : ''} onRetry={read} />
      <QuickTiles
        detailsOpen={showsDetails}
        onDetails={value && (() => setShowsDetails(!showsDetails))}
        onOpen={onOpen}
      />
      <AccountLines {...props} />
      {/* A closed form is still asked for at the back key. */}
      <View style={showsDetails ? styles.details : styles.closed}>
        <PersonalData getToken={getToken} isClosed={!showsDetails} origin={origin} profile={profile} />
      </View>
      <MenuGroup>
        <MenuRow
          icon="MapPin"
          onPress={() => onOpen('addresses')}
          subtitle="Indirizzi di consegna salvati"
          title="I miei indirizzi"
        />
        {value?.memberId ? (
          <MenuRow
            icon="QR"
            onPress={props.onQR}
            subtitle="Mostralo in cassa o per ricevere punti"
            title="Il mio QR"
          />
        ) : null}
        <MenuRow
          icon="Bell"
          onPress={() => leaving(props.onNotifications)}
          subtitle="Avvisi, suono e orario silenzioso"
          title="Notifiche e preferenze"
        />
        <MenuRow
          icon="Shield"
          onPress={props.onAccess}
          subtitle="Gestisci l’uscita da questo dispositivo"
          title="Accesso e sessione"
        />
      </MenuGroup>
    </>
  );
}

/**
 * The avatar is there from the first render, with '?' for a name until the profile is known. An
 * empty display name gives '?' too, because `||` passes over empty text. Name and email wait for
 * the profile.
 */
function Person({ origin, getToken, profile: { value } }: HomeProps) {
  return (
    <View style={styles.person}>
      <MemberAvatar
        getToken={getToken}
        id={value?.memberId}
        legacyUrl={value?.details?.avatarUrl}
        name={value?.displayName || '?'}
        origin={origin}
        self
        size={48}
      />
      {value ? (
        <View style={styles.names}>
          <Written selectable style={styles.name}>
            {value.displayName}
          </Written>
          <Written selectable style={styles.email}>
            {value.email}
          </Written>
        </View>
      ) : null}
    </View>
  );
}

function AccountLines(props: HomeProps) {
  const { isEmployed, isDriver, onOpen, onGuide, onDriverArea, onSignedOut, onErased } = props;
  const { t } = useAppPreferences();
  // The work rows start folded. Once unfolded they stay so after a visit to one of the sections
  // they open, since the page is only hidden meanwhile.
  const [showsWork, setShowsWork] = useState(false);

  // Nothing happens until OK is pressed, and the cancel button carries no handler. The row that
  // calls this is drawn only when `onSignedOut` was given, so OK has something to run.
  function confirmSignOut() {
    Alert.alert(t('Sei sicuro di voler uscire?'), undefined, [
      { text: t('Annulla'), style: 'cancel' },
      { text: t('OK'), onPress: onSignedOut },
    ]);
  }

  return (
    <MenuGroup>
      <MenuRow
        icon="ShieldCheck"
        onPress={() => onOpen('privacy')}
        subtitle="Consensi, dati e documenti"
        title="Privacy e sicurezza"
      />
      <MenuRow icon="Book" onPress={onGuide} subtitle="Come funziona l’app" title="Guida Nubix" />
      <MenuRow
        expanded={showsWork}
        icon="BriefcaseBusiness"
        onPress={() => setShowsWork(!showsWork)}
        subtitle="Turni, driver, locale e installazione"
        title="Lavoro e app"
      />
      {showsWork ? (
        <>
          {isEmployed ? (
            <>
              <MenuRow icon="Clock" onPress={() => onOpen('work')} title="I miei turni" />
              <MenuRow icon="Building2" onPress={() => onOpen('employee')} title="Aggiungi datore" />
            </>
          ) : (
            <MenuRow icon="Clock" onPress={() => onOpen('employee')} title="Lavora in un locale" />
          )}
          {isDriver && onDriverArea ? (
            <MenuRow icon="Bike" onPress={onDriverArea} title="Apri Driver" />
          ) : (
            <MenuRow icon="Bike" onPress={() => onOpen('driver')} title="Diventa driver" />
          )}
          <MenuRow icon="Building2" onPress={() => onOpen('apply')} title="Aggiungi negozio" />
        </>
      ) : null}
      {onSignedOut ? (
        <MenuRow icon="LogOut" onPress={confirmSignOut} quiet title="Esci dall’account" />
      ) : null}
      {onErased ? (
        <MenuRow icon="Trash" onPress={() => onOpen('deletion')} quiet title="Elimina account" />
      ) : null}
    </MenuGroup>
  );
}

const styles = StyleSheet.create({
  details: { gap: space.l },
  closed: { display: 'none' },
  person: { alignItems: 'center', flex: 1, flexDirection: 'row', gap: space.m },
  names: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  email: { color: colours.muted, fontSize: font.body },
});
