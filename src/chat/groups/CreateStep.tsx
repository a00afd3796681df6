import type { GetToken } from '#/core/requests/exchange';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Field } from '#/ui/Field';
import { Text } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { smallPrint } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { groupMaxPeople, groupTitleMax } from '../groupRules';
import { ActionButton } from './ActionButton';
import { ContactPicker } from './ContactPicker';

type Props = {
  origin: string;
  getToken: GetToken;
  title: string;
  isTitleMissing: boolean;
  chosen: string[];
  notice: string;
  busy: boolean;
  onTitle(title: string): void;
  onToggle(memberId: string): void;
  onCreate(): void;
};

export function CreateStep({ title, isTitleMissing, chosen, notice, busy, ...props }: Props) {
  const { t } = useAppPreferences();
  const { length } = chosen;
  useUnsaved([title, chosen], backLevel.form, !busy && (title !== '' || length > 0), true);
  return (
    <>
      <Field
        maxLength={groupTitleMax}
        onChangeText={props.onTitle}
        placeholderMessage="Nome del gruppo"
        value={title}
        wrong={isTitleMissing}
      />
      <Text message="Persone · {count} scelte" style={smallPrint} values={{ count: length }} />
      <ContactPicker
        exclude={[]}
        getToken={props.getToken}
        limit={groupMaxPeople - 1}
        onToggle={props.onToggle}
        origin={props.origin}
        selected={chosen}
      />
      <Notice message={notice} />
      <ActionButton
        busy={busy}
        icon="Check"
        label={filled(t(createLabel(length)), { count: length })}
        onPress={props.onCreate}
      />
    </>
  );
}

function createLabel(people: number): string {
  if (people === 0) return 'Crea gruppo';
  return people === 1 ? 'Crea gruppo con {count} persona' : 'Crea gruppo con {count} persone';
}
