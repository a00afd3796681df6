import { Card, Heading } from '#/ui/Card';
import { type FigureContent, Figures } from '#/ui/Figures';
import { StyleSheet, Text } from '#/ui/kit';
import { colours, font, prose } from '#/ui/theme';

/** What a point costs, and what becomes of it. */
export function CoinPricing() {
  return (
    <>
      <Heading isPart message="Pricing Nubix" />
      <Figures figures={prices} />
    </>
  );
}

const prices: FigureContent[] = [
  { caption: 'Prezzo vendita', value: '€0,01', note: 'per NB (netto)', colour: colours.good },
  { caption: 'Con IVA 21%', value: '€0,0121', note: 'per NB' },
  { caption: 'Ritorno al PV', value: '65%', note: 'dopo riscatto', colour: colours.accentText },
  { caption: 'Bruciati', value: '35%', note: 'costo circuito', colour: colours.accentText },
];

/** How points go round, from the store that buys them to the store that takes them back. */
export function CoinCycle() {
  return (
    <>
      <Card title="Ciclo NB sostenibile">
        {steps.map((step) => (
          <Text key={step} message={step} style={prose} />
        ))}
        <Text message="I PV devono ricaricare regolarmente = ricavi ricorrenti!" style={styles.gain} />
      </Card>
      <Card title="Cashout Promoter">
        <Text
          message="I promoter con eccesso di NB possono venderli a €0,005/NB (50%) all’admin o ai PV. Questo incentiva l’uso nel circuito invece del cashout."
          style={prose}
        />
      </Card>
    </>
  );
}

const steps = [
  '• PV compra: 100 NB a €1,00 + IVA',
  '• Cliente usa: 100 NB (sconto €1,00)',
  '• PV riceve: 65 NB (35% bruciati)',
  '• Ciclo ripete: NB diminuiscono ogni uso',
];

const styles = StyleSheet.create({ gain: { color: colours.good, fontSize: font.body, fontWeight: '700' } });
