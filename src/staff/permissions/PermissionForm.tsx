/*
 * Renders the editor for one person's two staff rights from a draft and a state object that are
 * both handed in, and keeps no state of its own. Each press goes out through a function of that
 * state, and the form shows the outcome only when a new draft or state comes back as props. While
 * the state asks for a comparison, a second card sets the draft against the profile as last read,
 * and saving stays shut until the comparing is over.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { StyleSheet, Text } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { SwitchRow } from '#/ui/SwitchRow';
import { colours, font, prose, smallPrint } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { AccountName, bindingLabels, statusLabel } from './AccountName';
import type { PermissionDraft } from './permissionDraft';
import type { StaffPermissionProfile, StaffPermissions } from './staffPermissions';
import type { StaffPermissionsState } from './useStaffPermissions';

/**
 * The draft comes separately from the state, so neither the form nor the comparison has to deal
 * with there being none; the caller checks that first.
 */
type Props = { state: StaffPermissionsState; draft: PermissionDraft };

/** The rights of one person, to be changed. */
export function PermissionForm({ state, draft }: Props) {
  // Leaving looks at busy alone, whereas the fields look at isLocked: a form that is locked while
  // nothing is running can still be closed.
  const { busy, isLocked, isManaged, isComparing, choose, close, save } = state;
  // What is shown and switched is the draft's copy, not the profile in the list, so a fresh
  // reading does not overwrite a choice that has not been saved.
  const { name, account, revision, grantable, canManageMenu, canManageStaff } = draft;
  const { t } = useAppPreferences();
  // Somebody who may not receive rights can only be saved with both off. With grantable false and
  // canManageMenu true this is false and saving is shut; once both are revoked it turns true.
  const isSound = grantable || !(canManageMenu || canManageStaff);
  // The switches are shut for such a person even for turning one right off. The button that
  // revokes both looks at isLocked only, and so remains the one way to a draft that can be saved.
  const fixed = isLocked || !grantable;
  return (
    <>
      <Card>
        <Written accessibilityRole="header" style={styles.name}>
          {name}
        </Written>
        {!account ? (
          <Text message="Invio recuperato: verifica l’account attuale nel confronto." style={smallPrint} />
        ) : account.linkedUserId ? (
          <AccountName account={account} message="Account della bozza: {account}" />
        ) : (
          <Text message="Nessun account collegato alla bozza." style={smallPrint} />
        )}
        <Text message="Revisione della bozza: {revision}" style={smallPrint} values={{ revision }} />
        {grantable ? null : (
          <Notice
            kind="hint"
            message="Questo profilo non può ricevere deleghe. Il collegamento account resta nel percorso Persone del proprietario. Puoi soltanto revocare entrambi i permessi."
          />
        )}
        <SwitchRow
          disabled={fixed}
          hint={canManageMenu ? 'Attivo' : 'Spento'}
          label="Gestione menu"
          on={canManageMenu}
          onPress={() => choose({ canManageMenu: !canManageMenu })}
          spoken={t('Gestione menu')}
        />
        <SwitchRow
          disabled={fixed}
          hint={canManageStaff ? 'Attivo' : 'Spento'}
          label="Gestione permessi staff"
          on={canManageStaff}
          onPress={() => choose({ canManageStaff: !canManageStaff })}
          spoken={t('Gestione permessi staff')}
        />
        <Text
          message="Queste deleghe non concedono incassi, report economici, paghe o altre funzioni Team."
          style={smallPrint}
        />
        <Button
          disabled={isLocked}
          kind="quiet"
          message="Revoca entrambi i permessi"
          onPress={() => choose({ canManageMenu: false, canManageStaff: false })}
        />
      </Card>
      {isComparing ? <Comparison draft={draft} state={state} /> : null}
      <Button
        disabled={isLocked || isComparing || !isManaged || !isSound}
        message="Salva permessi"
        onPress={save}
      />
      <Button disabled={busy} kind="quiet" message="Annulla" onPress={close} />
    </>
  );
}

/** How things stand now, for somebody whose choice rested on what has changed since. */
function Comparison({ state, draft }: Props) {
  // These permissions are the latest reading, while the draft still carries the revision and
  // binding on which it was chosen.
  const { permissions, isLocked, isManaged, adopt, refresh } = state;
  // Undefined when there is no reading or the person has gone from it; the card then offers
  // nothing to adopt, only another refresh.
  const profile = permissions?.profiles.find(({ profileId }) => profileId === draft.profileId);
  // Tells a changed account or role from a mere new revision. If the binding is the same and only
  // the revision went from 4 to 5, this is false and the button just keeps the draft. Without a
  // profile it would be true, but it is read only where one was found.
  const isOther = profile?.targetBinding !== draft.expectedBinding;
  return (
    <Card title="Confronta prima di salvare">
      {permissions && profile ? (
        <>
          {isOther ? (
            <Notice message="L’account o il ruolo collegato è cambiato. Conferma di avere verificato il nuovo account prima di autorizzare il collegamento." />
          ) : null}
          {profile.linkedUserId ? (
            <AccountName account={profile} message="Account attuale: {account}" />
          ) : (
            <Text message="Nessun account attualmente collegato." style={smallPrint} />
          )}
          <Standing permissions={permissions} profile={profile} />
          <Button
            disabled={isLocked || !isManaged}
            message={isOther ? 'Ho verificato il nuovo account' : 'Mantieni bozza sulla nuova revisione'}
            onPress={() => adopt(profile)}
          />
        </>
      ) : (
        <Text
          message="Aggiorna l’elenco prima di continuare. Un profilo rimosso non può ricevere nuove deleghe."
          style={prose}
        />
      )}
      <Button disabled={isLocked} kind="quiet" message="Aggiorna confronto" onPress={refresh} />
    </Card>
  );
}

/**
 * Both are required here because the caller has already ruled out a missing reading and a missing
 * profile.
 */
type StandingProps = { permissions: StaffPermissions; profile: StaffPermissionProfile };

/**
 * The revision shown belongs to the whole reading and not to this person, so it can differ from
 * the draft's although this person's rights are the same.
 */
function Standing({ permissions, profile }: StandingProps) {
  const { t } = useAppPreferences();
  const { canManageMenu, canManageStaff, bindingStatus, status } = profile;
  // The word is translated before it goes into the sentence as a value.
  const state = (isOn: boolean) => t(isOn ? 'attiva' : 'spenta');
  return (
    <>
      <Text
        message="Dati aggiornati, revisione {revision}: Gestione menu {menu} · Gestione permessi staff {staff}."
        style={styles.text}
        values={{
          revision: permissions.revision,
          menu: state(canManageMenu),
          staff: state(canManageStaff),
        }}
      />
      <Text style={styles.text}>{`${t(bindingLabels[bindingStatus])} · ${t(statusLabel(status))}.`}</Text>
    </>
  );
}

const styles = StyleSheet.create({
  name: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  text: { color: colours.text, fontSize: font.body, lineHeight: 22 },
});
