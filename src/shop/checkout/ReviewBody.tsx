/*
 * Draws an order's content for a last look: its lines first, then, under a border, pairs of label
 * and value. It keeps no state and works out no price, so each amount is the line's own
 * `totalMinor` put through `money`. Mode, slot and payment pass through `t` on the way, while
 * names, extras, address and notes are handed to `Written` as they come.
 */
import { money } from '#/core/formats/money';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { shopColors, shopTones } from '../look/shopColors';
import type { OrderLine } from '../service/pricing';

type Props = {
  lines: OrderLine[];
  /** How the order reaches its customer. */
  mode: string;
  /**
   * A text for `t`, like `mode` and `slot`.
   */
  payment: string;
  address?: string;
  slot?: string;
  notes?: string;
};

/** An order as it will be sent. */
export function ReviewBody({ lines, mode, address, slot, payment, notes }: Props) {
  const { t } = useAppPreferences();
  // The order here is the order on screen. Facts without a value stay in the list and are skipped
  // when drawn, and `slot && t(slot)` keeps a missing slot from reaching `t`. Labels double as
  // React keys, so no two may be equal.
  const facts: [label: string, value?: string][] = [
    ['Modalità', t(mode)],
    ['Indirizzo', address],
    ['Orario', slot && t(slot)],
    ['Pagamento', t(payment)],
    ['Note', notes],
  ];
  return (
    <>
      <View accessibilityLabel="Articoli" style={styles.lines}>
        {lines.map((line, place) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a reviewed order does not change
          <Line key={place} line={line} />
        ))}
      </View>
      <View style={styles.facts}>
        {facts.map(([label, value]) =>
          value ? (
            <View key={label} style={styles.fact}>
              <Text message={label} style={styles.label} />
              <Written style={styles.value}>{value}</Written>
            </View>
          ) : null,
        )}
      </View>
    </>
  );
}

/**
 * Empty lists and empty notes take up no row. With quantity 2 and two extras "olive" and "funghi",
 * the copy reads "2× " before the name and "+ olive, funghi" below it; each text is cut at one
 * line. The total is shown as given, not multiplied by the quantity here.
 */
function Line({ line: { quantity, name, added, removed, notes, totalMinor } }: { line: OrderLine }) {
  return (
    <View style={styles.line}>
      <View style={styles.copy}>
        <Text numberOfLines={1} style={styles.name}>
          <Text style={styles.quantity}>{[quantity, '× ']}</Text>
          <Written>{name}</Written>
        </Text>
        {added.length > 0 ? (
          <Written numberOfLines={1} style={[styles.detail, styles.added]}>
            {`+ ${added.join(', ')}`}
          </Written>
        ) : null}
        {removed.length > 0 ? (
          <Written numberOfLines={1} style={[styles.detail, styles.removed]}>
            {`− ${removed.join(', ')}`}
          </Written>
        ) : null}
        {notes ? (
          <Written numberOfLines={1} style={[styles.detail, styles.notes]}>
            {`“${notes}”`}
          </Written>
        ) : null}
      </View>
      <Text style={styles.price}>{money(totalMinor)}</Text>
    </View>
  );
}

/**
 * `copy` takes the width that the price leaves, and `flexShrink` lets a long address wrap beside
 * its label.
 */
const styles = StyleSheet.create({
  lines: { gap: 8 },
  line: {
    alignItems: 'center',
    backgroundColor: shopTones.row,
    borderRadius: 12,
    flexDirection: 'row',
    gap: 12,
    paddingHorizontal: 12,
    paddingVertical: 10,
  },
  copy: { flex: 1, gap: 2 },
  name: { color: shopColors.text, fontSize: 14, fontWeight: '600' },
  quantity: { color: shopColors.muted },
  detail: { fontSize: 11 },
  added: { color: shopTones.earned },
  removed: { color: shopColors.red },
  notes: { color: shopColors.muted, fontStyle: 'italic' },
  price: { color: shopColors.text, fontSize: 14, fontVariant: ['tabular-nums'], fontWeight: '700' },
  facts: { borderTopColor: shopColors.border, borderTopWidth: 1, gap: 10, paddingTop: 14 },
  fact: { flexDirection: 'row', gap: 16, justifyContent: 'space-between' },
  label: { color: shopColors.muted, fontSize: 14 },
  value: { color: shopColors.text, flexShrink: 1, fontSize: 14, fontWeight: '500', textAlign: 'right' },
});
