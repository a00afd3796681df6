import type { ReactNode } from 'react';
import Svg, { Circle } from 'react-native-svg';
import type { ReadyNetwork } from '#/member/networkFormat';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { PointsNotice } from '#/ui/PointsNotice';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { networkChartRatio, networkPoints } from '../networkPoints';
import { earningTones } from './earningTones';
import { MonthlyTrend } from './MonthlyTrend';

type Props = { data: Pick<ReadyNetwork, 'earnings' | 'monthlyEarnings'> };

/** What the member has earned by purchases and by the network: in all, and month by month. */
export function NetworkEarnings({ data: { earnings, monthlyEarnings = [] } }: Props) {
  const { cashback, commission } = earnings;
  const total = String(BigInt(cashback) + BigInt(commission));
  return (
    <>
      <Card>
        <PointsNotice />
        <View style={styles.head}>
          <View style={styles.copy}>
            <Text message="CASHBACK E COMMISSIONI" style={styles.caption} />
            <View style={styles.sum}>
              <Text style={styles.total}>{networkPoints(total)}</Text>
              <Text style={styles.unit}>NB</Text>
            </View>
            <Text message="Accrediti registrati in ZEFO" style={smallPrint} />
          </View>
          {total === '0' ? null : <Ring share={networkChartRatio(cashback, total)} />}
        </View>
        <EarningRow points={cashback} title="Cashback Personale" tone={earningTones.cashback} />
        <EarningRow points={commission} title="Commissioni Network" tone={earningTones.commission} />
        <Row title="Bonus e risultati" tone={earningTones.bonus}>
          <Text message="Non disponibile" style={smallPrint} />
        </Row>
        <Text
          message="Il totale storico completo, comprensivo di altri premi, non è ancora disponibile. Saldo e utilizzi sono nel Wallet."
          style={smallPrint}
        />
      </Card>
      {monthlyEarnings.length > 0 ? <MonthlyTrend months={monthlyEarnings} /> : null}
    </>
  );
}

const ring = { cx: 44, cy: 44, r: 32, fill: 'none', strokeWidth: 12 };
const circumference = 2 * Math.PI * ring.r;

/** The cashback's share, from the top clockwise over the commissions. */
function Ring({ share }: { share: number }) {
  return (
    <View accessibilityMessage="Ripartizione cashback e commissioni" accessibilityRole="image" accessible>
      <Svg height={88} width={88}>
        <Circle {...ring} stroke={earningTones.commission} />
        <Circle
          {...ring}
          stroke={earningTones.cashback}
          strokeDasharray={[circumference * share, circumference]}
          transform={`rotate(-90 ${ring.cx} ${ring.cy})`}
        />
      </Svg>
    </View>
  );
}

function EarningRow({ title, points, tone }: { title: string; points: string; tone: string }) {
  return (
    <Row title={title} tone={tone}>
      <Text selectable style={styles.points}>{`${networkPoints(points)} NB`}</Text>
    </Row>
  );
}

function Row({ title, tone, children }: { title: string; tone: string; children: ReactNode }) {
  return (
    <View style={styles.row}>
      <View style={[styles.dot, { backgroundColor: tone }]} />
      <Text message={title} style={styles.title} />
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  copy: { flex: 1, gap: space.xs },
  caption: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.4 },
  sum: { alignItems: 'baseline', flexDirection: 'row', gap: space.xs },
  total: { color: colours.text, flexShrink: 1, fontSize: font.hero, fontWeight: '800', minWidth: 0 },
  unit: { color: colours.muted, fontSize: font.small, fontWeight: '700' },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  dot: { borderRadius: 5, height: 10, width: 10 },
  title: { color: colours.text, flexGrow: 1, fontSize: font.body },
  points: {
    color: colours.text,
    flexShrink: 1,
    fontSize: font.body,
    fontWeight: '700',
    minWidth: 0,
    textAlign: 'right',
  },
});
