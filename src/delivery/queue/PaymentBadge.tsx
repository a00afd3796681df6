import { memo } from 'react';
import { type Delivery, euros } from '#/drivers/runs/deliveries';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius } from '#/ui/theme';

/** What is still to be collected at the door, and how. */
export const PaymentBadge = memo(function PaymentBadge({ run }: { run: Delivery }) {
  const { icon, colour, message } = badgeOf(run);
  return (
    <View style={[styles.badge, { backgroundColor: `${colour}26`, borderColor: colour }]}>
      <ShellIcon color={colour} name={icon} size={14} />
      <Text
        message={message}
        style={[styles.text, { color: colour }]}
        values={{ amount: euros(run.amount_minor) }}
      />
    </View>
  );
});

const paid = '#22c55e';

function badgeOf({ payment_mode, pos_verified, cash_collected }: Delivery) {
  if (payment_mode === 'already_paid' || (payment_mode === 'pos' && pos_verified))
    return { icon: 'CheckCircle', colour: paid, message: 'Già pagato' };
  if (payment_mode === 'pos') return { icon: 'QR', colour: colours.accentText, message: 'POS {amount}' };
  return payment_mode === 'cash' && cash_collected
    ? { icon: 'Wallet', colour: paid, message: 'Incassato {amount} CASH' }
    : { icon: 'Wallet', colour: '#f59e0b', message: 'Incassa {amount} CASH' };
}

const styles = StyleSheet.create({
  badge: {
    alignItems: 'center',
    alignSelf: 'flex-start',
    borderRadius: radius.round,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 5,
    paddingHorizontal: 9,
    paddingVertical: 4,
  },
  text: { fontSize: font.small, fontWeight: '800' },
});
