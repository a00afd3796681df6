import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text } from '#/ui/kit';
import { supervisionStyle } from '../supervision/SupervisionLook';

type Props = { label: string; value: string | number; selectable?: boolean };

/** A value with its name in front. */
export function Line({ label, value, selectable }: Props) {
  const { t } = useAppPreferences();
  return (
    <Text selectable={selectable} style={supervisionStyle.copy}>
      {named(t, label, value)}
    </Text>
  );
}
