import { money } from '#/core/formats/money';
import { StyleSheet, Text, View } from '#/ui/kit';
import type { OrderLine } from '../menu/pricing';
import { shopStyles } from './shopStyles';

/** What was ordered, line by line. */
export function OrderLines({ lines }: { lines: OrderLine[] }) {
  return (
    <View style={styles.lines}>
      {lines.map((line, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a placed order keeps its lines and their order
        <View key={place} style={shopStyles.orderLine}>
          <View style={styles.copy}>
            <Text style={shopStyles.lineName}>{[line.quantity, '× ', line.name]}</Text>
            <Details line={line} />
          </View>
          <Text style={shopStyles.linePrice}>{money(line.totalMinor)}</Text>
        </View>
      ))}
    </View>
  );
}

function Details({ line: { size, added, removed, notes } }: { line: OrderLine }) {
  // The service's lines come unchecked.
  const parts = [
    size ? [size] : [],
    added?.length > 0 ? ['+ ', added.join(', ')] : [],
    removed?.length > 0 ? ['Senza ', removed.join(', ')] : [],
    notes ? [notes] : [],
  ].filter(({ length }) => length > 0);
  if (parts.length === 0) return null;
  return (
    <Text style={shopStyles.muted}>
      {parts.flatMap((part, place) => (place === 0 ? part : [' · ', ...part]))}
    </Text>
  );
}

const styles = StyleSheet.create({ lines: { gap: 8 }, copy: { flex: 1, gap: 2 } });
