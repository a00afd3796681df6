/*
 * Shows a store's menu with search, categories and the tools to change it. The state of the menu
 * and its changes comes from one editor hook and is passed down to all parts; this code itself
 * holds only the search text and the chosen category. From these it works out the shown products,
 * and that selection also decides what a percentage price change and a move apply to. The tools
 * follow the editor's flags, so a menu can be readable but partly or wholly closed to changes.
 */
import { useState } from 'react';
import { localDay } from '#/core/formats/storeTime';
import type { GetToken } from '#/core/requests/exchange';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { useNow } from '#/core/screen/useNow';
import { counted, filled } from '#/i18n/filled';
import { CatalogImageProvider } from '#/shop/look/photos';
import { categoryText } from '#/shop/menu/menuItems';
import { allCategories } from '#/shop/panel/panel';
import type { CatalogItem } from '#/shop/service/pricing';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Chip, codeChip } from '#/ui/Chip';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList, PageScroll } from '#/ui/LongList';
import { SearchField } from '#/ui/SearchField';
import { SideRow } from '#/ui/SideRow';
import { Spinner } from '#/ui/Spinner';
import { TextLink } from '#/ui/TextLink';
import { prose, smallPrint, space } from '#/ui/theme';
import { ToolHead } from '../../ToolHead';
import { toolPage } from '../../toolPage';
import { CatalogButton } from './CatalogButton';
import { MenuNews } from './MenuNews';
import { MenuPageWindow } from './MenuPageWindow';
import { ProductCard } from './ProductCard';
import {
  bestSeller,
  categoriesOf,
  countAvailable,
  moved,
  productsOf,
  shownProducts,
  soldOf,
} from './shownProducts';
import { type MenuEditor, useMenuEditor } from './useMenuEditor';

type Props = {
  origin: string;
  getToken: GetToken;
  /**
   * Part of the panel's key below: another person signing in gets a fresh panel.
   */
  actorId: string;
  storeId: string;
  /** Shows the store as its customers see it. */
  onOpenStore?(storeId: string): void;
};

/** A store's menu, for whoever may change it. */
export function PVMenuPanel({ onOpenStore, ...store }: Props) {
  // The key joins all three, so a change of any one remounts the panel and no search, category or
  // editor state passes to another store or person. As JSON, the pairs 'a', 'bc' and 'ab', 'c'
  // stay different, which plain joining would not ensure.
  const { origin, getToken, actorId, storeId } = store;
  return (
    <CatalogImageProvider actorId={actorId} getToken={getToken} origin={origin}>
      <CatalogPanel key={JSON.stringify([origin, actorId, storeId])} onOpenStore={onOpenStore} {...store} />
    </CatalogImageProvider>
  );
}

function CatalogPanel({ onOpenStore, ...store }: Props) {
  const { t } = useAppPreferences();
  const editor = useMenuEditor(store);
  // While page is set, the news is left out here. Refreshing is withdrawn while the editor says
  // isHeld.
  const { catalogue, busy, page } = editor;
  const [search, setSearch] = useState('');
  const [chosen, setCategory] = useState(allCategories);
  // Called before the menu has loaded too, when catalogue is still absent.
  const products = productsOf(catalogue);
  const categories = categoriesOf(products);
  // The last product of a category may go.
  const category = categories.includes(chosen) ? chosen : allCategories;
  const shown = shownProducts(products, category, search);
  // A dash until the menu is there, so that loading doesn't read as an empty menu of 0 products.
  const count = catalogue ? counted(t, '{count} prodotti', products.length) : '—';
  const revision = filled(t('revisione {revision}'), { revision: catalogue?.revision ?? '—' });
  return (
    <View style={styles.whole}>
      {/* In sight wherever in the menu something was pressed. */}
      {page ? null : <MenuNews editor={editor} />}
      <PageScroll contentContainerStyle={toolPage} keyboardShouldPersistTaps="handled">
        <View>
          <ToolHead
            area="GESTIONE"
            busy={busy}
            note={`${count} · ${revision}`}
            onRefresh={editor.isHeld ? undefined : editor.reload}
            title="Menu"
          />
          <Text message="Prodotti, ingredienti, formati, prezzi e disponibilità." style={smallPrint} />
          {onOpenStore ? (
            <TextLink
              disabled={busy || !catalogue}
              message="Apri menu cliente e carrello →"
              onPress={() => onOpenStore(store.storeId)}
            />
          ) : null}
        </View>
        <WholeMenu editor={editor} shown={shown} />
        <SearchField
          label="Cerca prodotto"
          maxLength={200}
          onChange={setSearch}
          placeholder="Cerca prodotto, descrizione o ingrediente…"
          text={search}
        />
        <SideRow>
          {categories.map((each) => (
            <Chip
              key={each}
              look={codeChip}
              message={categoryText(each)}
              onPress={() => setCategory(each)}
              selected={each === category}
            />
          ))}
        </SideRow>
        {catalogue ? <Products editor={editor} products={products} shown={shown} /> : null}
        {!catalogue && busy ? <Spinner accessibilityMessage="Caricamento" /> : null}
        {catalogue && !busy ? <ClosedChanges editor={editor} /> : null}
      </PageScroll>
      <MenuPageWindow editor={editor} products={products} />
    </View>
  );
}

