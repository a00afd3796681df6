import { type ReactNode, useEffect, useEffectEvent, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { StyleSheet, View } from '#/ui/kit';
import { usePageTop } from '#/ui/pageTop';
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
  onClose(): void;
};

/** The one screen of both sides of a delivery: the server says whether its store or its driver looks at it. */
export function DeliveryPanel({ initialDelivery, initialChat, onHeader, onNotifications, ...props }: Props) {
  const { origin, getToken, initialMerchant, asDriver = false } = props;
  const desk = useDeliveryDesk({ origin, getToken, initialMerchant, asDriver });
  const creation = useDeliveryCreation(desk);
  const actions = useDeliveryActions(desk, creation.driver);
  const payment = usePaymentNotice(desk);
  const [asked, setPage] = useState<DeliveryPage | undefined>(initialChat ? { kind: 'chat' } : undefined);
  const [sheet, setSheet] = useState<DeliverySheet>();
  const { context, merchantId, queue } = desk;
  const page = context && merchantId ? asked : undefined;
  const top = usePageTop(page?.kind);

  const isDriverView = Boolean(context && merchantId && queue?.isDriver && !queue.canManage);
  const name = queue?.drivers.find(({ user_id }) => user_id === context?.actorId)?.display_name ?? '';
  const header =
    context && isDriverView && !page ? (
      <View style={styles.header}>
        <DriverAreaHeader
          actorId={context.actorId}
          getToken={getToken}
          name={name}
          onBell={() => onNotifications?.()}
          origin={origin}
        />
      </View>
    ) : null;
  useHeaderSlot(onHeader, header);

  function pickStore(id: string) {
    setSheet(undefined);
    creation.storeChanged();
    desk.pickStore(id);
  }

  function scanned(code: string) {
    setPage(undefined);
    actions.claimScanned(code);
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
    <View ref={top} style={styles.page}>
      {page ? (
        <OpenDeliveryPage onClose={() => setPage(undefined)} onScan={scanned} page={page} />
      ) : (
        <>
          {isDriverView && !onHeader ? (
            <>
              <DriverTitle name={name} />
              <DeliveryStores desk={desk} isFrozen={creation.isFrozen} onPick={pickStore} />
            </>
          ) : null}
          {payment.notice ? <DriverPaymentCelebration {...payment.notice} onClose={payment.close} /> : null}
          {queue && isDriverView ? (
            <DriverScreen {...screen} queue={queue}>
              {cards}
            </DriverScreen>
          ) : (
            <StoreScreen {...screen} isStoreNamed={merchantId === initialMerchant}>
              {cards}
            </StoreScreen>
          )}
        </>
      )}
      {sheet ? <OpenDeliverySheet onClose={() => setSheet(undefined)} sheet={sheet} /> : null}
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
  // Whoever comes for one run finds it at once, however much stands above it.
  const top = usePageTop(Boolean(initialDelivery && queue));
  if (!context || !queue) return null;
  return (
    <View ref={top}>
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
          error: actions.say,
        }}
        initialDelivery={initialDelivery}
        isDriver={queue.isDriver}
        proofEnabled={context.deliveryProof === true}
      />
    </View>
  );
}

/** Shows a header in the place that the host has for one, as long as the screen is open. */
function useHeaderSlot(onHeader: Props['onHeader'], header: ReactNode) {
  const show = useEffectEvent((shown: ReactNode) => onHeader?.(shown));
  useEffect(() => show(header), [header]);
  useEffect(() => () => show(null), []);
}

const styles = StyleSheet.create({
  header: { gap: space.s, paddingHorizontal: space.l, paddingVertical: space.s },
  page: { gap: space.m },
});
