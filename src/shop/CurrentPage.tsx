import { type ReactNode, useDeferredValue } from 'react';
import { useStore } from '#/core/screen/store';
import { Button } from '#/ui/Button';
import { ContentPage } from '#/ui/ContentPage';
import { ActivityIndicator, StyleSheet } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { space } from '#/ui/theme';
import { AddressBookPanel } from './checkout/AddressBookPanel';
import { QueuePage } from './desk/QueuePage';
import { ShopDirectoryPanel } from './directory/ShopDirectoryPanel';
import { TableQRPanel } from './directory/TableQRPanel';
import { MenuPage } from './menu/MenuPage';
import { OrdersPage } from './orders/OrdersPage';
import { PageHead } from './panel/PageHead';
import { storeOf } from './panel/panel';
import { useShop } from './panel/useShop';

export function CurrentPage() {
  const { panel, openStore, show } = useShop();
  // Built in pieces, so that a press is never kept waiting by a whole page.
  const page = useDeferredValue(useStore(panel, (now) => now.page));
  const active = useStore(panel, (now) => now.active);
  const stores = useStore(panel, ({ context }) => context?.stores);
  switch (page) {
    case 'shops':
      return <Shops />;
    case 'orders':
      return <OrdersPage />;
    case 'queue':
      return <QueuePage />;
    case 'addresses':
      return (
        <SidePage>
          <AddressBookPanel
            active={active}
            identity={panel.identity}
            onClose={() => show('shops')}
            origin={panel.origin}
          />
        </SidePage>
      );
    case 'table':
      if (!stores) return <Awaited />;
      return (
        <SidePage>
          <TableQRPanel active={active} onClose={() => show('shops')} onStore={openStore} stores={stores} />
        </SidePage>
      );
  }
}

function Shops() {
  const { panel, openStore } = useShop();
  const store = useDeferredValue(useStore(panel, (now) => storeOf(now, now.store)));
  const category = useStore(panel, (now) => now.directoryCategory);
  const asked = useStore(panel, (now) => now.directoryAsked);
  const time = useStore(panel, (now) => now.time);
  // Together with the store, or the directory would show for a moment before a chosen one.
  const context = useDeferredValue(useStore(panel, (now) => now.context));
  if (store) return <MenuPage key={store.id} store={store} />;
  // Whoever takes a phone order sees no other store than theirs.
  if (!context || panel.mode === 'phone') return <Awaited />;
  return (
    <ShopDirectoryPanel
      actorId={context.actorId}
      getToken={panel.getToken}
      head={<PageHead />}
      initialCategory={category}
      key={asked}
      onSelect={openStore}
      origin={panel.origin}
      stores={context.stores}
      time={time}
    />
  );
}

/** The stores are not known yet, or the one of a phone order is not among them. */
function Awaited() {
  const { panel, loads } = useShop();
  const hasFailed = useStore(panel, (now) => now.contextFailed);
  const isMissing = useStore(
    panel,
    (now) => panel.mode === 'phone' && now.context !== undefined && !storeOf(now, now.store),
  );
  return (
    <SidePage>
      {isMissing ? <Notice message="Questo negozio non è disponibile. Il carrello è conservato." /> : null}
      {hasFailed || isMissing ? (
        <Button kind="quiet" message="Riprova" onPress={() => void loads.readContext()} />
      ) : (
        <ActivityIndicator accessibilityMessage="Caricamento" size="large" />
      )}
    </SidePage>
  );
}

function SidePage({ children }: { children: ReactNode }) {
  return (
    <ContentPage style={styles.page}>
      <PageHead />
      {children}
    </ContentPage>
  );
}

const styles = StyleSheet.create({ page: { gap: space.l, padding: space.l, paddingBottom: space.xl } });
