/*
 * Shows one store to somebody who drives for it or wants to: standing, application, preferences,
 * availability, chat and phone. useDriverOnline supplies the status, the command and the sharing
 * state, and the status's allowedActions decide which of the forms and rows appear. Applications
 * and preferences go out through that one command, together with a basis taken from the standing
 * that the driver saw. While the command is pending, no new one can be sent from here. The chat
 * replaces the whole page, whereas the preferences form is part of it.
 */
import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useComplaint } from '#/core/screen/useComplaint';
import { useReading } from '#/core/screen/useReading';
import { openLink } from '#/platform/links';
import { Card } from '#/ui/Card';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { PageScroll } from '#/ui/LongList';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { DriverChatPanel } from '../chat/DriverChatPanel';
import { storeChat } from '../chat/storeChat';
import { driverStatusColour, driverStatusLabel } from '../driverStatus';
import { type DriverPreferences, defaultDriverPreferences } from '../lifecycle/driverCommands';
import { driverReadMessage } from '../lifecycle/driverMessages';
import type { DriverView } from '../lifecycle/driverRecords';
import type { DriverCommandScope } from '../useDriverCommand';
import { ApplicationCard } from './ApplicationCard';
import { DisclosureCard } from './DisclosureCard';
import { DriverPreferencesForm } from './DriverPreferencesForm';
import { DriverRow } from './DriverRow';
import { basisOf } from './goingOnline';
import { KeptDriverCommand } from './KeptDriverCommand';
import type { SharingState } from './useDriverLocationSharing';
import { type DriverOnline, useDriverOnline } from './useDriverOnline';

type Props = { scope: DriverCommandScope; getToken: GetToken; name: string; onClose(): void };

/** One store for which somebody drives, or would like to. */
export function DriverStore({ scope, getToken, name, onClose }: Props) {
  const online = useDriverOnline(scope, getToken);
  const { command, reading, status } = online;
  const [isChatOpen, setChatOpen] = useState(false);
  /** The standing on which the open form of preferences was built. */
  const [edited, setEdited] = useState<DriverView>();
  // Back closes the form first and the page only after that. While the chat is open, this handler
  // stands aside.
  useNativeBack(!isChatOpen, edited ? () => setEdited(undefined) : onClose, backLevel.tool);

  const { merchantId } = scope;
  const isWorking = reading.loading || command.busy;
  const [problem, complain] = useComplaint(isWorking);
  // Stricter than isWorking: a command that isn't ready or is still pending locks too. Refreshing
  // the status looks at isWorking alone, so it stays possible while a pending command waits to be
  // resumed.
  const isLocked = isWorking || !command.ready || command.pending !== null;

  // The basis comes from the standing on which the form was opened, not from the newest status. If
  // another reading came in meanwhile, the store can still tell what the driver was looking at.
  // The form closes before the sending, so from then on the values live in the command.
  function save(preferences: DriverPreferences) {
    if (isLocked || !edited) return;
    setEdited(undefined);
    void command.send({ action: 'preferences', merchantId, ...basisOf(edited), preferences });
  }

  // This return stands after the hooks above, as React needs the same hooks on each render. The
  // page's own state, useDriverOnline included, therefore outlives a visit to the chat.
  if (isChatOpen) {
    const chatScope = { origin: scope.origin, getToken, actorId: scope.actorId };
    return (
      <DriverChatPanel
        merchantId={merchantId}
        onClose={() => setChatOpen(false)}
        scope={chatScope}
        side="driver"
        title={name}
      />
    );
  }
  // A problem of this page, such as a failed call, goes before a failed reading, and both go
  // before the command's message. The notice turns good only when neither is there and the command
  // is done.
  const why = problem || (reading.failure ? driverReadMessage(reading.failure) : '');
  // The application card's key holds the revision and the time of reading, so each new reading
  // starts the card afresh. The preferences form begins with the defaults when the driver has
  // saved none yet. Chat and phone appear only to those who have the role.
  return (
    <PageScroll contentContainerStyle={styles.page}>
      <Head isWorking={isWorking} name={name} status={status} />
      {status?.status === 'pending' ? (
        <Card title="In attesa di approvazione">
          <Text
            message="Il punto vendita deve approvare il tuo profilo. Non serve chiudere l’app: questa schermata si aggiorna automaticamente."
            style={prose}
          />
        </Card>
      ) : null}
      {status?.status === 'approved' && !status.roleEnabled ? (
        <Text
          message="Ruolo operativo disabilitato. L’approvazione storica non riattiva il ruolo."
          style={styles.warning}
        />
      ) : null}
      {status && edited ? (
        <DriverPreferencesForm
          disabled={isLocked}
          initial={edited.preferences ?? defaultDriverPreferences()}
          onClose={() => setEdited(undefined)}
          onSave={save}
        />
      ) : null}
      {status?.allowedActions.includes('apply') ? (
        <ApplicationCard
          disabled={isLocked}
          key={`${status.revision} ${reading.readAt}`}
          onApply={(vehicleType) =>
            void command.send({ action: 'apply', merchantId, ...basisOf(status), vehicleType })
          }
          status={status}
        />
      ) : null}
      {online.hasRole ? (
        <>
          <DriverRow
            icon="Chat"
            message="Chat e avvisi del punto vendita"
            onPress={() => setChatOpen(true)}
          />
          <StorePhone getToken={getToken} onProblem={complain} scope={scope} />
        </>
      ) : null}
      {status?.allowedActions.includes('preferences') ? (
        <DriverRow
          disabled={isLocked}
          icon="Clock"
          message="Disponibilità e preferenze"
          onPress={() => setEdited(status)}
        />
      ) : null}
      {status?.preferencesReviewRequired ? (
        <Text
          message="Preferenze precedenti da verificare. Apri il modulo, controlla tutti i valori e salva esplicitamente."
          style={styles.warning}
        />
      ) : null}
      {status?.allowedActions.includes('setOnline') ? (
        <Availability isLocked={isLocked} isWorking={isWorking} online={online} />
      ) : null}
      {command.fresh ? null : (
        <KeptDriverCommand
          command={command}
          onResume={() => void online.resume()}
          text="Invio conservato per questo account e punto vendita: {action}. Non modificare la destinazione durante il recupero."
        />
      )}
      <Notice kind={!why && command.outcome === 'done' ? 'good' : 'error'} message={why || command.message} />
      <DriverRow
        disabled={isWorking}
        icon="Refresh"
        message="Aggiorna stato"
        onPress={() => void reading.read()}
      />
    </PageScroll>
  );
}

