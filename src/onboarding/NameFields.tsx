/*
 * Treats a first and a last name as one controlled value: each input hands the parent a whole new
 * pair, and the pair joins into one name.
 */
import { Field } from '#/ui/Field';

export type Names = { first: string; last: string };

export const noNames: Names = { first: '', last: '' };

/**
 * The outer trim removes the joining space when a part is blank: 'Davide' with '' gives 'Davide',
 * two blanks give ''.
 */
export function fullName({ first, last }: Names): string {
  return `${first.trim()} ${last.trim()}`.trim();
}

type Props = { names: Names; editable: boolean; onChange(names: Names): void };

/** The first and the last name of a new profile. */
export function NameFields({ names, editable, onChange }: Props) {
  return (
    <>
      <Field
        autoComplete="given-name"
        editable={editable}
        maxLength={50}
        onChangeText={(first) => onChange({ ...names, first })}
        placeholderMessage="Nome"
        value={names.first}
      />
      <Field
        autoComplete="family-name"
        editable={editable}
        maxLength={50}
        onChangeText={(last) => onChange({ ...names, last })}
        placeholderMessage="Cognome"
        value={names.last}
      />
    </>
  );
}
