import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { createStore, type Store, useStore } from '#/core/screen/store';
import { DriverOnlineBar } from '#/drivers/online/DriverOnlineBar';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, View } from '#/ui/kit';
import { useLeaving } from '#/ui/NativeBack';
import { Sheet } from '#/ui/Sheet';
import { space } from '#/ui/theme';
import { DeliveryStores } from './DeliveryNotes';
import { type DeliveryPage, OpenDeliveryPage } from './DeliveryPages';
import { type DeliverySheet, OpenDeliverySheet, PhotoViewer } from './DeliverySheets';
import { DriverAreaHeader, DriverTitle } from './driver/DriverAreaHeader';
import { DriverPaymentCelebration } from './driver/DriverPaymentCelebration';
import { DriverScreen } from './driver/DriverScreen';
import { DriverDeliveryQueue } from './queue/DriverDeliveryQueue';
import { StoreScreen } from './store/StoreScreen';
import { type DeliveryCreation, useDeliveryCreation } from './ticket/useDeliveryCreation';
import { type DeliveryActions, useDeliveryActions } from './useDeliveryActions';
import { type DeliveryDesk, useDeliveryDesk } from './useDeliveryDesk';
import { usePaymentNotice } from './usePaymentNotice';

type Props = {
  origin: string;
  getToken: GetToken;
  initialMerchant?: string;
  /** Comes first, and open. */
  initialDelivery?: string;
  initialChat?: boolean;
  /** The person's own driver area, also where they run the store. */
  asDriver?: boolean;
  /** A header for the shell to show while the driver's own view is open. */
  onHeader?(header: ReactNode): void;
  onNotifications?(): void;
  /** The screen has gone to this store by itself. */
  onStore?(merchantId: string): void;
  onClose(): void;
};

/** The one screen of both sides of a delivery: the server says whether its store or its driver looks at it. */
export function DeliveryPanel({ initialDelivery, initialChat, onHeader, onNotifications, ...props }: Props) {
  const { origin, getToken, initialMerchant, asDriver = false, onStore } = props;
  const { t } = useAppPreferences();
  const desk = useDeliveryDesk({ origin, getToken, initialMerchant, asDriver });
  const creation = useDeliveryCreation(desk);
  const actions = useDeliveryActions(desk, creation.driver);
  const payment = usePaymentNotice(desk);
  const [asked, setPage] = useState<DeliveryPage | undefined>(initialChat ? { kind: 'chat' } : undefined);
  const [sheet, setSheet] = useState<DeliverySheet>();
  const [isChoosingStore, setChoosingStore] = useState(false);
  const leaving = useLeaving();
  const { scope, context, merchantId, queue } = desk;
  // Somebody may look after a store's team and work none of its deliveries.
  const page = merchantId || asked?.kind === 'operations' ? asked : undefined;
  const side = queue?.canManage ? 'store' : queue?.isDriver ? 'driver' : undefined;
  const name = queue?.drivers.find(({ user_id }) => user_id === scope?.actorId)?.display_name ?? '';
  const merchantName = context?.merchants.find(({ id }) => id === merchantId)?.name ?? t('Punto vendita');
  const hasStores = (context?.merchants.length ?? 0) > 1;

  // A kept draft holds the screen at its own store, and the next run is written there too.
  const held = desk.draftAtStart?.merchantId;
  const follow = useEffectEvent((store: string) => onStore?.(store));
  useEffect(() => void (held && follow(held)), [held]);

  // It stays behind an open page: the position that is shared only with the app open goes on meanwhile.
  const bar =
    scope && queue?.isDriver ? (
      <DriverOnlineBar
        {...scope}
        key={`${scope.actorId} ${merchantId}`}
        merchantId={merchantId}
        merchantName={merchantName}
        onAvailability={() => setPage({ kind: 'availability' })}
        onChat={() => setPage({ kind: 'chat' })}
        onStores={onHeader && side === 'driver' && hasStores ? () => setChoosingStore(true) : undefined}
      />
    ) : null;
  const header =
    scope && side === 'driver' ? (
      <View style={styles.header}>
        <DriverAreaHeader {...scope} name={name} onBell={() => leaving(() => onNotifications?.())} />
        {bar}
      </View>
    ) : null;
  useHeaderSlot(onHeader, header);

  function closePage() {
    setPage(undefined);
    // Somebody may drive for the store now, or no more.
    if (page?.kind === 'drivers') void desk.refresh();
  }

  function pickStore(id: string) {
    if (id === merchantId) return setChoosingStore(false);
    leaving(() => {
      setChoosingStore(false);
      creation.storeChanged();
      desk.pickStore(id);
    });
  }

  const screen = { creation, desk, onPage: setPage, onPickStore: pickStore };
  const cards = (
    <Runs
      actions={actions}
      creation={creation}
      desk={desk}
      initialDelivery={initialDelivery}
      onSheet={setSheet}
    />
  );
  return (
    <View style={styles.page}>
      {side === 'driver' && !onHeader ? (
        <>
          <DriverTitle name={name} />
          <DeliveryStores desk={desk} isFrozen={creation.isFrozen} onPick={pickStore} />
          {bar}
        </>
      ) : null}
      {queue && side === 'driver' ? (
        <DriverScreen {...screen} queue={queue}>
          {cards}
        </DriverScreen>
      ) : (
        <StoreScreen {...screen} driverBar={bar} isStoreNamed={merchantId === initialMerchant}>
          {cards}
        </StoreScreen>
      )}
      {payment.notice && !page && !sheet && !isChoosingStore && !actions.photo ? (
        <DriverPaymentCelebration {...payment.notice} onClose={payment.close} />
      ) : null}
      {scope && page ? (
        <OpenDeliveryPage
          merchantId={merchantId}
          merchantName={merchantName}
          onClose={closePage}
          onCustomer={(customer) => {
            creation.chooseCustomer(customer);
            closePage();
          }}
          onScan={(code) => {
            closePage();
            actions.claimScanned(code);
          }}
          page={page}
          scope={scope}
        />
      ) : null}
      {isChoosingStore ? (
        <Sheet onClose={() => setChoosingStore(false)} title="Punto vendita">
          <DeliveryStores desk={desk} isFrozen={creation.isFrozen} onPick={pickStore} />
        </Sheet>
      ) : null}
      {scope && sheet ? (
        <OpenDeliverySheet
          actions={actions}
          onClose={() => setSheet(undefined)}
          onPaid={desk.catchUp}
          scope={scope}
          sheet={sheet}
        />
      ) : null}
      {actions.photo ? <PhotoViewer onClose={actions.closePhoto} photo={actions.photo} /> : null}
    </View>
  );
}

