import { kilometres } from '#/drivers/earnings/driverEarnings';
import type { OperationsProfile } from '#/staff/hub/operationsView';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { unlinkedDrivers } from '../storeDrivers';
import type { DriverConsole } from './useDriverConsole';

/** What all the store's drivers did today. */
export type DriversToday = { deliveries: string | number; roundTripMeters: string | number };

type Props = { console: DriverConsole; imported: readonly OperationsProfile[]; today?: DriversToday };

export function ConsoleFigures({ console: { drivers, isUnknown, live }, imported, today }: Props) {
  const total = drivers.length + unlinkedDrivers(imported).length;
  const online = live && Object.values(live).filter(({ effectiveOnline }) => effectiveOnline).length;
  return (
    <View style={styles.figures}>
      <Figure icon="Bike" label="Driver totali" value={isUnknown ? '—' : total} />
      <Figure label="Online ora" value={online ?? '—'} />
      <Figure icon="Consegne" label="Consegne oggi" value={today?.deliveries ?? '—'} />
      <Figure icon="Navigation" label="Km oggi" value={today ? kilometres(today.roundTripMeters) : '—'} />
    </View>
  );
}

function Figure({ icon, label, value }: { icon?: string; label: string; value: string | number }) {
  return (
    <View style={styles.figure}>
      <View style={styles.name}>
        {icon ? <ShellIcon color={colours.accentText} name={icon} size={16} /> : <GreenDot />}
        <Text message={label} style={styles.label} />
      </View>
      <Text style={styles.value}>{String(value)}</Text>
    </View>
  );
}

/** Somebody is online. */
export function GreenDot() {
  return <View style={styles.dot} />;
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  figure: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexBasis: '45%',
    flexGrow: 1,
    gap: 2,
    padding: space.m,
  },
  name: { alignItems: 'center', flexDirection: 'row', gap: 6 },
  label: { color: colours.muted, flexShrink: 1, fontSize: font.small, fontWeight: '600' },
  value: { color: colours.text, fontSize: 24, fontWeight: '800' },
  dot: { backgroundColor: '#22c55e', borderRadius: 5, height: 10, width: 10 },
});
