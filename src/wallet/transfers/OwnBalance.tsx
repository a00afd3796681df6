import { grouped } from '#/core/formats/money';
import { StyleSheet, Text, View } from '#/ui/kit';
import { PersonalQR } from '#/ui/qr/PersonalQR';
import { colours, font, radius, space } from '#/ui/theme';
import type { TransferAccount } from './transfers';

/** What can be sent, and the code by which others send points to this member. */
export function OwnBalance({ memberId, balancePoints }: TransferAccount) {
  return (
    <View style={styles.row}>
      <Text style={styles.balance}>Disponibili: {grouped(BigInt(balancePoints))} punti</Text>
      <PersonalQR compact memberId={memberId} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.m,
    padding: space.m,
    paddingLeft: space.l,
  },
  balance: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '700', lineHeight: 24 },
});
