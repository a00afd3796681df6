import { useState } from 'react';
import { money } from '#/core/formats/money';
import { useStore } from '#/core/screen/store';
import { toggleChoice } from '#/core/toggleChoice';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { FullPage } from '#/ui/FullPage';
import { ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { newLine } from '../cart/cart';
import { linePrice } from '../cart/cartPrice';
import { CatalogProductImage } from '../look/photos';
import { ShopButton } from '../look/ShopButton';
import { ShopChip } from '../look/ShopChip';
import { ShopField } from '../look/ShopField';
import { useShop } from '../panel/useShop';
import { type CartLine, type CatalogItem, offMenu, removableIngredients, toppings } from '../service/pricing';

type Props = {
  item: CatalogItem;
  /** The menu that the item is priced from. */
  catalogItems: CatalogItem[];
  /** What is on sale holds for this day. */
  today: Date;
  /** The line being changed; without it a new one. */
  line?: CartLine;
  /** False while the host hides the panel; what was chosen stays. */
  visible?: boolean;
  onClose(): void;
  onSave(line: CartLine): void;
};

const inCents = (euros: number) => money(Math.round(euros * 100));

/** A mark before some names is the store's own: it stays in the order, not among the choices. */
const withoutMark = (name: string) => String(name).replace(/^#/, '');

/** What was chosen before the menu changed is still there to be taken off. */
const withChosen = (offered: string[], chosen: string[]) => [...new Set([...offered, ...chosen])];

/** One dish as the customer wants it. */
export function ItemEditor({ item, catalogItems, today, line, visible = true, onClose, onSave }: Props) {
  const { t } = useAppPreferences();
  const [chosen, setChoice] = useState(() => line ?? newLine(item));
  const choice = item.sizes?.length ? chosen : { ...chosen, size: null };
  const change = (changes: Partial<CartLine>) => setChoice((now) => ({ ...now, ...changes }));
  const price = linePrice(catalogItems, item.punto_vendita_id, choice, today);
  const gone = offMenu(choice, item);
  return (
    <FullPage onClose={onClose} visible={visible}>
      <View style={styles.head}>
        <Written accessibilityRole="header" style={styles.name}>
          {item.name}
        </Written>
        <ShopButton label="Chiudi" onPress={onClose} small />
      </View>
      <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
        <CatalogProductImage item={item} style={styles.photo} variant="full" />
        <About item={item} />
        <Sizes chosen={choice.size} item={item} onChoose={(size) => change({ size })} />
        <Names
          chosen={choice.added}
          names={withChosen(toppings(item), choice.added)}
          onToggle={(name) => change({ added: toggleChoice(choice.added, name) })}
          title={filled(t('Aggiunte · {amount} ciascuna'), { amount: inCents(item.topping_price ?? 1.5) })}
        />
        <Names
          chosen={choice.removed}
          names={withChosen(item.promotion ? [] : removableIngredients(item), choice.removed)}
          onToggle={(name) => change({ removed: toggleChoice(choice.removed, name) })}
          title="Senza"
        />
        <ShopField
          accessibilityMessage="Note prodotto"
          maxLength={500}
          multiline
          onChangeText={(notes) => change({ notes })}
          placeholderMessage="Note per questo prodotto"
          value={choice.notes}
        />
      </ScrollView>
      {price === undefined ? (
        <Text accessibilityRole="alert" style={styles.gone}>
          {gone.length > 0
            ? ['Non più disponibile', `: ${gone.map(withoutMark).join(', ')}`]
            : 'Questa scelta non è più disponibile. Cambiala o torna al menu.'}
        </Text>
      ) : null}
      <View style={styles.foot}>
        <Quantity onChange={(quantity) => change({ quantity })} quantity={choice.quantity} />
        <View style={styles.save}>
          <ShopButton
            disabled={!price}
            label={`${t(line ? 'Salva' : 'Aggiungi')} · ${money(price ?? 0)}`}
            onPress={() => onSave(choice)}
            tone="red"
          />
        </View>
      </View>
    </FullPage>
  );
}

/** The dish that the panel's customer is choosing. */
export function EditedItem() {
  const { panel, cart } = useShop();
  const editing = useStore(panel, (now) => now.editing);
  const { items, ready } = useStore(panel, (now) => now.menu);
  const today = useStore(panel, (now) => now.today);
  const active = useStore(panel, (now) => now.active);
  const line = useStore(panel, (now) => now.cart.lines[now.editing?.place ?? -1]);
  if (!editing || !ready) return null;
  const { place } = editing;
  const item = items.find(({ id }) => id === editing.item.id) ?? editing.item;
  return (
    <ItemEditor
      catalogItems={items}
      item={item}
      line={line}
      onClose={cart.closeEditor}
      onSave={(choice) => cart.save(item, choice, place)}
      today={today}
      visible={active}
    />
  );
}

function About({ item: { description, ingredients, allergens } }: { item: CatalogItem }) {
  return (
    <View style={styles.about}>
      {description ? <Written style={styles.text}>{description}</Written> : null}
      {ingredients?.length ? (
        <Written style={styles.text}>{ingredients.map(withoutMark).join(', ')}</Written>
      ) : null}
      <Text style={styles.caption}>
        {[
          'Allergeni',
          ': ',
          allergens?.length ? allergens.join(', ') : 'non dichiarati nel catalogo; chiedi al negozio.',
        ]}
      </Text>
    </View>
  );
}

type SizesProps = { item: CatalogItem; chosen: string | null; onChoose(label: string): void };

function Sizes({ item: { sizes }, chosen, onChoose }: SizesProps) {
  if (!sizes?.length) return null;
  return (
    <View style={styles.group}>
      <Text accessibilityRole="header" message="Formato" style={styles.title} />
      <View style={styles.choices}>
        {sizes.map(({ label, price }) => (
          <ShopChip
            key={label}
            name={`${label} · ${inCents(price)}`}
            onPress={() => onChoose(label)}
            selected={label === chosen}
          />
        ))}
      </View>
    </View>
  );
}

type NamesProps = { title: string; names: string[]; chosen: string[]; onToggle(name: string): void };

function Names({ title, names, chosen, onToggle }: NamesProps) {
  if (names.length === 0) return null;
  return (
    <View style={styles.group}>
      <Text accessibilityRole="header" style={styles.title}>
        {title}
      </Text>
      <View style={styles.choices}>
        {names.map((name) => (
          <ShopChip
            key={name}
            name={withoutMark(name)}
            onPress={() => onToggle(name)}
            selected={chosen.includes(name)}
          />
        ))}
      </View>
    </View>
  );
}

function Quantity({ quantity, onChange }: { quantity: number; onChange(quantity: number): void }) {
  return (
    <View style={styles.quantity}>
      <ShopButton disabled={quantity <= 1} label="−" onPress={() => onChange(quantity - 1)} />
      <Text accessibilityLiveRegion="polite" style={styles.count}>
        {quantity}
      </Text>
      <ShopButton disabled={quantity >= 50} label="+" onPress={() => onChange(quantity + 1)} />
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, padding: space.l },
  name: { color: colours.text, flex: 1, fontSize: font.title, fontWeight: '800' },
  content: { gap: space.l, padding: space.l, paddingTop: 0 },
  photo: { aspectRatio: 16 / 10, borderRadius: radius.large, width: '100%' },
  about: { gap: space.s },
  text: prose,
  caption: smallPrint,
  group: { gap: space.s },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  choices: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  gone: { color: colours.danger, fontSize: font.body, paddingHorizontal: space.l, paddingTop: space.s },
  foot: {
    alignItems: 'center',
    borderTopColor: colours.line,
    borderTopWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    padding: space.l,
  },
  quantity: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  count: {
    color: colours.text,
    fontSize: font.strong,
    fontVariant: ['tabular-nums'],
    fontWeight: '700',
    minWidth: 28,
    textAlign: 'center',
  },
  save: { flex: 1 },
});
