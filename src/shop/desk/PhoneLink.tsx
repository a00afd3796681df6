import { openLink } from '#/platform/links';
import { Pressable, StyleSheet, Text } from '#/ui/kit';
import { InkIcon } from '../look/ShopIcon';
import { orderContactNumber, type ShopOrder } from '../service/shopOrder';

type Props = {
  order: ShopOrder;
  /** What a screen reader says. */
  spoken: string;
  /** Stands before the number, in a row of text instead of a chip. */
  label?: string;
};

/** Calls the customer of an order that has a number. */
export function PhoneLink({ order, spoken, label }: Props) {
  const number = orderContactNumber(order);
  if (!number) return null;
  return (
    <Pressable
      accessibilityMessage={spoken}
      accessibilityRole="link"
      // A tablet on the counter may have nothing to call with.
      onPress={() => void openLink(`tel:${number}`).catch(() => {})}
      style={({ pressed }) => [styles.link, !label && styles.chip, pressed && styles.pressed]}
    >
      <InkIcon color={label ? styles.text.color : styles.chipText.color} name="phone" size={20} />
      <Text style={label ? styles.text : styles.chipText}>{label ? [label, ': ', number] : number}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  link: { alignItems: 'center', alignSelf: 'flex-start', flexDirection: 'row', gap: 8, minHeight: 48 },
  chip: { backgroundColor: '#2861ee', borderRadius: 999, paddingHorizontal: 10 },
  pressed: { opacity: 0.7 },
  chipText: { color: '#ffffff', fontSize: 15, fontWeight: '800' },
  text: { color: '#7fb2ff', fontSize: 15, fontWeight: '700' },
});