/** What concerns more than one product. */
function WholeMenu({ editor, shown }: { editor: MenuEditor; shown: CatalogItem[] }) {
  const { catalogue, editable, manageable, open } = editor;
  // Without the right to manage the catalogue none of these tools appear; ClosedChanges may then
  // say why.
  if (!catalogue || !manageable) return null;
  // The revision goes along with each page that is opened, so the page keeps the one its content
  // was based on even if the menu moves on. A store without global toppings starts from an empty
  // list.
  const { revision, globalToppings: toppings = [], toppingsEnabled } = catalogue;
  return (
    <View style={styles.actions}>
      <CatalogButton
        disabled={!editable}
        kind="main"
        label="Nuovo Prodotto"
        onPress={() => open({ kind: 'product', revision })}
      />
      <View style={styles.pair}>
        {toppingsEnabled ? (
          <View style={styles.half}>
            <CatalogButton
              disabled={!editable}
              label="Topping globali"
              onPress={() => open({ kind: 'toppings', toppings, revision })}
            />
          </View>
        ) : null}
        <View style={styles.half}>
          <CatalogButton
            disabled={!editable || shown.length === 0}
            label="Variazione prezzi %"
            onPress={() => open({ kind: 'prices', ids: shown.map(({ id }) => id), revision })}
          />
        </View>
      </View>
      {toppingsEnabled ? null : (
        <Text
          message="La gestione dei topping globali richiede un’attivazione separata. I topping attuali restano consultabili dal cliente."
          style={smallPrint}
        />
      )}
    </View>
  );
}

/**
 * Both lists are needed: products for the totals, shown for the cards and their order.
 */
type ProductsProps = { editor: MenuEditor; products: CatalogItem[]; shown: CatalogItem[] };

function Products({ editor, products, shown }: ProductsProps) {
  const { t } = useAppPreferences();
  // The time comes from a hook, so the day and the availability counts are worked out anew when it
  // changes.
  const now = useNow();
  const { catalogue, busy, change, error, confirmation } = editor;
  // Each change, and each message above, may bring another product or button under the finger.
  const isSettling = useJustChanged(`${catalogue?.revision} ${error}${confirmation}`, 500);
  if (!catalogue) return null;
  const best = bestSeller(catalogue);
  // The calendar day by which a card can tell whether 'sold out today' still applies.
  const today = localDay(new Date(now));
  // Counts the whole menu, not the search result. The unavailable ones are the rest: with 12
  // products and 9 on sale the line says 9 and 3.
  const onSale = countAvailable(products, now);
  // Moves a product among those shown, so under a filter its neighbour is the next visible card,
  // not the next of the whole menu. The first card gets no way up and the last no way down. The
  // outcome isn't awaited here; it shows through the editor's messages.
  const move = (id: string, way: -1 | 1) =>
    void change({ operation: 'reorder', itemIds: moved(shown, id, way) });
  return (
    <>
      <Sales editor={editor} />
      <Text style={prose}>
        {`${filled(t('Disponibili {count}'), { count: onSale })} · ${filled(t('Non disponibili {count}'), { count: products.length - onSale })}`}
      </Text>
      <LongList items={shown} rowHeight={220}>
        {(product) => (
          <ProductCard
            editable={editor.editable && !isSettling}
            editor={editor}
            isBest={product.id === best}
            key={product.id}
            onDown={product === shown.at(-1) ? undefined : () => move(product.id, 1)}
            onUp={product === shown[0] ? undefined : () => move(product.id, -1)}
            product={product}
            sold={soldOf(catalogue, product)}
            today={today}
          />
        )}
      </LongList>
      {catalogue.native && shown.length === 0 && !busy ? (
        <Text message="Nessun prodotto in questa selezione." style={prose} />
      ) : null}
    </>
  );
}

function Sales({ editor: { catalogue } }: { editor: MenuEditor }) {
  // A menu without a sales part shows no note; one whose counts are not ready says so, lest
  // missing figures be read as no sales.
  if (!catalogue?.sales) return null;
  return (
    <Text
      message={
        catalogue.sales.state === 'ready'
          ? 'Vendite sugli ordini ZEFO completati negli ultimi 30 giorni. Lo storico Nubix non è incluso in questi conteggi.'
          : 'Conteggi vendite non disponibili.'
      }
      style={smallPrint}
    />
  );
}

/** Why a menu can't be changed, or not wholly. */
function ClosedChanges({ editor: { catalogue, managed, manageable } }: { editor: MenuEditor }) {
  // Compared with false itself, so a menu that says nothing about native is not reported as
  // lacking it. This case goes first, since it closes all changes and not just some.
  if (catalogue?.native === false) {
    return (
      <Card title="Migrazione catalogo non applicata">
        <Text
          message="Il catalogo verificato rimane consultabile. Le modifiche richiedono il collegamento del catalogo nativo."
          style={prose}
        />
      </Card>
    );
  }
  // The note is for those who may change some things but not the whole catalogue; with full
  // management, or with none at all, there is nothing to explain.
  if (!managed || manageable) return null;
  return (
    <Text
      message="La scheda completa, la creazione e la rimozione richiedono l’attivazione della gestione catalogo. Prezzo e disponibilità restano disponibili con i permessi correnti."
      style={smallPrint}
    />
  );
}

const styles = StyleSheet.create({
  whole: { flex: 1 },
  actions: { gap: space.s },
  pair: { flexDirection: 'row', gap: space.s },
  half: { flex: 1 },
});
