/*
 * Edits the recorded details of one person, new or existing, and gives the result to its owner
 * through onSave. Each input is wired by field to one key of a single draft, and save turns that
 * draft into fields or shows why it could not. The draft is made once per mount, so the owner must
 * mount the form anew to show another person. useUnsaved receives the draft at each render.
 */
import { useState } from 'react';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, type TextInputProps, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import type { EmployeeProfile } from '../../lifecycle/employeeRecords';
import { teamButtons, teamStyles } from '../../teamStyles';
import {
  type EmployeeFormDraft,
  employeeFormDraft,
  employeeFormFields,
  personFormMessage,
  type RecordedFields,
} from './personFields';
import { TeamField } from './TeamField';

type Props = {
  /** The person to change; without one the form is for a newcomer. */
  initial?: EmployeeProfile;
  /**
   * For display alone: no input here changes it, and null leaves its line out.
   */
  boundAccount: string | null;
  disabled: boolean;
  onSave(fields: RecordedFields): void;
  onClose(): void;
};

/** What a store knows of somebody in its team. It sends nothing itself. */
export function EmployeePersonForm({ initial, boundAccount, disabled, onSave, onClose }: Props) {
  const { t } = useAppPreferences();
  // The function form builds the draft at the first render. A later change of initial does not
  // reach the fields, so a render of the parent cannot overwrite what has been typed.
  const [draft, setDraft] = useState(() => employeeFormDraft(initial));
  const [problem, setProblem] = useState('');
  useUnsaved(draft, backLevel.form);

  // Gives an input the props that the fields have in common. The name must be a key of the draft,
  // so a misspelt one fails to compile.
  function field(name: keyof EmployeeFormDraft, maxLength: number): TextInputProps {
    return {
      editable: !disabled,
      maxLength,
      value: draft[name],
      onChangeText(text) {
        // Works from the newest draft and not from the one captured at render, so two changes made
        // before the next render are both kept.
        setDraft((now) => ({ ...now, [name]: text }));
        // The message spoke of the text as it was at the last save, so typing in any field takes
        // it away.
        setProblem('');
      },
    };
  }

  function save() {
    try {
      // employeeFormFields reports a draft it cannot use by throwing. onSave is then not reached,
      // the typed text stays, and the message appears above the buttons. An error thrown straight
      // out of onSave ends in the same catch.
      onSave(employeeFormFields(draft, initial));
    } catch (failure) {
      setProblem(personFormMessage(failure));
    }
  }

  return (
    <View style={teamStyles.card}>
      <Text
        accessibilityRole="header"
        message={initial ? 'Modifica persona' : 'Aggiungi al team'}
        style={teamStyles.name}
      />
      <TeamField {...field('displayName', 150)} autoCapitalize="words" label="Nome completo *" />
      <TeamField
        {...field('email', 254)}
        autoCapitalize="none"
        autoCorrect={false}
        keyboardType="email-address"
        label="Email di contatto"
      />
      <Text
        message="L’email non collega un account. Il collegamento richiede una conferma separata."
        style={teamStyles.detail}
      />
      <TeamField {...field('phone', 80)} keyboardType="phone-pad" label="Telefono" />
      <TeamField {...field('rate', 15)} keyboardType="decimal-pad" label="Tariffa oraria (€)" />
      <Text
        message="I dati sconosciuti restano tali. La tariffa non ricalcola turni chiusi o compensi già registrati."
        style={teamStyles.detail}
      />
      <View style={styles.times}>
        <View style={styles.time}>
          <TeamField
            {...field('start', 15)}
            keyboardType="numbers-and-punctuation"
            label="Inizio previsto"
            placeholder="18:00"
          />
        </View>
        <View style={styles.time}>
          <TeamField
            {...field('end', 15)}
            keyboardType="numbers-and-punctuation"
            label="Fine prevista"
            placeholder="23:00"
          />
        </View>
      </View>
      <Text
        message="Orari previsti, non turni assegnati. Il salvataggio non cambia lo stato della persona."
        style={teamStyles.detail}
      />
      {boundAccount ? (
        <Text selectable style={teamStyles.text}>
          {named(t, 'Account collegato', boundAccount)}
        </Text>
      ) : null}
      {problem ? <Text accessibilityRole="alert" message={problem} style={teamStyles.error} /> : null}
      <Button disabled={disabled} look={teamButtons} message="Verifica dati persona" onPress={save} />
      <Button kind="secondary" look={teamButtons} message="Annulla" onPress={onClose} />
    </View>
  );
}

const styles = StyleSheet.create({
  times: { flexDirection: 'row', gap: space.m },
  time: { flex: 1 },
});
