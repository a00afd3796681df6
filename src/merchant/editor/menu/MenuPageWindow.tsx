/*
 * Draws the page that the menu editor has open, with the news of the last change above it. The
 * kind of page picks the form, and what a form hands back becomes an operation for the editor's
 * change method.
 */
import type { CatalogItem } from '#/shop/service/pricing';
import { FullPage } from '#/ui/FullPage';
import { MenuNews } from './MenuNews';
import { PriceChange } from './PriceChange';
import { PVCatalogEditor } from './PVCatalogEditor';
import { PVCatalogToppings } from './PVCatalogToppings';
import type { MenuEditor, MenuPage } from './useMenuEditor';

type Props = { editor: MenuEditor; products: CatalogItem[] };

/** What is open over the menu: the menu behind it keeps its place. */
export function MenuPageWindow({ editor, products }: Props) {
  // The window's own way out does nothing while the editor is busy, so a running change keeps its
  // page.
  const { page, busy, close } = editor;
  if (!page) return null;
  return (
    <FullPage onClose={() => busy || close()}>
      <MenuNews editor={editor} />
      <Content editor={editor} page={page} products={products} />
    </FullPage>
  );
}

function Content({ editor, page, products }: Props & { page: MenuPage }) {
  // The toppings and product forms take "not editable" as their busy and the running work as
  // working; the price form gets both under their own names.
  const { catalogue, busy, editable, manageable, change, close } = editor;
  if (page.kind === 'toppings') {
    return (
      <PVCatalogToppings
        busy={!editable}
        onClose={close}
        onSave={(globalToppings) => void change({ operation: 'toppings', globalToppings })}
        onSync={() => void change({ operation: 'syncToppings' })}
        unsaved={page.unsaved}
        values={page.toppings}
        working={busy}
      />
    );
  }
  if (page.kind === 'prices') {
    const { ids: itemIds } = page;
    return (
      <PriceChange
        busy={busy}
        editable={editable}
        ids={itemIds}
        onApply={(percent) => void change({ operation: 'prices', itemIds, percent })}
        onClose={close}
        products={products}
      />
    );
  }
  // Whatever is neither toppings nor prices is a product page. Without an item it is for a new
  // product.
  const { item, unsaved } = page;
  return (
    <PVCatalogEditor
      busy={!editable}
      imagesEnabled={manageable && catalogue?.imagesEnabled === true}
      item={item}
      onClose={close}
      onSave={(product, photo) => {
        // An undefined photo is left out of the change altogether, while null would still be sent
        // as a value.
        const fields = { product, ...(photo !== undefined && { photo }) };
        // An item already there is updated under its id; otherwise the same fields create one.
        const wanted = item
          ? ({ operation: 'update', itemId: item.id, ...fields } as const)
          : ({ operation: 'create', ...fields } as const);
        void change(wanted);
      }}
      unsaved={unsaved}
      working={busy}
    />
  );
}
