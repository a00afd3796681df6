import { money } from '#/core/formats/money';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import type { OrderLine } from '../service/pricing';
import { shopColors, shopTones } from './shopColors';
import { shopStyles } from './shopStyles';

type Props = {
  lines: OrderLine[];
  /** Close together, with a rule before each in place of a ground of its own. */
  ruled?: boolean;
};

/** What was ordered, line by line. */
export function OrderLines({ lines, ruled = false }: Props) {
  return (
    <View style={!ruled && styles.lines}>
      {lines.map((line, place) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a placed order keeps its lines and their order
        <View key={place} style={[styles.line, ruled ? styles.ruled : styles.grounded]}>
          <View style={styles.copy}>
            <Written style={styles.name}>{`${line.quantity}× ${line.name}`}</Written>
            <Details line={line} />
          </View>
          <Text style={shopStyles.linePrice}>{money(line.totalMinor)}</Text>
        </View>
      ))}
    </View>
  );
}

function Details({ line: { size, added, removed, notes } }: { line: OrderLine }) {
  const { t } = useAppPreferences();
  // The service's lines come unchecked.
  const parts = [
    size,
    added?.length > 0 && `+ ${added.join(', ')}`,
    removed?.length > 0 && `${t('Senza')} ${removed.join(', ')}`,
    notes,
  ].filter(Boolean);
  return parts.length > 0 ? <Written style={shopStyles.muted}>{parts.join(' · ')}</Written> : null;
}

const styles = StyleSheet.create({
  line: { alignItems: 'center', flexDirection: 'row', gap: 12 },
  grounded: {
    backgroundColor: shopTones.row,
    borderRadius: 18,
    paddingHorizontal: 14,
    paddingVertical: 12,
  },
  ruled: { borderTopColor: shopColors.border, borderTopWidth: 1, paddingVertical: 6 },
  name: { color: shopColors.text, fontSize: 15, fontWeight: '700', lineHeight: 20 },
  lines: { gap: 8 },
  copy: { flex: 1, gap: 2 },
});
