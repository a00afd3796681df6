/*
 * Sums up the record of one person and offers the actions that allowedActions names. Editing and
 * linking an account open a decision in the register, while archiving goes to archive directly. An
 * action that is not allowed has no button at all, whereas a lock leaves the button in place and
 * disables it.
 */
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import type { EmployeeProfile } from '../../lifecycle/employeeRecords';
import { employeeStatusLabels } from '../../onboarding/employeeLabels';
import { teamButtons, teamStyles } from '../../teamStyles';
import { hoursLine, rateLine } from './confirmations';
import type { PeopleRegister } from './usePeopleRegister';

type Props = { register: PeopleRegister; person: EmployeeProfile };

/** What the store has recorded of somebody, and what may be decided about them. */
export function PersonCard({ register, person }: Props) {
  // Archiving has a second condition besides locked: openWork disables it even when the action is
  // allowed. The warning about the open shift appears with openWork whether or not there is an
  // archive button.
  const { locked, locale, open, archive } = register;
  const { t } = useAppPreferences();
  // email and phone fall back on any falsy value, userId just on null or undefined. The warning
  // about a disabled role needs a userId, so a person without an account does not get it.
  const { email, phone, userId, allowedActions } = person;
  // Every provenance other than 'imported' shares one fixed label, so a further kind of source
  // would need its own branch to be told apart.
  const source = person.provenance === 'imported' ? t('Importato') : 'ZEFO';
  return (
    <View style={teamStyles.card}>
      <Written accessibilityRole="header" style={teamStyles.name}>
        {person.displayName}
      </Written>
      <Text style={teamStyles.detail}>{`${t(employeeStatusLabels[person.status])} · ${source}`}</Text>
      <Text style={teamStyles.text}>{`${email || t('Contatto non inserito')} · ${phone || '—'}`}</Text>
      <Text style={teamStyles.text}>{rateLine(person.rateMinor, t, locale)}</Text>
      <Text style={teamStyles.text}>{hoursLine(person, t)}</Text>
      <Text selectable style={teamStyles.text}>
        {named(t, 'Account collegato', userId ?? t('Non collegato'))}
      </Text>
      {userId && !person.roleEnabled ? (
        <Text
          message="Ruolo operativo disabilitato. Modificare i contatti non lo riattiva."
          style={teamStyles.warning}
        />
      ) : null}
      {person.openWork ? (
        <Text
          message="Turno aperto da verificare. L’archiviazione non è consentita."
          style={teamStyles.warning}
        />
      ) : null}
      <Text
        message="Presenze, turni e compensi storici restano conservati nelle rispettive sezioni Team."
        style={teamStyles.detail}
      />
      {allowedActions.includes('updateEmployee') ? (
        <Button
          disabled={locked}
          look={teamButtons}
          message="Modifica persona"
          onPress={() => open({ kind: 'form', profile: person })}
        />
      ) : null}
      {allowedActions.includes('bindEmployee') ? (
        <Button
          disabled={locked}
          kind="secondary"
          look={teamButtons}
          message="Collega account"
          onPress={() => open({ kind: 'account', profile: person, account: '' })}
        />
      ) : null}
      {allowedActions.includes('archiveEmployee') ? (
        <Button
          disabled={locked || person.openWork}
          kind="reject"
          look={teamButtons}
          message="Archivia persona"
          onPress={() => archive(person)}
        />
      ) : null}
    </View>
  );
}
