/*
 * Shows one pending operation for a last look and lets the user confirm or cancel it. The text
 * comes from the confirmation and both actions come from the register, so the card keeps just one
 * piece of state, the tick of the checkbox. Confirm depends on the register's lock and on that
 * tick, while cancel depends on the running command.
 */
import { useState } from 'react';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Pressable, Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { teamButtons, teamStyles } from '../../teamStyles';
import type { PersonConfirmation } from './confirmations';
import type { PeopleRegister } from './usePeopleRegister';

type Props = { register: PeopleRegister; confirmation: PersonConfirmation };

/** Exactly what will be sent, before it is. */
export function ConfirmationCard({ register, confirmation }: Props) {
  // locked and command.busy are read apart because they guard different buttons: under a lock
  // confirm is disabled, yet cancel still works as long as no command is busy.
  const { locked, message, command, confirm, cancel } = register;
  const { title, name, accountId, details, verify } = confirmation;
  const { t } = useAppPreferences();
  // Starts unticked at mount and matters when verify is set. With verify true and no lock, confirm
  // stays disabled until a press turns this to true; with verify false no checkbox is drawn and
  // the lock alone decides.
  const [isChecked, setChecked] = useState(false);
  return (
    <View style={teamStyles.recovery}>
      <Text accessibilityRole="header" message={title} style={teamStyles.name} />
      <Written style={teamStyles.name}>{name}</Written>
      {accountId ? (
        <Text selectable style={teamStyles.text}>
          {named(t, 'Account verificato', accountId)}
        </Text>
      ) : null}
      {details
        .filter((line) => line !== '')
        .map((line) => (
          <Written key={line} style={teamStyles.text}>
            {line}
          </Written>
        ))}
      {verify ? (
        <Pressable
          accessibilityMessage="Ho verificato la persona e l’account"
          accessibilityRole="checkbox"
          accessibilityState={{ checked: isChecked }}
          onPress={() => setChecked(!isChecked)}
          style={teamStyles.checkbox}
        >
          <Text style={teamStyles.title}>{isChecked ? '☑' : '☐'}</Text>
          <Text
            message="Ho verificato la persona e l’account"
            style={[teamStyles.label, { flexShrink: 1 }]}
          />
        </Pressable>
      ) : null}
      {message ? <Text accessibilityRole="alert" message={message} style={teamStyles.error} /> : null}
      <Button
        disabled={locked || (verify && !isChecked)}
        kind="approve"
        look={teamButtons}
        message="Conferma operazione"
        onPress={confirm}
      />
      <Button
        disabled={command.busy}
        kind="secondary"
        look={teamButtons}
        message="Annulla conferma"
        onPress={cancel}
      />
    </View>
  );
}
