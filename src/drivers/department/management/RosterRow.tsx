import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { driverStatusLabel, vehicleLabel } from '../../driverStatus';
import type { DriverView } from '../../lifecycle/driverRecords';
import { vehicleGlyph } from '../../storeDrivers';
import type { Decision } from './useDriverRoster';

type Props = {
  driver: DriverView;
  disabled: boolean;
  onDecide(driver: DriverView, decision: Decision): void;
};

/** Somebody who drives for the store or wants to, and what can be decided about them. */
export function RosterRow({ driver, disabled, onDecide }: Props) {
  const { t } = useAppPreferences();
  const { name, status, vehicleType, allowedActions } = driver;
  const order = status === 'pending' ? applicantDecisions : driverDecisions;
  return (
    <View style={styles.row}>
      <View style={styles.badge}>
        <Text style={styles.vehicle}>{vehicleGlyph(vehicleType)}</Text>
      </View>
      <View style={styles.words}>
        <Written style={styles.name}>{name}</Written>
        <Written style={smallPrint}>{detailOf(driver).map(t).join(' · ')}</Written>
      </View>
      {order.map((decision) => {
        if (!allowedActions.includes(decision)) return null;
        const { sign, spoken, ground } = looks[decision];
        return (
          <Pressable
            accessibilityLabel={filled(t(spoken), { name })}
            accessibilityRole="button"
            accessibilityState={{ disabled }}
            disabled={disabled}
            key={decision}
            onPress={() => onDecide(driver, decision)}
            style={[styles.decision, { backgroundColor: ground }, disabled && styles.off]}
          >
            {sign ? (
              <Text style={styles.sign}>{sign}</Text>
            ) : (
              <ShellIcon color="#ffffff" name="Trash" size={20} />
            )}
          </Pressable>
        );
      })}
    </View>
  );
}

/** The way back from a no is shorter than from a yes: for applicants the yes stands at the edge. */
const applicantDecisions: Decision[] = ['reject', 'approve'];
const driverDecisions: Decision[] = ['approve', 'reject', 'remove'];

const looks: Record<Decision, { sign?: string; spoken: string; ground: string }> = {
  approve: { sign: '✓', spoken: 'Approva {name}', ground: '#15803d' },
  reject: { sign: '✕', spoken: 'Rifiuta {name}', ground: '#b91c1c' },
  remove: { spoken: 'Rimuovi {name}', ground: '#4b5563' },
};

function detailOf({ userId, status, vehicleType, roleEnabled }: DriverView): string[] {
  if (status === 'pending') {
    if (!userId) return ['Profilo importato senza account collegato'];
    return [vehicleType ? vehicleLabel[vehicleType] : 'Veicolo non specificato'];
  }
  const label = driverStatusLabel[status];
  if (!userId) return [label, 'Da collegare · profilo importato'];
  return status === 'approved' && !roleEnabled ? [label, 'Ruolo disabilitato'] : [label];
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  badge: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  vehicle: { fontSize: 22 },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  decision: {
    alignItems: 'center',
    borderRadius: radius.round,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  sign: { color: '#ffffff', fontSize: 18, fontWeight: '800' },
  off: { opacity: 0.4 },
});
