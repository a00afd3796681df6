import { appLocale } from '#/core/formats/locale';
import type { WalletMovement } from '#/member/memberFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';
import { walletLongDate } from '../movementDates';
import { walletDetailLabel, walletSource } from '../movements';
import { networkPoints } from '../networkPoints';
import { nbValue } from '../points';
import { Fact } from './Fact';

export function AmountCard({ movement }: { movement: WalletMovement }) {
  const { kind, direction, points } = movement;
  const isGain = direction === 'credit';
  const color = isGain ? '#34d399' : colours.brand;
  return (
    <Card>
      <View style={styles.amount}>
        <View style={styles.figures}>
          <Text message={walletDetailLabel(kind)} style={styles.kind} />
          <Text style={[styles.points, { color }]}>
            {isGain ? '+' : '-'}
            {networkPoints(points)} NB
          </Text>
          <Text style={styles.kind}>{nbValue(points, appLocale())}</Text>
        </View>
        <Text
          message={isGain ? 'Entrata' : 'Uscita'}
          style={[styles.badge, { backgroundColor: `${color}26`, color }]}
        />
      </View>
    </Card>
  );
}

export function OriginCard({ movement }: { movement: WalletMovement }) {
  const { t } = useAppPreferences();
  const { merchantName, createdAt } = movement;
  return (
    <Card>
      <Fact label="Persona / origine" value={walletSource(movement, t)} />
      <Fact label="Quando" value={walletLongDate(createdAt, t) || t('Data non disponibile')} />
      {merchantName ? <Fact label="Punto vendita" value={merchantName} /> : null}
    </Card>
  );
}

const styles = StyleSheet.create({
  amount: { alignItems: 'flex-start', flexDirection: 'row', gap: space.m },
  figures: { flex: 1, gap: space.xs },
  kind: { color: colours.muted, fontSize: font.body },
  points: { fontSize: font.hero, fontVariant: ['tabular-nums'], fontWeight: '800' },
  badge: {
    borderRadius: radius.small,
    fontSize: font.small,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: 10,
    paddingVertical: 5,
  },
});
