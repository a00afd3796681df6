/*
 * Puts the page for staff rights together: it holds the state for one store and shows either the
 * list, the form of one person or, once access is lost, only a way out. The hook's state is passed
 * whole to the parts below, which call back into it. Messages about saving and reading stand above
 * all of these, so they outlast the change from form to list.
 */
import type { GetToken } from '#/core/requests/exchange';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { DamagedNote } from '#/ui/DamagedNote';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { SectionHead } from '#/ui/SectionHead';
import { prose, space } from '#/ui/theme';
import { PermissionForm } from './PermissionForm';
import { PermissionList } from './PermissionList';
import { staffReadingMessage } from './staffPermissionMessages';
import { type StaffPermissionsState, useStaffPermissions } from './useStaffPermissions';

/**
 * Origin, actor and store together say whose state this is; getToken and the two ways of leaving
 * do not.
 */
type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  onClose(): void;
  /** Leaves after the right to be here was lost. */
  onAccessRevoked?(): void;
};

/** Which of a store's people may edit its menu, and hand out these rights in turn. */
export function StaffPermissionsPanel(props: Props) {
  // A change in any of the three mounts a new OneStore, so a draft made for one store or account
  // cannot show up under another. A new getToken function alone does not throw the draft away.
  const { origin, actorId, merchantId } = props;
  return <OneStore {...props} key={`${origin} ${actorId} ${merchantId}`} />;
}

/**
 * Without onAccessRevoked, losing access leaves by the ordinary onClose.
 */
function OneStore({ origin, getToken, actorId, merchantId, onClose, onAccessRevoked = onClose }: Props) {
  const state = useStaffPermissions({ origin, actorId, merchantId }, getToken);
  const { busy, isLost, draft, close, command } = state;
  const leave = isLost ? onAccessRevoked : onClose;

  // The phone's back goes from the form to the list first, and from the list out of the page.
  // While a command is being sent from an open form it does nothing.
  function goBack() {
    if (!draft || isLost) leave();
    // What is being saved may yet have to be compared.
    else if (!command.busy) close();
  }
  useNativeBack(true, goBack, backLevel.page);
  // The person may stand far down in a large team; whose form it is and what was saved stand above.
  const top = usePageTop(draft === undefined);

  // The arrow in the heading leaves the page even from an open form, unlike the phone's back.
  // Reading again is offered on the list only.
  return (
    <View ref={top} style={styles.panel}>
      <SectionHead
        area="TEAM · PUNTO VENDITA"
        busy={state.isLocked}
        onBack={leave}
        onRead={draft || isLost ? undefined : state.refresh}
        title="Permessi staff"
      />
      {busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
      <Outcome state={state} />
      {isLost ? (
        <Card>
          <Text message="Non hai più accesso alla gestione dei permessi staff." style={prose} />
          <Button disabled={busy} message="Torna alla gestione" onPress={leave} />
        </Card>
      ) : (
        <>
          <DamagedNote command={command} />
          <Kept state={state} />
          {draft ? <PermissionForm draft={draft} state={state} /> : <PermissionList state={state} />}
        </>
      )}
    </View>
  );
}

/** What became of the last saving, and of the last reading. */
function Outcome({ state }: { state: StaffPermissionsState }) {
  const { command, failure, isLost, isComparing } = state;
  const { message, confirmed, pending, done } = command;
  // All three must hold for the green notice: a confirmed command that is still pending, or one
  // without a message, does not count as saved.
  const isSaved = confirmed && pending === null && message !== '';
  // The reply itself says that the person gave up their own right; this text then replaces the
  // usual one about saving.
  const isRevoked = done?.reply.accessRevoked === true;
  return (
    <>
      <Notice
        kind={isSaved ? 'good' : 'error'}
        message={
          isRevoked
            ? 'Permesso di gestione revocato. Non puoi più consultare i permessi dei colleghi.'
            : message
        }
      />
      {isLost && pending ? (
        <Notice message="Il comando è conservato sul dispositivo; l’esito non è confermato. Non creare un nuovo invio." />
      ) : null}
      {failure && !isLost ? (
        <>
          <Notice
            message={
              isSaved
                ? 'Salvataggio confermato, ma elenco non aggiornato. Usa Aggiorna senza reinviare la modifica.'
                : isComparing
                  ? 'La bozza è conservata. Impossibile aggiornare l’elenco o il comando salvato.'
                  : 'Impossibile aggiornare l’elenco.'
            }
          />
          <Notice message={staffReadingMessage(failure)} />
          {pending ? (
            <Notice message="Il comando precedente è conservato; l’esito non è confermato." />
          ) : null}
        </>
      ) : null}
    </>
  );
}

/** The command that the phone still keeps: nothing else can be changed before it. */
function Kept({ state }: { state: StaffPermissionsState }) {
  const { command, busy, resume } = state;
  // A pending command marked fresh does not bring up this card; one that is not fresh has to be
  // resumed here.
  if (command.pending === null || command.fresh) return null;
  return (
    <Card>
      <Text
        message="Un invio è in attesa di conferma. Nuove modifiche sono bloccate fino al recupero."
        style={prose}
      />
      <Button disabled={busy || !command.ready} message="Riprendi lo stesso invio" onPress={resume} />
    </Card>
  );
}

const styles = StyleSheet.create({
  panel: { gap: space.m },
});
