/*
 * Edits the sizes of a product, each a label with a price. Sizes and half-typed input both live in
 * the parent. A press on the add button runs them through withSize, which gives either a new list
 * to pass on or null, reported as an error. Existing sizes appear as the chips of Entries,
 * identified by their labels, which is why labels have to be unique.
 */
import { decimalEuros } from '#/core/formats/money';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { CatalogButton } from './CatalogButton';
import { type CatalogProduct, catalogMoney } from './catalogue';
import { Entries } from './ProductList';

type Sizes = CatalogProduct['sizes'];
/** The two fields of a size that is not among the others yet. */
export type TypedSize = { label: string; price: string };
/**
 * The blank state of the two fields, which add puts back after a size has been taken over.
 */
export const noSize: TypedSize = { label: '', price: '' };
/**
 * One message for both reasons of refusal, because withSize answers null without saying which it
 * was.
 */
export const wrongSize = 'Inserisci un formato unico e un prezzo valido.';

type Props = {
  sizes: Sizes;
  disabled: boolean;
  /**
   * The price stays text while it is typed, and becomes minor units only in withSize.
   */
  typed: TypedSize;
  onType(typed: TypedSize): void;
  onChange(sizes: Sizes): void;
  onError(error: string): void;
};

/** The sizes that a product comes in, each with a price of its own. */
export function SizeFields({ sizes, disabled, typed, onType, onChange, onError }: Props) {
  function add() {
    const more = withSize(sizes, typed);
    // Returns before onType, so both fields keep their text and can be corrected.
    if (!more) return onError(wrongSize);
    onChange(more);
    onType(noSize);
    // An empty error takes away the message of an earlier failed try.
    onError('');
  }

  return (
    <View style={styles.fields}>
      <Text message="Formati e prezzi" style={styles.label} />
      <Entries
        disabled={disabled}
        onRemove={(removed) => onChange(sizes.filter((size) => size.label !== removed))}
        shown={(shown) => `${shown} · €${decimalEuros(priceOf(sizes, shown) ?? 0)}`}
        values={sizes.map((size) => size.label)}
      />
      <View style={styles.line}>
        <View style={styles.half}>
          <Field
            editable={!disabled}
            maxLength={80}
            onChangeText={(label) => onType({ ...typed, label })}
            placeholderMessage="Nuovo formato"
            value={typed.label}
          />
        </View>
        <View style={styles.half}>
          <Field
            editable={!disabled}
            keyboardType="decimal-pad"
            onChangeText={(price) => onType({ ...typed, price })}
            placeholderMessage="Prezzo formato"
            value={typed.price}
          />
        </View>
      </View>
      <CatalogButton disabled={disabled || sizes.length >= 30} label="Aggiungi formato" onPress={add} />
      <Text
        message="Se aggiungi formati, il cliente dovrà sceglierne uno prima di ordinare."
        style={smallPrint}
      />
    </View>
  );
}

/**
 * Looks for the exact label, which suffices because the chips get their labels from the same list.
 * It gives undefined when there is no match.
 */
const priceOf = (sizes: Sizes, label: string) => sizes.find((size) => size.label === label)?.priceMinor;

/** The sizes and the typed one; null when that has no name of its own, or no sound price. */
export function withSize(sizes: Sizes, typed: TypedSize): Sizes | null {
  const label = typed.label.trim();
  // Labels are compared without regard to case, so "grande" is refused beside "Grande", though a
  // new label is stored as typed apart from the trimmed spaces.
  const plain = (text: string) => text.toLocaleLowerCase('it');
  if (!label || sizes.some((size) => plain(size.label) === plain(label))) return null;
  try {
    // Builds a new array and leaves the given one untouched. catalogMoney throws on a bad price,
    // which the catch turns into null. The limit of 30 sizes is kept by the button alone.
    return [...sizes, { label, priceMinor: catalogMoney(typed.price) }];
  } catch {
    return null;
  }
}

const styles = StyleSheet.create({
  fields: { gap: space.s },
  label: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  line: { flexDirection: 'row', gap: space.s },
  half: { flex: 1 },
});
