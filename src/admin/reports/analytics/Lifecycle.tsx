import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, View } from '#/ui/kit';
import { colours, font, radius } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { Columns } from './charts';
import type { PlatformKpis } from './platformFigures';

type Known = NonNullable<PlatformKpis['lifecycle']>;

/** Where the circuit's points are, and how that has changed. */
export function Lifecycle({ lifecycle }: Pick<PlatformKpis, 'lifecycle'>) {
  return (
    <>
      {lifecycle?.total ? <Distribution lifecycle={lifecycle} total={lifecycle.total} /> : null}
      <Card title="Evoluzione NB (ultimi 30 giorni)">
        <Columns
          data={lifecycle?.timeline ?? []}
          series={[
            { key: 'sold', label: 'Venduti ai PV', colour: '#23c483' },
            { key: 'spent', label: 'Spesi', colour: colours.brand },
            { key: 'circulation', label: 'In circolazione', colour: '#7f8796' },
          ]}
        />
      </Card>
    </>
  );
}

function Distribution({ lifecycle, total }: { lifecycle: Known; total: number }) {
  const { t } = useAppPreferences();
  const parts = [
    { label: 'Spesi', value: lifecycle.spent, colour: colours.brand },
    { label: 'Stock PV', value: lifecycle.stock, colour: '#7f8796' },
    { label: 'Circolazione', value: lifecycle.circulation, colour: '#23c483' },
  ];
  const told = (value: number | null, label: string) =>
    `${(((value ?? 0) / total) * 100).toFixed(1)}% ${t(label)}`;
  return (
    <Card title="Distribuzione NB">
      <View style={styles.bar}>
        {parts.map(({ label, value, colour }) => (
          <View key={label} style={{ backgroundColor: colour, flex: value || 0.0001 }} />
        ))}
      </View>
      {parts.map(({ label, value, colour }) => (
        <Written key={label} style={[styles.part, { color: colour }]}>
          {told(value, label)}
        </Written>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  bar: { borderRadius: radius.small, flexDirection: 'row', gap: 1, height: 14, overflow: 'hidden' },
  part: { fontSize: font.small, fontWeight: '700' },
});