type RunsProps = {
  desk: DeliveryDesk;
  creation: DeliveryCreation;
  actions: DeliveryActions;
  initialDelivery?: string;
  onSheet(sheet: DeliverySheet): void;
};

function Runs({ desk, creation, actions, initialDelivery, onSheet }: RunsProps) {
  const { context, queue, busy } = desk;
  if (!context || !queue) return null;
  return (
    <DriverDeliveryQueue
      actorId={context.actorId}
      assignId={creation.driver || undefined}
      assignName={queue.drivers.find(({ user_id }) => user_id === creation.driver)?.display_name}
      busy={busy}
      canManage={queue.canManage}
      deliveries={queue.deliveries}
      handlers={{
        run: (action, id) => void actions.run(action, id),
        pay: (run) => onSheet({ kind: 'payment', run }),
        proof: (deliveryId) => onSheet({ kind: 'proof', deliveryId }),
        issue: (run) => onSheet({ kind: 'issue', run }),
        error: (message) => actions.say(message, 'error'),
      }}
      initialDelivery={initialDelivery}
      isDriver={queue.isDriver}
      moved={actions.moved}
      proofEnabled={context.deliveryProof === true}
    />
  );
}

/**
 * Shows a header in the place that the host has for one, as long as the screen is open. The host gets one element for
 * good: a new one for each change would draw the host, this screen with it, and so the next one.
 */
function useHeaderSlot(onHeader: Props['onHeader'], header: ReactNode) {
  const [content] = useState(() => createStore({ header }));
  useEffect(() => content.change({ header }));
  const isShown = header !== null;
  const show = useEffectEvent((shown: ReactNode) => onHeader?.(shown));
  useEffect(() => show(isShown ? <Header content={content} /> : null), [isShown, content]);
  useEffect(() => () => show(null), []);
}

function Header({ content }: { content: Store<{ header: ReactNode }> }) {
  return useStore(content, ({ header }) => header);
}

const styles = StyleSheet.create({
  header: { gap: space.s, paddingHorizontal: space.l, paddingVertical: space.s },
  page: { gap: space.m },
});
