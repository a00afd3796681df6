/*
 * Lets one percentage be tried on the selected products before it is applied. The typed text goes
 * through priceChanges, whose result fills the rows of old and new prices, and those rows in turn
 * unlock the apply button. Editing the text empties the rows, so the preview has to be asked for
 * again before applying.
 */
import { useState } from 'react';
import { money } from '#/core/formats/money';
import { counted } from '#/i18n/filled';
import type { CatalogItem } from '#/shop/service/pricing';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { CatalogButton } from './CatalogButton';
import { EditorForm } from './EditorForm';
import { type PriceChange as Change, priceChanges } from './shownProducts';

type Props = {
  products: CatalogItem[];
  /** Those whose price is to change. */
  ids: string[];
  busy: boolean;
  editable: boolean;
  /**
   * Receives the trimmed percentage as text, not the previewed prices, so the receiver has to work
   * out the new prices itself.
   */
  onApply(percent: string): void;
  onClose(): void;
};

/** One change in per cent for many prices, which shows each before it is sent. */
export function PriceChange({ products, ids, busy, editable, onApply, onClose }: Props) {
  const { t } = useAppPreferences();
  const [percent, setPercent] = useState('');
  // Empty means that there is nothing to apply: the apply button stays disabled while this has no
  // rows.
  const [preview, setPreview] = useState<Change[]>([]);
  const [error, setError] = useState('');

  function show() {
    try {
      // priceChanges throws on a bad percentage or a price out of bounds, and then neither setter
      // in this block runs.
      setPreview(priceChanges(products, ids, percent));
      // Typing leaves an earlier error standing; only a preview that succeeds clears it.
      setError('');
    } catch {
      setError(
        'Percentuale non valida o prezzo fuori dai limiti. Usa al massimo sei decimali e una riduzione non superiore al 100%.',
      );
    }
  }

  return (
    <EditorForm
      busy={busy}
      cancel="Annulla variazione"
      error={error}
      onClose={onClose}
      title="Variazione prezzi"
    >
      <Text style={prose}>
        {counted(t, 'La variazione si applica ai {count} prodotti selezionati.', ids.length)}
      </Text>
      <Field
        accessibilityMessage="Variazione prezzi percentuale"
        editable={editable}
        onChangeText={(text) => {
          setPercent(text);
          // Without this, a preview made for 5 would stay on screen after the text became 50, and
          // the apply button would send 50 beside rows worked out for 5.
          setPreview([]);
        }}
        placeholderMessage="Es. 5 oppure -5"
        value={percent}
      />
      <CatalogButton disabled={!editable} label="Anteprima prezzi" onPress={show} />
      {preview.map(({ id, name, before, after }) => (
        <View key={id} style={styles.row}>
          <Written style={styles.name}>{name}</Written>
          <Text style={styles.price}>{`${money(before)} → ${money(after)}`}</Text>
        </View>
      ))}
      <CatalogButton
        disabled={!editable || preview.length === 0}
        kind="main"
        label="Applica variazione prezzi"
        onPress={() => onApply(percent.trim())}
      />
    </EditorForm>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: space.m },
  name: { color: colours.text, flex: 1, fontSize: font.body },
  price: { color: colours.text, fontSize: font.body, fontVariant: ['tabular-nums'], fontWeight: '700' },
});
