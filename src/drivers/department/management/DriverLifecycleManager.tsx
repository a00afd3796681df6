import { useState } from 'react';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { Button } from '#/ui/Button';
import { ContentPage } from '#/ui/ContentPage';
import { DamagedNote } from '#/ui/DamagedNote';
import { Dialog } from '#/ui/Dialog';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { driverMessage } from '../../lifecycle/driverMessages';
import type { DriverRoster, DriverView } from '../../lifecycle/driverRecords';
import type { DriverConsoleScope } from '../../storeDrivers';
import { DeskHead } from '../DeskHead';
import { RosterRow } from './RosterRow';
import { type Decision, type DriverRosterDesk, useDriverRoster } from './useDriverRoster';

type Props = DriverConsoleScope & { onClose(): void };

/** Who may drive for a store is decided here, by whoever runs it. */
export function DriverLifecycleManager(props: Props) {
  const { origin, actorId, merchantId } = props;
  return <Lifecycle key={JSON.stringify([origin, actorId, merchantId])} {...props} />;
}

function Lifecycle({ onClose, ...scope }: Props) {
  const desk = useDriverRoster(scope);
  const { roster, command, busy, problem, more, decide, refresh } = desk;
  const [leaving, setLeaving] = useState<DriverView>();
  useNativeBack(true, onClose, backLevel.panel);

  // A decision moves the rows: the second tap of a quick finger must not decide about the next person.
  const hasMoved = useJustChanged(roster?.drivers.map(({ userId, status }) => userId + status).join() ?? '');
  const mayDecide = desk.mayDecide && !hasMoved;
  const said = problem || (command.pending ? '' : command.message);

  function pressed(driver: DriverView, decision: Decision) {
    if (decision === 'remove') setLeaving(driver);
    else void decide(driver, decision);
  }

  return (
    <ContentPage>
      <DeskHead busy={busy} onBack={onClose} title="Candidature e Driver" />
      <Text message="Solo titolare o amministratore possono decidere." style={prose} />
      {roster && !roster.enabled ? <Notice message={driverMessage(new Error(reasonOf(roster)))} /> : null}
      <KeptDecision command={command} />
      {roster ? <Roster disabled={!mayDecide} onDecide={pressed} roster={roster} /> : null}
      {leaving ? (
        <RemovalQuestion
          busy={command.busy}
          disabled={!mayDecide}
          driver={leaving}
          onClose={() => setLeaving(undefined)}
          onConfirm={() => {
            setLeaving(undefined);
            void decide(leaving, 'remove');
          }}
        />
      ) : null}
      {roster?.nextCursor ? (
        <Button disabled={busy} kind="quiet" message="Altri driver" onPress={() => void more()} />
      ) : null}
      <Notice kind={!problem && command.outcome === 'done' ? 'good' : 'error'} message={said} />
      <DamagedNote command={command} />
      <Button disabled={busy} kind="quiet" message="Aggiorna candidature" onPress={() => void refresh()} />
      <Button kind="quiet" message="Torna alla gestione Driver" onPress={onClose} />
    </ContentPage>
  );
}

function reasonOf({ reason }: DriverRoster): string {
  return typeof reason === 'string' && reason ? reason : 'DRIVER_LIFECYCLE_UNAVAILABLE';
}

type RosterProps = {
  roster: DriverRoster;
  disabled: boolean;
  onDecide(driver: DriverView, decision: Decision): void;
};

function Roster({ roster, ...row }: RosterProps) {
  const { drivers, complete } = roster;
  const applicants = drivers.filter(({ status }) => status === 'pending');
  const others = drivers.filter(({ status }) => status !== 'pending');
  return (
    <>
      <View style={[styles.applicants, applicants.length > 0 && styles.waiting]}>
        <Text
          accessibilityRole="header"
          message={
            complete ? 'Candidature in attesa ({count})' : 'Candidature in attesa ({count} in questa pagina)'
          }
          style={styles.title}
          values={{ count: applicants.length }}
        />
        {applicants.map((driver) => (
          <RosterRow driver={driver} key={keyOf(driver)} {...row} />
        ))}
      </View>
      {others.length > 0 ? <Text message="DRIVER" style={styles.label} /> : null}
      {others.map((driver) => (
        <View key={keyOf(driver)} style={styles.card}>
          <RosterRow driver={driver} {...row} />
        </View>
      ))}
    </>
  );
}

const keyOf = ({ userId, profileId, requestKey }: DriverView) => userId ?? profileId ?? requestKey;

type QuestionProps = {
  driver: DriverView;
  disabled: boolean;
  busy: boolean;
  onConfirm(): void;
  onClose(): void;
};

function RemovalQuestion({ driver, disabled, busy, onConfirm, onClose }: QuestionProps) {
  return (
    <Dialog onClose={onClose}>
      <Text
        message="Rimuovere {name} da questo punto vendita? Il ruolo operativo verrà revocato. Le consegne aperte impediscono la rimozione."
        style={styles.question}
        values={{ name: driver.name }}
      />
      <Text message="Account verificato: {id}" style={smallPrint} values={{ id: driver.userId ?? '' }} />
      <Button disabled={disabled} kind="danger" message="Conferma rimozione" onPress={onConfirm} />
      <Button disabled={busy} kind="quiet" message="Annulla rimozione" onPress={onClose} />
    </Dialog>
  );
}

/** A decision whose outcome is not known yet goes out again before any other, however far down it was taken. */
function KeptDecision({ command }: Pick<DriverRosterDesk, 'command'>) {
  const { pending, fresh, busy, message, rejected, send, dismiss } = command;
  const top = usePageTop(pending !== null && !fresh);
  if (pending?.action !== 'driverLifecycle' || fresh) return null;
  const { decision, driverUserId: account } = pending;
  return (
    <View ref={top} style={styles.kept}>
      <Text
        message="Decisione conservata: {decision} · account {account}. Destinazione e revisione non verranno sostituite."
        style={styles.question}
        values={{ decision, account }}
      />
      {message ? <Text accessibilityRole="alert" message={message} style={styles.question} /> : null}
      <Button disabled={busy} message="Riprendi decisione" onPress={() => void send()} />
      {rejected ? (
        <Button
          disabled={busy}
          kind="quiet"
          message="Ho verificato: chiudi decisione rifiutata"
          onPress={() => void dismiss()}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  applicants: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.l },
  waiting: { borderColor: colours.gold, borderWidth: 1 },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  label: { color: colours.muted, fontSize: font.small, fontWeight: '800' },
  card: { backgroundColor: colours.card, borderRadius: radius.large, padding: space.m },
  question: { color: colours.text, fontSize: font.body, lineHeight: 22 },
  kept: {
    backgroundColor: colours.accentGround,
    borderRadius: radius.medium,
    gap: space.m,
    padding: space.m,
  },
});
