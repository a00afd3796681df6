import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, View } from '#/ui/kit';
import { space } from '#/ui/theme';
import { typedCents } from './storeWork';
import type { OperationsDesk } from './useOperations';

/** What a driver is paid from now on; what they have driven keeps its amounts. */
export function FuturePayForm({ desk, profileId }: { desk: OperationsDesk; profileId: string }) {
  const { busy, forms, write, send } = desk;
  const { payMode, rate } = forms;
  const save = () =>
    send(() => ({ action: 'driverPolicy', profileId, payMode, rateMinor: typedCents(rate) }));
  return (
    <Card>
      <View accessibilityRole="radiogroup" style={styles.modes}>
        {modes.map(({ is, message, chosen }) => (
          <Chip
            disabled={busy}
            key={is}
            message={is === payMode ? chosen : message}
            onPress={() => write({ payMode: is })}
            role="radio"
            selected={is === payMode}
          />
        ))}
      </View>
      <Field
        keyboardType="decimal-pad"
        onChangeText={(typed) => write({ rate: typed })}
        placeholderMessage="Tariffa futura €"
        value={rate}
      />
      <Button disabled={busy} message="Salva tariffa futura" onPress={() => void save()} />
    </Card>
  );
}

const modes = [
  { is: 'per_km', message: '€/km A/R', chosen: '€/km A/R ✓' },
  { is: 'per_delivery', message: '€/consegna', chosen: '€/consegna ✓' },
] as const;

const styles = StyleSheet.create({ modes: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s } });
