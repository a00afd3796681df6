import type { ReactNode } from 'react';
import { Card as Box, Heading } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { consoleTime } from '../../consoleFormats';
import { Card } from './Card';
import { Columns } from './charts';
import { Lifecycle } from './Lifecycle';
import type { PlatformKpis } from './platformFigures';

export function KeyFigures({ kpis }: { kpis: PlatformKpis }) {
  const { updatedAt, incomplete, anomaly, realtime, today, network, trends, lifecycle } = kpis;
  const hours = today.trend.map(({ hour, value }) => ({ date: `${hour}:00`, value }));
  return (
    <>
      <Text
        message={
          incomplete
            ? 'Aggiornato alle {time} · giorni calcolati su Europa/Bruxelles · alcune fonti non sono leggibili'
            : 'Aggiornato alle {time} · giorni calcolati su Europa/Bruxelles'
        }
        style={smallPrint}
        values={{ time: consoleTime(updatedAt) }}
      />
      {anomaly ? (
        <View accessibilityRole="alert" style={styles.anomaly}>
          <Text message="Attività anomala rilevata" style={styles.title} />
          <Text message="Verifica attività e picchi anomali." style={prose} />
        </View>
      ) : null}
      <Figures title="Attività real-time">
        <Card title="Movimenti 15 min" value={realtime.movements15m} />
        <Card title="Ordini 60 min" value={realtime.ordersLastHour} />
        <Card title="Movimenti 2 ore" value={realtime.movements2h} />
      </Figures>
      <Figures title="Performance oggi">
        <Card change={today.revenueChange} prefix="€ " title="Fatturato oggi" value={today.revenue} />
        <Card change={today.registrationsChange} title="Registrazioni" value={today.registrations} />
        <Card change={today.activationsChange} title="Attivazioni" value={today.activations} />
        <Card change={today.commissionsChange} suffix=" NB" title="Commissioni" value={today.commissions} />
        <Card change={today.conversionChange} suffix="%" title="Conversione" value={today.conversion} />
      </Figures>
      <Box title="Fatturato ultime 12 ore">
        <Columns data={hours} series={[{ key: 'value', label: '€', colour: colours.brand }]} />
      </Box>
      <Figures title="Network live">
        <Card title="PV attivi (2 ore)" value={network.activePv} />
        <Card title="Wallet attivi oggi" value={network.walletsToday} />
        <Card
          change={network.averageOrderChange}
          prefix="€ "
          title="Scontrino medio"
          value={network.averageOrder}
        />
      </Figures>
      <Figures title="Trend critici">
        <Card title="NB accreditati/ora (24 h)" value={trends.nbPerHour} />
        <Card suffix="%" title="Crescita 24 h" value={trends.growth24h} />
      </Figures>
      <Figures title="Ciclo di vita Nubix">
        <Card suffix=" NB" title="NB spesi" value={lifecycle?.spent ?? null} />
        <Card suffix=" NB" title="NB stock PV" value={lifecycle?.stock ?? null} />
        <Card suffix=" NB" title="NB circolazione" value={lifecycle?.circulation ?? null} />
        <Card suffix=" NB" title="NB totali" value={lifecycle?.total ?? null} />
      </Figures>
      <Lifecycle lifecycle={lifecycle} />
    </>
  );
}

function Figures({ title, children }: { title: string; children: ReactNode }) {
  return (
    <>
      <Heading isPart message={title} />
      <View style={styles.figures}>{children}</View>
    </>
  );
}

const styles = StyleSheet.create({
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  anomaly: {
    backgroundColor: colours.card,
    borderColor: '#ef4444',
    borderRadius: radius.large,
    borderWidth: 1,
    gap: space.xs,
    padding: space.l,
  },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
});