type HeadProps = { name: string; status?: DriverView; isWorking: boolean };

/**
 * The name is there from the start. The standing and its colour follow once a status has been
 * read, and the spinner runs for readings and commands alike.
 */
function Head({ name, status, isWorking }: HeadProps) {
  return (
    <View style={styles.head}>
      <ShellIcon color={colours.brand} name="Bike" size={30} />
      <View style={styles.words}>
        <Written accessibilityRole="header" style={styles.title}>
          {name}
        </Written>
        {status ? (
          <Text style={[styles.status, { color: driverStatusColour[status.status] }]}>
            {'● '}
            <Text message={driverStatusLabel[status.status]} />
          </Text>
        ) : null}
      </View>
      {isWorking ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
    </View>
  );
}

/**
 * A Record asks for a text for each state, so a new SharingState won't compile until it has one
 * here. The empty text of 'off' isn't shown, because Availability leaves that state out.
 */
const sharingTexts: Record<SharingState, string> = {
  sharing: 'La tua posizione è condivisa con il punto vendita anche a schermo spento, finché resti online.',
  'foreground-only':
    'Posizione condivisa solo con l’app aperta: per continuare a schermo spento consenti la posizione “Sempre” nelle impostazioni del telefono.',
  denied:
    'Permesso posizione negato: il punto vendita ti vede online ma senza posizione. Attivalo nelle impostazioni del telefono.',
  error: 'Posizione non inviata: riprovo automaticamente.',
  asking: 'Rilevo la posizione…',
  off: '',
};

type AvailabilityProps = { online: DriverOnline; isLocked: boolean; isWorking: boolean };

function Availability({ online, isLocked, isWorking }: AvailabilityProps) {
  const { command, isOnline, accepted, sharing } = online;
  // Weaker than isLocked on purpose: a pending command must leave the row pressable, since
  // pressing it is one way to resume. An unknown answer to the disclosure does lock it.
  const isOff = isWorking || !command.ready || accepted === 'unknown';

  // An offline driver who hasn't accepted gets the disclosure first, even with a command pending.
  // Offline and accepted, a press resumes what is pending or else goes online. An online driver
  // goes offline, but only when nothing is locked.
  function press() {
    if (!isOnline && accepted !== 'yes') online.disclose(true);
    else if (isOnline) isLocked || void online.goOffline();
    else if (command.pending) void online.resume();
    else void online.goOnline();
  }

  // The spaces are written out because JSX drops line breaks between elements, and the sentences
  // would run together. In the state 'off' the middle sentence goes along with its space.
  return (
    <>
      <Text style={prose}>
        <Text
          message={isOnline ? 'Disponibilità dichiarata: online.' : 'Disponibilità dichiarata: offline.'}
        />{' '}
        {sharing === 'off' ? null : (
          <>
            <Text message={sharingTexts[sharing]} />{' '}
          </>
        )}
        <Text message="Non abilita l’assegnazione automatica." />
      </Text>
      <DriverRow
        disabled={isOff}
        icon="Bike"
        message={isOnline ? 'Dichiara offline' : 'Dichiara online'}
        onPress={press}
      />
      {online.isDisclosing ? (
        <DisclosureCard
          busy={isOff}
          onAccept={() => void online.accept()}
          onLater={() => online.disclose(false)}
        />
      ) : null}
    </>
  );
}

type PhoneProps = Pick<Props, 'scope' | 'getToken'> & { onProblem(problem: string): void };

/**
 * Reads the number from the store's chat, not from the driver's status, and shows nothing until
 * there is one. Problems go up to the page, which has the notice to show them.
 */
function StorePhone({ scope: { origin, actorId, merchantId }, getToken, onProblem }: PhoneProps) {
  const { value: phone } = useReading({
    about: [origin, actorId, merchantId],
    // Keeps only plus signs and digits, as the number goes into a tel: link: "+00 (12) 34-56"
    // becomes "+00123456". Without a chat or a phone the result is empty.
    read: async () =>
      (await storeChat({ origin, getToken, actorId }, merchantId))?.phone?.replace(/[^+\d]/g, '') ?? '',
  });
  // Covers both undefined, before the first reading, and the empty text of a store without a
  // number.
  if (!phone) return null;
  // openLink can reject when no call can be started. Without the catch, that would be an unhandled
  // rejection and the driver would see nothing happen.
  return (
    <DriverRow
      icon="Phone"
      message="Chiama il punto vendita"
      onPress={() => void openLink(`tel:${phone}`).catch(() => onProblem('Impossibile avviare la chiamata.'))}
    />
  );
}

/**
 * The style status sets no colour, because Head adds the one that belongs to the standing. The
 * words take the free width and so push the spinner to the right.
 */
const styles = StyleSheet.create({
  page: { gap: space.m, padding: space.l },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  words: { flex: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  status: { fontSize: font.small, fontWeight: '700' },
  warning: { color: colours.warning, fontSize: font.body, lineHeight: 22 },
});
