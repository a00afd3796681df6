/*
 * Shows one product with its image, price, sizes and sales, and below them the buttons that act on
 * it. The card itself only displays; Actions turns presses into calls on the editor, either quick
 * changes of a single value, a removal, or the opening of the full form. Moving up or down is left
 * to the callbacks of the parent. The only local state is the text of the price being edited.
 */
import { useState } from 'react';
import { decimalEuros, money } from '#/core/formats/money';
import { counted, filled } from '#/i18n/filled';
import { CatalogProductImage } from '#/shop/look/photos';
import type { CatalogItem } from '#/shop/service/pricing';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Field } from '#/ui/Field';
import { IconButton } from '#/ui/IconButton';
import { Alert, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { CatalogButton } from './CatalogButton';
import { catalogMoney } from './catalogue';
import { minorOf } from './productFields';
import type { MenuEditor } from './useMenuEditor';

type Props = {
  product: CatalogItem;
  /**
   * Buttons follow the editable flag below, while the price field follows editor.editable, so
   * typing can go on while the buttons are held back.
   */
  editor: MenuEditor;
  /** Changes are open, and no button has only just come under the finger. */
  editable: boolean;
  /** "YYYY-MM-DD" by the stores' clocks. */
  today: string;
  /**
   * A count as text. Left out, the sales line is not drawn at all, whereas "0" still gives a line
   * with zero units.
   */
  sold?: string;
  /**
   * Has an effect only together with sold, since the star is part of the sales line.
   */
  isBest: boolean;
  /** The ways in which it can go. */
  onUp?(): void;
  /**
   * Left out when the product can't go that way, which disables the arrow instead of hiding it.
   */
  onDown?(): void;
};

/** A product as its store sees it, with all that can be done about it. */
export function ProductCard({ product, editor, editable, today, sold, isBest, onUp, onDown }: Props) {
  const { t } = useAppPreferences();
  const { name, description } = product;
  // A product without a sizes field is treated like one with an empty list, and no line of sizes
  // appears.
  const sizes = product.sizes ?? [];
  // Only an explicit false hides a product; an absent is_available counts as available. Sold out
  // holds for one day: a date other than today no longer strikes the name through, with no need to
  // clear it.
  const isOff = product.is_available === false || product.sold_out_date === today;
  return (
    <View style={styles.card}>
      <View style={styles.line}>
        <CatalogProductImage item={product} style={styles.photo} />
        <View style={styles.words}>
          <View style={styles.line}>
            <Written style={[styles.name, isOff && styles.off]}>{name}</Written>
            <Text style={styles.price}>{money(minorOf(product.base_price))}</Text>
          </View>
          {description ? (
            <Written numberOfLines={2} style={smallPrint}>
              {description}
            </Written>
          ) : (
            <Text message="Nessuna descrizione" style={smallPrint} />
          )}
          {sold === undefined ? null : (
            <Text style={[styles.sold, isBest && styles.best]}>
              {`${isBest ? t('★ Più venduta su ZEFO · ') : ''}${counted(t, '{count} unità · 30 giorni', Number(sold))}`}
            </Text>
          )}
          {sizes.length > 0 ? (
            <Written style={smallPrint}>
              {sizes.map(({ label, price }) => `${label} · ${money(minorOf(price))}`).join(' / ')}
            </Written>
          ) : null}
        </View>
      </View>
      <Actions
        editable={editable}
        editor={editor}
        onDown={onDown}
        onUp={onUp}
        product={product}
        today={today}
      />
    </View>
  );
}

/**
 * Takes its fields from Props, so that a change of their types there reaches the buttons too.
 */
type ActionProps = Pick<Props, 'product' | 'editor' | 'editable' | 'today' | 'onUp' | 'onDown'>;

function Actions({ product, editor, editable, today, onUp, onDown }: ActionProps) {
  const { t } = useAppPreferences();
  // Undefined means that the price field is closed, and an empty string that it is open with
  // nothing in it. Opening fills it with the current base price, and pressing the same button
  // again closes it and drops what was typed.
  const [typed, setTyped] = useState<string>();
  const { managed, manageable, catalogue, quick } = editor;
  const { name } = product;
  // Falsy until the catalogue is there, which also keeps the edit, stock, removal and move buttons
  // away. It carries the revision that the catalogue has at this render.
  const form = catalogue && { kind: 'product' as const, item: product, revision: catalogue.revision };
  const isHidden = product.is_available === false;
  const isSoldOut = product.sold_out_date === today;
  // Price and availability need managed besides editable. The buttons in the second group depend
  // on manageable and on the form instead.
  const quickly = editable && managed;
  // Adds the product's name to the translated action, since the same button labels come back on
  // each card and a screen reader could not tell them apart.
  const spoken = (action: string) => `${t(action)} ${name}`;
  // The label names what a press will do, not the present state: a hidden product offers to become
  // available, and the press sends isAvailable as true.
  const availability = isHidden ? 'Rendi disponibile' : 'Rendi non disponibile';
  // The same toggle for today's stock: a press on a sold-out product sends null as its date, and
  // otherwise it sends today.
  const stock = isSoldOut ? 'Riattiva oggi' : 'Esaurito oggi';

  // Saves the typed price without opening the full form. The text is read first, so a price that
  // can't be read never reaches quick.
  function savePrice() {
    const entered = typed ?? '';
    let basePriceMinor: number;
    try {
      // Throws on text that is no valid price; the catch then reports it and leaves the field open
      // with its text, ready to be corrected.
      basePriceMinor = catalogMoney(entered);
    } catch {
      return editor.say('Prezzo non valido: usa al massimo due decimali.');
    }
    // The field closes only when quick resolves to something truthy. After a refused change the
    // typed price stays for another try.
    void quick(product, { basePriceMinor }).then((isDone) => isDone && setTyped(undefined));
  }

  // Asks first, and sends nothing unless the destructive button is pressed. The question warns
  // that a product tied to past orders may be made unavailable instead of deleted.
  function remove() {
    const question = t('Vuoi rimuovere “{name}”? Se collegato allo storico, sarà reso non disponibile.');
    Alert.alert(t('Conferma Eliminazione'), filled(question, { name }), [
      { text: t('Annulla'), style: 'cancel' },
      {
        text: t('Rimuovi'),
        style: 'destructive',
        // The form goes along with the change, so the editor gets the product and the catalogue
        // revision that were on screen when the question was asked.
        onPress: () => void editor.change({ operation: 'remove', itemId: product.id }, form),
      },
    ]);
  }

  return (
    <>
      <View style={styles.actions}>
        <CatalogButton
          disabled={!quickly}
          kind="low"
          label={availability}
          onPress={() => void quick(product, { isAvailable: isHidden })}
          spoken={spoken(availability)}
        />
        <CatalogButton
          disabled={!quickly}
          expanded={typed !== undefined}
          kind="low"
          label="Prezzo →"
          onPress={() =>
            setTyped(typed === undefined ? decimalEuros(minorOf(product.base_price)) : undefined)
          }
          spoken={spoken('Prezzo →')}
        />
        {manageable && form ? (
          <>
            <CatalogButton
              disabled={!editable}
              kind="low"
              label="Modifica"
              onPress={() => editor.open(form)}
              spoken={spoken('Modifica')}
            />
            <CatalogButton
              disabled={!editable}
              kind="low"
              label={stock}
              onPress={() => void quick(product, { soldOutDate: isSoldOut ? null : today })}
              spoken={spoken(stock)}
            />
            <View style={styles.icons}>
              <IconButton
                colour={colours.danger}
                disabled={!editable}
                icon="Trash"
                onPress={remove}
                spoken={spoken('Rimuovi')}
                style={styles.icon}
              />
              <IconButton
                disabled={!editable || !onUp}
                icon="ChevronUp"
                onPress={() => onUp?.()}
                spoken={spoken('Sposta su')}
                style={styles.icon}
              />
              <IconButton
                disabled={!editable || !onDown}
                icon="ChevronDown"
                onPress={() => onDown?.()}
                spoken={spoken('Sposta giù')}
                style={styles.icon}
              />
            </View>
          </>
        ) : null}
      </View>
      {typed === undefined ? null : (
        <View style={styles.line}>
          <View style={styles.words}>
            <Field
              accessibilityLabel={spoken('Prezzo')}
              autoFocus
              editable={editor.editable}
              keyboardType="decimal-pad"
              onChangeText={setTyped}
              value={typed}
            />
          </View>
          <CatalogButton disabled={!quickly} kind="main" label="Salva prezzo" onPress={savePrice} />
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    gap: space.m,
    marginBottom: space.m,
    padding: space.m,
  },
  line: { alignItems: 'flex-start', flexDirection: 'row', gap: space.m },
  photo: { borderRadius: radius.medium, height: 76, width: 76 },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '800' },
  off: { textDecorationLine: 'line-through' },
  price: { color: colours.text, fontSize: font.strong, fontVariant: ['tabular-nums'], fontWeight: '700' },
  sold: { color: colours.muted, fontSize: font.small, fontWeight: '600' },
  best: { color: colours.good },
  actions: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  icons: { flexDirection: 'row', marginLeft: 'auto' },
  icon: { width: 36 },
});
