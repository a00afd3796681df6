/*
 * Lets a person choose a vehicle and hand in an application. The card sends nothing itself: it
 * keeps the choice and passes it to onApply when the button is pressed. The status given sets the
 * first choice and the button's wording, where anything but 'none', such as 'rejected', speaks of
 * applying again.
 */
import { useState } from 'react';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { StyleSheet, Text, View } from '#/ui/kit';
import { smallPrint, space } from '#/ui/theme';
import { vehicleLabel } from '../driverStatus';
import { type DriverVehicle, driverVehicles } from '../lifecycle/driverCommands';
import type { DriverView } from '../lifecycle/driverRecords';

type Props = { status: DriverView; disabled: boolean; onApply(vehicle: DriverVehicle): void };

/** Asks a store to take somebody as a driver. */
export function ApplicationCard({ status, disabled, onApply }: Props) {
  // Only the first render uses the registration's vehicle; a status that arrives later with
  // another one doesn't move the selection. A null becomes 'scooter', so onApply gets a vehicle
  // even if nobody touched the chips.
  const [vehicle, setVehicle] = useState(status.vehicleType ?? 'scooter');
  return (
    <Card title="Diventa un Driver · scegli il tuo veicolo">
      <View accessibilityRole="radiogroup" style={styles.vehicles}>
        {driverVehicles.map((kind) => (
          <Chip
            disabled={disabled}
            key={kind}
            message={vehicleLabel[kind]}
            onPress={() => setVehicle(kind)}
            role="radio"
            selected={kind === vehicle}
          />
        ))}
      </View>
      <Text
        message="La candidatura resta in attesa della decisione del punto vendita. Nessun compenso o consegna garantiti."
        style={smallPrint}
      />
      <Button
        disabled={disabled}
        message={status.status === 'none' ? 'Invia candidatura' : 'Ripresenta candidatura'}
        onPress={() => onApply(vehicle)}
      />
    </Card>
  );
}

const styles = StyleSheet.create({ vehicles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s } });
