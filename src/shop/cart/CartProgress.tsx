import { money } from '#/core/formats/money';
import { StyleSheet, Text, View } from '#/ui/kit';
import { InkIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import { shopCard, shopStyles } from '../look/shopStyles';
import type { CartProgressRecord } from '../service/orderPoints';

type Props = {
  value: CartProgressRecord;
  /** The strip above the cart's bar, which vanishes once the target is reached. */
  compact?: boolean;
};

/** How far a cart is from doubling its points. */
export function CartProgress({ value, compact = false }: Props) {
  if (compact) return value.reached ? null : <Strip value={value} />;
  return value.reached ? <Reached /> : <Missing value={value} />;
}

const thresholdLabel = ({ source }: CartProgressRecord) =>
  source === 'personal' ? 'La tua soglia punti doppi' : 'Soglia punti doppi';

function Strip({ value }: { value: CartProgressRecord }) {
  return (
    <View style={styles.strip}>
      <InkIcon color={shopColors.red} name="sparkles" size={20} />
      <View style={styles.copy}>
        <Text style={styles.call}>
          <Text
            message="Aggiungi {amount} e guadagni"
            style={styles.call}
            values={{ amount: money(value.remainingMinor) }}
          />
          {[' ']}
          <Text message="PUNTI DOPPI!" style={styles.strong} />
        </Text>
        <Text style={styles.small}>{[thresholdLabel(value), ': ', money(value.targetMinor)]}</Text>
        <Bar height={6} value={value} />
      </View>
      <InkIcon name="gift" size={20} />
    </View>
  );
}

function Reached() {
  return (
    <View style={styles.card}>
      <InkIcon color={shopTones.earned} name="sparkles" size={24} />
      <View style={styles.copy}>
        <Text message="PUNTI DOPPI SBLOCCATI!" style={styles.title} />
        <Text
          message="Complimenti! Guadagnerai il doppio dei Nubix su questo ordine!"
          style={shopStyles.description}
        />
      </View>
    </View>
  );
}

function Missing({ value }: { value: CartProgressRecord }) {
  const threshold =
    value.source === 'personal' ? 'La tua soglia, calcolata sulla tua spesa media' : 'Soglia punti doppi';
  return (
    <View style={styles.card}>
      <View style={styles.badge}>
        <InkIcon color={shopColors.red} name="sparkles" />
      </View>
      <View style={styles.copy}>
        <Text message="Quasi al traguardo!" style={styles.almost} />
        <Text style={shopStyles.description}>
          {['Aggiungi solo ']}
          <Text style={styles.strong}>{money(value.remainingMinor)}</Text>
          {[' per ottenere ']}
          <Text message="PUNTI DOPPI" style={styles.strong} />
          {[" su tutto l'ordine!"]}
        </Text>
        <Text style={styles.threshold}>{[threshold, ': ', money(value.targetMinor)]}</Text>
        <Bar height={8} value={value} />
      </View>
    </View>
  );
}

function Bar({ value, height }: { value: CartProgressRecord; height: number }) {
  const percent = value.progressBps / 100;
  const color = percent >= 80 ? '#13bd90' : shopColors.red;
  return (
    <View
      accessibilityLabel={thresholdLabel(value)}
      accessibilityRole="progressbar"
      accessibilityValue={{ min: 0, max: 100, now: Math.floor(percent) }}
      accessible
      style={[styles.track, { height }]}
    >
      <View style={[styles.fill, { backgroundColor: color, width: `${percent}%` }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  strip: {
    alignItems: 'center',
    backgroundColor: shopColors.card,
    flexDirection: 'row',
    gap: 12,
    paddingHorizontal: 18,
    paddingVertical: 10,
  },
  card: {
    alignItems: 'center',
    ...shopCard,
    borderRadius: 20,
    flexDirection: 'row',
    gap: 14,
    padding: 16,
  },
  badge: {
    alignItems: 'center',
    backgroundColor: '#2a1520',
    borderRadius: 22,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  copy: { flex: 1, gap: 3 },
  call: { color: shopColors.text, fontSize: 14, fontWeight: '500' },
  strong: { color: shopColors.text, fontWeight: '700' },
  small: { color: shopColors.muted, fontSize: 11 },
  title: { color: shopColors.text, fontSize: 18, fontWeight: '700' },
  almost: { color: shopColors.text, fontSize: 16, fontWeight: '700' },
  threshold: { color: shopColors.muted, fontSize: 12 },
  track: { backgroundColor: shopTones.inner, borderRadius: 999, marginTop: 4, overflow: 'hidden' },
  fill: { borderRadius: 999, height: '100%' },
});
