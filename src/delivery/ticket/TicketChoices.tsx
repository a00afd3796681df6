import { Chip } from '#/ui/Chip';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, smallPrint, solid, space } from '#/ui/theme';
import type { TicketForm } from './runForm';

type PayProps = { pay: TicketForm['pay']; disabled: boolean; onPick(pay: TicketForm['pay']): void };

const ways = [
  { pay: 'cash', message: 'Cash', icon: 'Wallet' },
  { pay: 'pos', message: 'POS/QR', icon: 'QR' },
  { pay: 'already_paid', message: 'Pagato', icon: 'CheckCircle' },
] as const;

/** How the customer pays. */
export function PayChoice({ pay, disabled, onPick }: PayProps) {
  return (
    <View accessibilityRole="radiogroup" style={styles.group}>
      <Text message="Come si paga" style={styles.title} />
      <View style={styles.ways}>
        {ways.map((way) => {
          const isChosen = way.pay === pay;
          const ink = isChosen ? '#ffffff' : colours.text;
          return (
            <Pressable
              accessibilityRole="radio"
              accessibilityState={{ checked: isChosen, disabled }}
              disabled={disabled}
              key={way.pay}
              onPress={() => onPick(way.pay)}
              style={[styles.way, isChosen && styles.chosen, disabled && styles.off]}
            >
              <ShellIcon color={ink} name={way.icon} size={20} />
              <Text message={way.message} numberOfLines={1} style={[styles.wayName, { color: ink }]} />
            </Pressable>
          );
        })}
      </View>
    </View>
  );
}

export type TicketDriver = { id: string; name: string; online: boolean };

type DriverProps = {
  drivers: TicketDriver[];
  /** "" for the first who is free. */
  chosen: string;
  disabled: boolean;
  onPick(driver: string): void;
};

export function DriverChoice({ drivers, chosen, disabled, onPick }: DriverProps) {
  return (
    <View style={styles.group}>
      <Text message="Driver" style={styles.title} />
      {drivers.length === 0 ? (
        <Text
          message="Nessun driver approvato per questo negozio: il ticket resta in bacheca e lo prende il primo driver disponibile."
          style={smallPrint}
        />
      ) : (
        <View style={styles.drivers}>
          <Chip
            disabled={disabled}
            message="Primo disponibile"
            onPress={() => onPick('')}
            selected={chosen === ''}
          />
          {drivers.map(({ id, name, online }) => (
            <Chip
              disabled={disabled}
              key={id}
              onPress={() => onPick(id)}
              selected={chosen === id}
              spoken={name}
            >
              {/* biome-ignore lint/complexity/noUselessFragments: a person's name is not translated */}
              <>
                <Text style={{ color: online ? '#34d399' : '#9ca3af' }}>{'● '}</Text>
                {name}
              </>
            </Chip>
          ))}
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.s },
  title: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
  ways: { flexDirection: 'row', gap: space.s },
  way: {
    alignItems: 'center',
    ...quietGround,
    borderRadius: radius.medium,
    flex: 1,
    gap: space.xs,
    justifyContent: 'center',
    minHeight: 64,
    padding: space.s,
  },
  chosen: solid(colours.accent),
  wayName: { fontSize: font.small, fontWeight: '700' },
  off: { opacity: 0.5 },
  drivers: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
