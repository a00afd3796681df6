import { LinearGradient } from 'expo-linear-gradient';
import type { ReactNode } from 'react';
import { appLocale } from '#/core/formats/locale';
import { grouped } from '#/core/formats/money';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { IconButton } from '#/ui/IconButton';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { nbValue } from '../points';
import { type Trend, trendColor } from './lastBalance';
import { useTrend } from './useTrend';

type Props = {
  /** Whose balance it is. */
  actor: string;
  balance: bigint;
  ready: boolean;
  held: bigint;
  available: bigint;
  busy: boolean;
  onRefresh(): void;
  children: ReactNode;
};

/** The balance, and for a while by how much it has changed. */
export function WalletLiveCard(props: Props) {
  const { actor, balance, ready, held, available, busy, onRefresh, children } = props;
  const { t } = useAppPreferences();
  const trend = useTrend(actor, balance, ready);
  const color = trend.direction === 'same' ? undefined : trendColor(trend.direction);
  return (
    <View style={[styles.card, color ? { borderColor: color } : null]}>
      <LinearGradient
        colors={['transparent', `${color ?? colours.info}33`]}
        pointerEvents="none"
        style={styles.glow}
      />
      <View style={styles.head}>
        <Text message="SALDO" style={styles.caption} />
        <IconButton
          colour={colours.muted}
          disabled={busy}
          icon="Refresh"
          message="Aggiorna saldo"
          onPress={onRefresh}
          size={18}
          style={styles.refresh}
        />
      </View>
      <View
        accessibilityLabel={
          ready ? filled(t('Saldo {points} NB'), { points: `${balance}` }) : t('Saldo non disponibile')
        }
        accessibilityValue={{ text: changeText(trend) }}
        accessible
        style={styles.amount}
      >
        <Text adjustsFontSizeToFit numberOfLines={1} style={[styles.points, color ? { color } : null]}>
          {ready ? grouped(balance) : '—'}
        </Text>
        <Text style={styles.unit}>NB</Text>
        {color ? <Change color={color} trend={trend} /> : null}
      </View>
      <Text
        message={ready ? (held > none ? worthAndHeld : worth) : 'Wallet non attivo'}
        style={smallPrint}
        values={{ value: nbValue(balance, appLocale()), available: `${available}`, held: `${held}` }}
      />
      {children}
    </View>
  );
}

const none = 0n;
const worth = '{value} di sconto';
const worthAndHeld = '{value} di sconto · {available} disponibili, {held} prenotati';

function changeText({ direction, delta }: Trend): string {
  return direction === 'same' ? '' : `${direction === 'up' ? '+' : '−'}${grouped(delta)} NB`;
}

function Change({ trend, color }: { trend: Trend; color: string }) {
  return (
    <View style={[styles.change, { backgroundColor: `${color}26` }]}>
      <ShellIcon color={color} name={trend.direction === 'up' ? 'TrendingUp' : 'TrendingDown'} size={14} />
      <Text style={[styles.delta, { color }]}>{changeText(trend)}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.large,
    borderWidth: 1,
    gap: space.s,
    overflow: 'hidden',
    padding: space.l,
  },
  glow: { bottom: 0, height: '60%', left: 0, position: 'absolute', right: 0 },
  head: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between' },
  caption: { color: colours.muted, fontSize: font.small, fontWeight: '800', letterSpacing: 1 },
  refresh: { marginRight: -space.s, marginVertical: -space.s },
  amount: { alignItems: 'center', columnGap: space.s, flexDirection: 'row', flexWrap: 'wrap' },
  points: {
    color: colours.text,
    flexShrink: 1,
    fontSize: 40,
    fontVariant: ['tabular-nums'],
    fontWeight: '800',
  },
  unit: { color: colours.muted, fontSize: font.strong, fontWeight: '700' },
  change: {
    alignItems: 'center',
    borderRadius: radius.round,
    flexDirection: 'row',
    gap: space.xs,
    paddingHorizontal: 10,
    paddingVertical: 5,
  },
  delta: { fontSize: font.small, fontWeight: '800' },
});
