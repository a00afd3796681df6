/*
 * Shows the form for one product, new or existing, and hands a checked product and a photo choice
 * to onSave. Prices, a half-written size and list entries not yet added are kept as text beside
 * the product fields, and are merged in and checked when the form is submitted. A failed check
 * shows a message and saves nothing. The photo lives in its own hook, which reports failures back
 * into the form's single error line and locks the form while a picture is prepared.
 */
import { useState } from 'react';
import { decimalEuros } from '#/core/formats/money';
import { categoryText } from '#/shop/menu/menuItems';
import type { CatalogItem } from '#/shop/service/pricing';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Chip, codeChip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { colours, font, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { CatalogButton } from './CatalogButton';
import type { WithProduct } from './catalogCommand';
import {
  type CatalogPhoto,
  type CatalogProduct,
  catalogMoney,
  catalogProduct,
  productCategories,
} from './catalogue';
import { EditorForm } from './EditorForm';
import { PhotoFields } from './PhotoFields';
import { ProductList, withEntry } from './ProductList';
import { productFields } from './productFields';
import { noSize, SizeFields, withSize, wrongSize } from './SizeFields';
import { useProductPhoto } from './useProductPhoto';

type Props = {
  /** None for a new product. */
  item?: CatalogItem;
  /** What the form held before, when that was not saved. */
  unsaved?: WithProduct;
  /** Nothing can be changed just now. */
  busy: boolean;
  /** Something is under way: the form can't be left either. */
  working?: boolean;
  /**
   * Counts as false when left out, so a caller has to turn photos on.
   */
  imagesEnabled?: boolean;
  /** The photo is absent while it stays as it is, and null when it goes. */
  onSave(product: CatalogProduct, photo?: CatalogPhoto | null): void;
  onClose(): void;
};

/** All that a store says about one of its products. */
export function PVCatalogEditor(props: Props) {
  const { item, unsaved, busy, working = busy, imagesEnabled = false, onSave, onClose } = props;
  // Read once, when the form opens: a later change of item or unsaved doesn't overwrite what is
  // being typed. Unsaved content goes before the stored item.
  const [fields, setFields] = useState(() => unsaved?.product ?? productFields(item));
  // The price is kept as typed, since a half-written number has no value in cents yet. A new
  // product starts empty instead of showing a price of zero; the topping price below does show its
  // default.
  const [price, setPrice] = useState(item || unsaved ? decimalEuros(fields.basePriceMinor) : '');
  const [toppingPrice, setToppingPrice] = useState(decimalEuros(fields.toppingPriceMinor));
  // Text standing in the four list inputs that was not added. It is held here, not in the lists'
  // own components, so that submit can include it.
  const [typed, setTyped] = useState<TypedLists>({});
  const [size, setSize] = useState(noSize);
  const [error, setError] = useState('');
  const photo = useProductPhoto({
    item,
    unsaved,
    imagesEnabled,
    busy,
    // Success clears the line only if it holds the photo message; an error about a size or a price
    // stays. The updater form reads the error as it is when the photo ends, not as it was when the
    // photo was chosen.
    onFailed: (isFailed) => setError((now) => (isFailed ? noPhoto : now === noPhoto ? '' : now)),
  });
  // Everything that would be lost on leaving, including text not yet added. The photo enters as a
  // yes or no: a choice of null, which removes the photo, counts as a change just as a new picture
  // does.
  const form = [fields, price, toppingPrice, typed, size, photo.address, photo.choice !== undefined];
  useUnsaved(form, backLevel.page, !working, unsaved !== undefined);
  // A photo in preparation locks the inputs and the saving, but not the way out: EditorForm gets
  // working, not this.
  const locked = busy || photo.preparing;
  // Merges into the latest fields, so two changes before the next render don't undo each other.
  const change = (changed: Partial<CatalogProduct>) => setFields((now) => ({ ...now, ...changed }));

  // Checks in two steps: first the size being typed, which has its own message, then the whole
  // product. On any refusal the form keeps its content.
  function submit() {
    if (locked) return;
    // A label alone or a price alone already counts: 'Maxi' with no price is refused rather than
    // silently dropped, while blanks in both count as nothing typed.
    const isSizeTyped = (size.label + size.price).trim() !== '';
    const sizes = isSizeTyped ? withSize(fields.sizes, size) : fields.sizes;
    if (!sizes) return setError(wrongSize);
    try {
      // Typed texts are laid over the fields here without touching the state, so a refused form
      // still shows them as not added. The prices come from their texts, which replace the cents
      // that fields has held since opening.
      const product = catalogProduct({
        ...withTypedLists(fields, typed),
        sizes,
        imageUrl: photo.address,
        basePriceMinor: catalogMoney(price),
        toppingPriceMinor: catalogMoney(toppingPrice),
      });
      // Clears the message of an earlier attempt before handing over.
      setError('');
      onSave(product, photo.choice);
    } catch {
      setError(
        'Controlla nome, categoria, prezzi, immagine HTTPS e formati. I prezzi ammettono al massimo due decimali.',
      );
    }
  }

  const title = item ? 'Modifica Prodotto' : 'Nuovo Prodotto';
  return (
    <EditorForm busy={working} cancel="Annulla" error={error} onClose={onClose} title={title}>
      <Text message="Nome *" style={styles.label} />
      <Field
        accessibilityMessage="Nome prodotto"
        editable={!locked}
        maxLength={120}
        onChangeText={(name) => change({ name })}
        value={fields.name}
      />
      <Text message="Categoria" style={styles.label} />
      <View style={styles.chips}>
        {productCategories.map((category) => (
          <Chip
            disabled={locked}
            key={category}
            look={codeChip}
            message={categoryText(category)}
            onPress={() => change({ category })}
            selected={category === fields.category}
          />
        ))}
      </View>
      <Text message="Descrizione" style={styles.label} />
      <Field
        accessibilityMessage="Descrizione prodotto"
        editable={!locked}
        maxLength={3000}
        multiline
        onChangeText={(description) => change({ description })}
        value={fields.description}
      />
      <View style={styles.prices}>
        <PriceField
          label="Prezzo Base (€) *"
          locked={locked}
          onChange={setPrice}
          spoken="Prezzo base"
          value={price}
        />
        <PriceField
          label="Prezzo Topping (€)"
          locked={locked}
          onChange={setToppingPrice}
          spoken="Prezzo topping"
          value={toppingPrice}
        />
      </View>
      <SizeFields
        disabled={locked}
        onChange={(sizes) => change({ sizes })}
        onError={setError}
        onType={setSize}
        sizes={fields.sizes}
        typed={size}
      />
      <PhotoFields imagesEnabled={imagesEnabled} item={item} locked={locked} photo={photo} />
      {lists.map(([list, label]) => (
        <ProductList
          disabled={locked}
          key={list}
          label={label}
          onChange={(entries) => change(withList(fields, list, entries))}
          // Emptied again, it counts as never written.
          onType={(text) => setTyped((now) => ({ ...now, [list]: text || undefined }))}
          typed={typed[list] ?? ''}
          value={fields[list]}
        />
      ))}
      <View style={styles.chips}>
        <Tick
          disabled={locked}
          label="Disponibile"
          on={fields.isAvailable}
          onChange={(isAvailable) => change({ isAvailable })}
        />
        <Tick
          disabled={locked}
          label="Vegetariano"
          on={fields.isVegetarian}
          onChange={(isVegetarian) => change({ isVegetarian })}
        />
        <Tick
          disabled={locked}
          label="Vegano"
          on={fields.isVegan}
          onChange={(isVegan) => change({ isVegan })}
        />
      </View>
      <CatalogButton
        disabled={locked}
        kind="main"
        label={item ? 'Salva modifiche' : 'Crea prodotto'}
        onPress={submit}
      />
    </EditorForm>
  );
}

/**
 * Also serves as the mark by which the form recognises its photo error, so it must stay one shared
 * constant.
 */
const noPhoto = 'Foto non caricata. Scegli un’immagine più piccola; il limite è 500 KB.';

type ListName = 'ingredients' | 'availableToppings' | 'removableIngredients' | 'allergens';
/**
 * A list with no text is absent or undefined, which makes an emptied input equal to an untouched
 * one.
 */
type TypedLists = Partial<Record<ListName, string>>;

/**
 * The order matters beyond the screen: withTypedLists follows it, and ingredients must come before
 * removableIngredients. The other way round, a removable name just added would be dropped again if
 * it weren't an ingredient.
 */
const lists: [list: ListName, label: string][] = [
  ['ingredients', 'Ingredienti'],
  ['availableToppings', 'Topping'],
  ['removableIngredients', 'Ingredienti rimovibili'],
  ['allergens', 'Allergeni'],
];

/**
 * Ingredients are the one list whose change also changes another; the rest replace only
 * themselves.
 */
function withList(fields: CatalogProduct, list: ListName, entries: string[]): Partial<CatalogProduct> {
  return list === 'ingredients' ? withIngredients(fields, entries) : { [list]: entries };
}

/** What is new can be left out by customers at once; what has gone can't be left out any more. */
function withIngredients(
  { ingredients: before, removableIngredients }: CatalogProduct,
  ingredients: string[],
): Partial<CatalogProduct> {
  // Drops whatever is no longer an ingredient. With ingredients going from ['acciughe'] to
  // ['capperi'] and 'acciughe' removable, kept is [] and added is ['capperi'].
  const kept = removableIngredients.filter((name) => ingredients.includes(name));
  // Compared with the ingredients before, not with the removable ones: an old ingredient that the
  // store has made not removable stays so.
  const added = ingredients.filter((name) => !before.includes(name));
  // The set keeps a name once when it is both kept and added, which happens if it was removable
  // before it became an ingredient.
  return { ingredients, removableIngredients: [...new Set([...kept, ...added])] };
}

/** What was typed and not added is meant too: an allergen must not get lost. */
function withTypedLists(fields: CatalogProduct, typed: TypedLists): CatalogProduct {
  // A copy, because Object.assign below writes into it and fields is React state.
  const whole = { ...fields };
  for (const [list] of lists) {
    // Each round reads whole, not fields, so removableIngredients starts from what the ingredients
    // round has made of it. 'capperi' typed under ingredients thus ends in both lists.
    Object.assign(whole, withList(whole, list, withEntry(whole[list], typed[list] ?? '')));
  }
  return whole;
}

type PriceProps = {
  label: string;
  /**
   * What a screen reader says for the input, without the currency sign and the asterisk of the
   * visible label.
   */
  spoken: string;
  value: string;
  locked: boolean;
  onChange(text: string): void;
};

/**
 * Passes the text on unchecked; the amount is first judged on submit, so an unfinished number can
 * stand while typing.
 */
function PriceField({ label, spoken, value, locked, onChange }: PriceProps) {
  return (
    <View style={styles.price}>
      <Text message={label} style={styles.label} />
      <Field
        accessibilityMessage={spoken}
        editable={!locked}
        keyboardType="decimal-pad"
        onChangeText={onChange}
        value={value}
      />
    </View>
  );
}

type TickProps = { label: string; on: boolean; disabled: boolean; onChange(on: boolean): void };

function Tick({ label, on, disabled, onChange }: TickProps) {
  const { t } = useAppPreferences();
  // The tick is part of the visible text only. The spoken name leaves it out, and the state is
  // given by the checkbox role and selected.
  const text = `${on ? '✓ ' : ''}${t(label)}`;
  return (
    <Chip disabled={disabled} onPress={() => onChange(!on)} role="checkbox" selected={on} spoken={t(label)}>
      {text}
    </Chip>
  );
}

const styles = StyleSheet.create({
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  prices: { flexDirection: 'row', gap: space.m },
  price: { flex: 1, gap: space.s },
});
