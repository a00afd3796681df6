import { counted } from '#/i18n/filled';
import type { NetworkDashboard } from '#/member/networkFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { IconHeading } from '#/ui/IconHeading';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { networkPeopleStats } from '#/wallet/networkFigures';
import { Bar } from './Bar';
import { CareerPath } from './CareerPath';

const levelTones = [colours.brand, '#23c483', '#e0b45a', '#7f8796', '#a8283f'];

type Props = { data: NetworkDashboard };

/** How many people the member's network has, on which levels, and how far the member's career has come. */
export function NetworkStatsPanel({ data }: Props) {
  return (
    <>
      <People data={data} />
      <CareerPath data={data} />
    </>
  );
}

function People({ data }: Props) {
  const { total, currentActive } = networkPeopleStats(data);
  const inactive = data.matrix.filter(({ status }) => status === 'inactive').length;
  return (
    <Card>
      <IconHeading icon="NetworkGraph" message="Statistiche Rete" />
      <Figures
        figures={[
          { caption: 'RETE TOTALE', value: total ?? '—' },
          { caption: 'ATTIVI NEI 5 LIVELLI', value: currentActive, colour: '#23c483' },
          { caption: 'VOLUME RETE', value: '—' },
          { caption: 'INATTIVI NEI 5 LIVELLI', value: inactive, colour: colours.brand },
        ]}
        size="hero"
      />
      <Text message="Il volume generato dalla rete non è ancora disponibile." style={smallPrint} />
      <Distribution levels={data.levels} />
    </Card>
  );
}

function Distribution({ levels }: { levels: number[] }) {
  const { t } = useAppPreferences();
  const largest = Math.max(1, ...levels);
  const label = (level: number, count: number) =>
    counted(t, 'Livello {level}: {count} persone su {places} posizioni', count, {
      level,
      places: 5 ** level,
    });
  return (
    <View style={styles.box}>
      <Text message="DISTRIBUZIONE PER LIVELLO" style={styles.caption} />
      {levels.map((count, i) => (
        <View accessibilityLabel={label(i + 1, count)} accessible key={levelTones[i]} style={styles.level}>
          <Text message="Liv {level}" style={styles.levelName} values={{ level: i + 1 }} />
          <View style={styles.bar}>
            <Bar percent={(count / largest) * 100} tone={levelTones[i] as string} />
          </View>
          <Text style={styles.count}>{String(count)}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  caption: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.4 },
  box: { backgroundColor: colours.raised, borderRadius: radius.medium, gap: space.s, padding: space.m },
  level: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  levelName: { color: colours.text, fontSize: font.small, fontWeight: '700', minWidth: 40 },
  bar: { flex: 1 },
  count: { color: colours.text, fontSize: font.small, fontWeight: '700', minWidth: 34, textAlign: 'right' },
});
