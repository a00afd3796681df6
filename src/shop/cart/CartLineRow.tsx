import { money } from '#/core/formats/money';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { CatalogProductImage } from '../look/photos';
import { InkIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import type { ShopIconName } from '../look/shopIconPaths';
import { shopCard, shopStyles } from '../look/shopStyles';
import type { CatalogItem } from '../service/pricing';

type Props = {
  /** For the photo alone; a line may outlive its item. */
  item?: CatalogItem;
  name: string;
  priceMinor?: number;
  /** It can't be ordered as it is any more, because of these choices; of none, when it is gone itself. */
  gone?: string[];
  size?: string | null;
  added: string[];
  removed: string[];
  notes: string;
  quantity: number;
  editable: boolean;
  canIncrease: boolean;
  onMinus(): void;
  onPlus(): void;
  onEdit?(): void;
};

/** A line of the cart. */
export function CartLineRow(props: Props) {
  const { item, name, priceMinor, gone, size, added, removed, notes, onEdit, ...amount } = props;
  return (
    <View style={[styles.line, gone && styles.gone]}>
      {item?.image_url ? <CatalogProductImage item={item} style={styles.photo} /> : null}
      <View style={styles.copy}>
        <Written style={styles.name}>{name}</Written>
        {size ? <Written style={shopStyles.muted}>{size}</Written> : null}
        {added.length > 0 ? <Written style={styles.added}>{`+ ${added.join(', ')}`}</Written> : null}
        {removed.length > 0 ? <Written style={styles.removed}>{`- ${removed.join(', ')}`}</Written> : null}
        {notes ? <Written style={styles.notes}>{`"${notes}"`}</Written> : null}
        {gone ? (
          <Text style={styles.removed}>
            {['Non più disponibile', gone.length > 0 ? `: ${gone.join(', ')}` : '']}
          </Text>
        ) : null}
        <View style={styles.price}>
          {priceMinor === undefined ? null : <Text style={shopStyles.linePrice}>{money(priceMinor)}</Text>}
          {onEdit && amount.editable ? (
            <View style={styles.edit}>
              <IconButton icon="edit" label="Modifica" onPress={onEdit} />
            </View>
          ) : null}
        </View>
      </View>
      <Quantity {...amount} />
    </View>
  );
}

type QuantityProps = Pick<Props, 'quantity' | 'editable' | 'canIncrease' | 'onMinus' | 'onPlus'>;

function Quantity({ quantity, editable, canIncrease, onMinus, onPlus }: QuantityProps) {
  if (!editable) return <Text style={shopStyles.muted}>{['×', quantity]}</Text>;
  return (
    <View style={styles.stepper}>
      <IconButton icon="minus" label="Diminuisci quantità" onPress={onMinus} />
      <Text accessibilityLiveRegion="polite" style={styles.quantity}>
        {quantity}
      </Text>
      <IconButton disabled={!canIncrease} icon="plus" label="Aumenta quantità" onPress={onPlus} />
    </View>
  );
}

type IconButtonProps = { icon: ShopIconName; label: string; disabled?: boolean; onPress(): void };

function IconButton({ icon, label, disabled = false, onPress }: IconButtonProps) {
  return (
    <Pressable
      accessibilityLabel={label}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={4}
      onPress={onPress}
      style={({ pressed }) => [styles.iconButton, pressed && styles.pressed, disabled && styles.off]}
    >
      <InkIcon name={icon} size={18} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: {
    ...shopCard,
    borderRadius: 18,
    flexDirection: 'row',
    gap: 12,
    padding: 12,
  },
  gone: { borderColor: shopColors.red },
  photo: { backgroundColor: shopTones.inner, borderRadius: 12, height: 64, width: 64 },
  copy: { flex: 1, gap: 3 },
  name: { color: shopColors.text, fontSize: 16, fontWeight: '700', lineHeight: 21 },
  added: { color: shopTones.earned, fontSize: 13, lineHeight: 18 },
  removed: { color: shopColors.red, fontSize: 13, lineHeight: 18 },
  notes: { color: shopColors.muted, fontSize: 13, fontStyle: 'italic', lineHeight: 18 },
  price: { alignItems: 'center', flexDirection: 'row', gap: 4 },
  // As high as the price beside it, whatever a finger needs.
  edit: { marginVertical: -10 },
  stepper: {
    alignItems: 'center',
    alignSelf: 'center',
    backgroundColor: shopTones.inner,
    borderRadius: 999,
    flexDirection: 'row',
  },
  quantity: {
    color: shopColors.text,
    fontSize: 15,
    fontVariant: ['tabular-nums'],
    fontWeight: '700',
    minWidth: 22,
    textAlign: 'center',
  },
  iconButton: { alignItems: 'center', height: 40, justifyContent: 'center', width: 40 },
  pressed: { opacity: 0.6 },
  off: { opacity: 0.45 },
});
