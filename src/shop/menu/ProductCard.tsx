import type { ReactNode } from 'react';
import { money } from '#/core/formats/money';
import { filled, type Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View, type ViewStyle } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { CatalogProductImage } from '../look/photos';
import { ShopButton } from '../look/ShopButton';
import { shopColors, shopTones } from '../look/shopColors';
import { shopCard, shopStyles, tabular } from '../look/shopStyles';
import { type CatalogItem, removableIngredients, toppings } from '../service/pricing';

type Props = {
  item: CatalogItem;
  /** It is in the cart already. */
  selected: boolean;
  /** It was added a moment ago. */
  added: boolean;
  disabled?: boolean;
  /** It stands far below the screen: its photo can wait. */
  isFar?: boolean;
  onAdd(): void;
  onCustomize(): void;
};

/** One item of a store's menu. */
export function ProductCard({ item, selected, added, disabled = false, isFar, ...actions }: Props) {
  const { onAdd, onCustomize } = actions;
  const { t } = useAppPreferences();
  const { name, description } = item;
  const photo = <CatalogProductImage isFar={isFar} item={item} style={styles.photo} />;
  const customize = { disabled, name, onPress: onCustomize };
  const custom = isCustomizable(item);
  const add = (
    <ShopButton
      disabled={disabled}
      icon={added ? 'check' : 'plus'}
      label={added ? 'Aggiunto' : 'Aggiungi'}
      onPress={onAdd}
      small
      spoken={`${t('Aggiungi')} ${name}`}
      tone={added ? 'green' : 'red'}
    />
  );
  return (
    <View style={[styles.card, selected && styles.selected]}>
      <View style={styles.dish}>
        {/* Whoever listens has its name and its buttons beside it. */}
        <View accessibilityElementsHidden aria-hidden importantForAccessibility="no-hide-descendants">
          {custom ? <Customize {...customize}>{photo}</Customize> : photo}
        </View>
        <View style={styles.copy}>
          <View accessible style={styles.about}>
            <View style={styles.head}>
              <Written numberOfLines={2} style={styles.name}>
                {name}
              </Written>
              <Text style={styles.price}>{shownPrice(item, t)}</Text>
            </View>
            {description ? (
              <Written numberOfLines={2} style={shopStyles.description}>
                {description}
              </Written>
            ) : null}
          </View>
          {custom ? null : <View style={styles.add}>{add}</View>}
        </View>
      </View>
      {custom ? (
        <View style={styles.actions}>
          <Customize {...customize} style={styles.custom}>
            <Text message="PERSONALIZZABILE" style={styles.customText} />
          </Customize>
          {add}
        </View>
      ) : null}
    </View>
  );
}

type CustomizeProps = {
  name: string;
  disabled: boolean;
  onPress(): void;
  style?: ViewStyle;
  children: ReactNode;
};

function Customize({ name, disabled, onPress, style, children }: CustomizeProps) {
  return (
    <Pressable
      accessibilityLabel={`Personalizza ${name}`}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      hitSlop={8}
      onPress={onPress}
      style={({ pressed }) => [style, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

const sizesOf = ({ sizes }: CatalogItem) => (Array.isArray(sizes) ? sizes : []);

function isCustomizable(item: CatalogItem): boolean {
  return [sizesOf(item), toppings(item), removableIngredients(item)].some(({ length }) => length > 0);
}

/** An item with sizes starts from its cheapest. */
function shownPrice(item: CatalogItem, t: Translate): string {
  const prices = sizesOf(item).map(({ price }) => price);
  const euros = prices.length > 0 ? Math.min(...prices) : item.base_price;
  const amount = money(Math.round(euros * 100));
  return prices.length > 0 ? filled(t('da {amount}'), { amount }) : amount;
}

const styles = StyleSheet.create({
  card: { ...shopCard, borderRadius: 20, gap: 8, marginBottom: 12, padding: 12 },
  photo: { backgroundColor: shopTones.inner, borderRadius: 14, height: 84, width: 84 },
  copy: { flex: 1, gap: 6 },
  name: { color: shopColors.text, flex: 1, fontSize: 16, fontWeight: '800', lineHeight: 21 },
  price: { ...tabular, color: shopColors.text, fontSize: 15, fontWeight: '800', lineHeight: 21 },
  custom: {
    borderColor: shopColors.border,
    borderRadius: 999,
    borderWidth: 1,
    paddingHorizontal: 9,
    paddingVertical: 5,
  },
  customText: { color: shopColors.muted, fontSize: 12, fontWeight: '700' },
  selected: { borderColor: shopTones.inCart },
  dish: { flexDirection: 'row', gap: 12 },
  about: { gap: 6 },
  head: { alignItems: 'flex-start', flexDirection: 'row', gap: 10 },
  // The chip needs the room under the photo: beside it, both don't fit on a narrow phone.
  actions: { alignItems: 'center', flexDirection: 'row', gap: 8, justifyContent: 'space-between' },
  add: { alignItems: 'flex-end', flexGrow: 1, justifyContent: 'flex-end' },
  pressed: { opacity: 0.7 },
});
