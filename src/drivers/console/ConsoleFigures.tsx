import { kilometres } from '#/drivers/earnings/driverEarnings';
import type { OperationsProfile } from '#/staff/hub/operationsView';
import { Figures } from '#/ui/Figures';
import { StyleSheet, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours } from '#/ui/theme';
import { unlinkedDrivers } from '../storeDrivers';
import type { DriverConsole } from './useDriverConsole';

/** What all the store's drivers did today. */
export type DriversToday = { deliveries: string | number; roundTripMeters: string | number };

type Props = { console: DriverConsole; imported: readonly OperationsProfile[]; today?: DriversToday };

export function ConsoleFigures({ console: { drivers, isUnknown, live }, imported, today }: Props) {
  const total = drivers.length + unlinkedDrivers(imported).length;
  const online = live && Object.values(live).filter(({ effectiveOnline }) => effectiveOnline).length;
  return (
    <Figures
      figures={[
        { caption: 'Driver totali', value: isUnknown ? '—' : total, sign: signOf('Bike') },
        { caption: 'Online ora', value: online ?? '—', sign: <GreenDot /> },
        { caption: 'Consegne oggi', value: today?.deliveries ?? '—', sign: signOf('Consegne') },
        {
          caption: 'Km oggi',
          value: today ? kilometres(today.roundTripMeters) : '—',
          sign: signOf('Navigation'),
        },
      ]}
      isFixed
    />
  );
}

const signOf = (icon: string) => <ShellIcon color={colours.accentText} name={icon} size={16} />;

/** Somebody is online. */
export function GreenDot() {
  return <View style={styles.dot} />;
}

const styles = StyleSheet.create({
  dot: { backgroundColor: '#22c55e', borderRadius: 5, height: 10, width: 10 },
});
