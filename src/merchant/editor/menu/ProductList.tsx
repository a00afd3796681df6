/*
 * Edits a list of short texts, shown as chips that go when pressed, with a field and a button for
 * adding one more. Both the list and the unfinished text belong to the parent: each edit goes out
 * through a callback and comes back as a prop. The chips are a component of their own, usable for
 * other lists whose values are unique strings.
 */
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Chip, type ChipLook, chipLook } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, space } from '#/ui/theme';
import { CatalogButton } from './CatalogButton';

type Props = {
  label: string;
  value: string[];
  onChange(list: string[]): void;
  disabled: boolean;
  /** What stands in the field, and is not in the list yet. */
  typed: string;
  /**
   * Also called with an empty string after an entry is added, so the parent must accept that as
   * the new text.
   */
  onType(text: string): void;
};

/**
 * Trims the text and returns the very same array when nothing is left or the entry is already
 * there. Case counts: with "Latte" in the list, " Latte " changes nothing but "latte" is added.
 * The limit of 100 entries is kept by the button, not here.
 */
export function withEntry(list: string[], typed: string): string[] {
  const entry = typed.trim();
  return entry && !list.includes(entry) ? [...list, entry] : list;
}

/** A list of texts about a product, each of them once. */
export function ProductList({ label, value, onChange, disabled, typed, onType }: Props) {
  const { t } = useAppPreferences();
  const name = t(label);

  function add() {
    // A duplicate passes the list on unchanged, and the field is emptied all the same.
    onChange(withEntry(value, typed));
    onType('');
  }

  return (
    <View style={styles.list}>
      <Text message={label} style={styles.label} />
      <Entries
        disabled={disabled}
        onRemove={(entry) => onChange(value.filter((each) => each !== entry))}
        values={value}
      />
      <View style={styles.line}>
        <View style={styles.field}>
          <Field
            accessibilityLabel={filled(t('{list} nuovo'), { list: name })}
            editable={!disabled}
            maxLength={200}
            onChangeText={onType}
            value={typed}
          />
        </View>
        <CatalogButton
          disabled={disabled || typed.trim() === '' || value.length >= 100}
          label="Aggiungi"
          onPress={add}
          spoken={`${t('Aggiungi')} ${name.toLocaleLowerCase('it')}`}
        />
      </View>
    </View>
  );
}

type EntriesProps = {
  /**
   * Must hold no duplicates, because each value serves as the key of its chip and tells onRemove
   * which one to drop.
   */
  values: string[];
  disabled: boolean;
  /**
   * Gets the raw value, not the text that shown makes of it.
   */
  onRemove(value: string): void;
  /** How an entry reads, and what a screen reader says of it. */
  shown?(value: string): string;
  spoken?(value: string): string;
};

/** Each goes with a press. */
export function Entries({ values, disabled, onRemove, shown = String, spoken }: EntriesProps) {
  // Returns nothing for an empty list, so that no empty row takes up a gap in the parent's layout.
  if (values.length === 0) return null;
  return (
    <View style={styles.entries}>
      {values.map((value) => (
        <Chip
          disabled={disabled}
          key={value}
          look={entryLook}
          name={`${shown(value)} ×`}
          onPress={() => onRemove(value)}
          selected={false}
          spoken={spoken?.(value)}
        />
      ))}
    </View>
  );
}

/** A long name takes more lines: what follows it, as a price, stays in sight. */
const entryLook: ChipLook = {
  ...chipLook,
  chip: { ...chipLook.chip, borderRadius: 22, maxWidth: '100%', paddingVertical: space.s },
  lines: 4,
};

const styles = StyleSheet.create({
  list: { gap: space.s },
  label: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  field: { flex: 1 },
  entries: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
