import { type ReactNode, useState } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { settings } from '#/core/settings';
import { CartDock } from '#/shop/cart/CartDock';
import { CartLineRow } from '#/shop/cart/CartLineRow';
import { CartProgress } from '#/shop/cart/CartProgress';
import { CheckoutRewards } from '#/shop/checkout/CheckoutRewards';
import { CheckoutSheet } from '#/shop/checkout/CheckoutSheet';
import { CheckoutTotals } from '#/shop/checkout/CheckoutTotals';
import { OrderSuccess } from '#/shop/checkout/OrderSuccess';
import { ReviewBody } from '#/shop/checkout/ReviewBody';
import { checkoutPreview } from '#/shop/checkout/rules';
import { OrderLines } from '#/shop/look/OrderLines';
import { PointsNotice } from '#/shop/look/PointsNotice';
import { ProductCard } from '#/shop/look/ProductCard';
import { ShopButton } from '#/shop/look/ShopButton';
import { InkIcon } from '#/shop/look/ShopIcon';
import { type ShopIconName, shopIconPaths } from '#/shop/look/shopIconPaths';
import { type CatalogItem, items, type OrderLine, priceLineFrom } from '#/shop/menu/pricing';
import { CustomerOrdersChrome, CustomerOrdersEmpty, OrderNavigation } from '#/shop/orders/OrderList';
import type { CustomerOrderPeriod, CustomerOrderView } from '#/shop/orders/orderGroups';
import type { CartProgressRecord, OrderEarnings, ShopOrder } from '#/shop/service/shopRecords';
import { ScrollView, StyleSheet, View } from '#/ui/kit';
import { colours, space } from '#/ui/theme';

function dish(name: string): CatalogItem {
  const item = items.find((each) => each.name === name) as CatalogItem;
  const photo = `${settings.origin}/pictures/dishes/${name.toLowerCase().replaceAll(' ', '-')}.jpg`;
  return { ...item, image_url: item.image_url && photo };
}

function ordered(name: string, options: Partial<OrderLine> = {}): OrderLine {
  const { id, punto_vendita_id: storeId, sizes } = dish(name);
  const plain = {
    itemId: id,
    quantity: 1,
    size: sizes?.[0]?.label ?? null,
    added: [],
    removed: [],
    notes: '',
  };
  return priceLineFrom(items, storeId, { ...plain, ...options });
}

const lines = [
  ordered('Del Marinaio', {
    quantity: 2,
    added: ['cipolla caramellata', '#burrata'],
    removed: ['#acciughe'],
    notes: 'Ben cotta, per favore',
  }),
  ordered('Regina Margherita'),
  ordered('Pistacchio di Bronte', { size: 'Un litro' }),
];

const progress: CartProgressRecord = {
  source: 'personal',
  baseMinor: 2400,
  targetMinor: 3000,
  goodsMinor: 2160,
  remainingMinor: 840,
  progressBps: 7200,
  reached: false,
  bonusPoints: 0,
  targetBonusPoints: 0,
  campaignName: null,
};
const reached = { ...progress, remainingMinor: 0, progressBps: 10_000, reached: true };

const earnings: OrderEarnings = {
  cashbackPoints: 120,
  bonusPoints: 120,
  totalCustomerPoints: 240,
  merchantIssued: 600,
  firstPurchasePoints: 120,
  firstStorePoints: 0,
  campaignPoints: 0,
  issuanceRateBps: 1000,
};

const policy = { issuanceRateBps: 1000, minimumSpendMinor: 0, maximumSpendBps: 3000, multiplierBps: 10_000 };

/** The shop's dishes as its menu shows them. */
export function ShopMenu() {
  const shown = [
    dish('Margherita'),
    dish('Vesuvio'),
    dish('Pistacchio di Bronte'),
    dish('Falanghina del Sannio 75 cl'),
    dish('Capricciosa della Mosa'),
  ];
  return (
    <Page dock={<CartDock count={3} onPress={nothing} progress={progress} total={2160} />}>
      {shown.map((item, place) => (
        <ProductCard
          added={place === 2}
          disabled={place === 4}
          item={item}
          key={item.id}
          onAdd={nothing}
          onCustomize={nothing}
          selected={place === 0}
        />
      ))}
      <ShopButton label="Apri" onPress={nothing} tone="blue" />
      <View style={styles.icons}>
        {(Object.keys(shopIconPaths) as ShopIconName[]).map((name) => (
          <InkIcon key={name} name={name} size={32} />
        ))}
      </View>
    </Page>
  );
}

/** The sheet from the cart to the confirmation, with its points and its tip at work. */
export function ShopCheckout() {
  const [choice, setChoice] = useState({ pointsSpent: 0, tipMinor: 0 });
  const [step, setStep] = useState<'cart' | 'review' | 'sent'>('cart');
  const goods = lines.reduce((total, { totalMinor }) => total + totalMinor, 0);
  const preview = checkoutPreview(goods, 250, choice, policy, 123_456n);
  const totals = {
    subtotal: goods,
    delivery: 250,
    pointsSpent: choice.pointsSpent,
    tip: choice.tipMinor,
    earnings,
  };
  return (
    <Page>
      <CheckoutSheet
        footer={
          <ShopButton
            label={step === 'cart' ? 'Conferma Ordine' : 'Confermo'}
            onPress={() => setStep(step === 'cart' ? 'review' : 'sent')}
            tone="red"
          />
        }
        onClose={() => setStep('cart')}
        subtitle={step === 'review' ? 'Trattoria sulla Mosa' : undefined}
        title={step === 'review' ? 'Controlla il tuo ordine' : 'Il Tuo Ordine (4 articoli)'}
        visible={step !== 'sent'}
      >
        {step === 'review' ? (
          <ReviewBody
            address="Rue de la Cathédrale 12, 4000 Liège"
            lines={lines}
            mode="Consegna a domicilio"
            notes="Suonare due volte: il campanello di destra è quello del vicino."
            payment="Contanti"
            slot="ven 12 giu, 20:30"
          />
        ) : (
          <>
            {lines.map((line) => (
              <CartLineRow
                {...line}
                canIncrease={line.quantity < 2}
                editable
                item={dish(line.name)}
                key={line.itemId}
                onEdit={nothing}
                onMinus={nothing}
                onPlus={nothing}
                priceMinor={line.totalMinor}
              />
            ))}
            <CartProgress value={progress} />
            <CartProgress value={reached} />
            <CheckoutRewards
              error=""
              loading={false}
              locked={false}
              onChange={setChoice}
              onRetry={nothing}
              preview={preview}
              value={choice}
            />
            <CheckoutRewards
              error="I punti disponibili non bastano."
              loading={false}
              locked={false}
              onChange={nothing}
              onRetry={nothing}
              value={{ pointsSpent: 350, tipMinor: 0 }}
            />
          </>
        )}
        <CheckoutTotals {...totals} review={step === 'review'} />
      </CheckoutSheet>
      <OrderSuccess
        onClose={() => setStep('cart')}
        onPayOnline={nothing}
        onView={() => setStep('cart')}
        order={
          step === 'sent'
            ? ({ id: 'a4d81f6e', pickupAt: '2026-10-02T18:30:00Z', earningsPreview: earnings } as ShopOrder)
            : undefined
        }
      />
    </Page>
  );
}

/** What frames a customer's orders. */
export function ShopOrders() {
  const [page, setPage] = useState('orders');
  const [view, setView] = useState<CustomerOrderView>('active');
  const [period, setPeriod] = useState<CustomerOrderPeriod>('week');
  return (
    <Page dock={<CartDock count={1} onPress={nothing} progress={reached} total={123_456} />}>
      <OrderNavigation onPage={setPage} page={page} />
      <CustomerOrdersChrome
        activeCount={0}
        busy={false}
        historyCount={12}
        onPeriod={setPeriod}
        onRefresh={nothing}
        onView={setView}
        period={period}
        view={view}
      />
      <CustomerOrdersEmpty
        historyCount={12}
        kind={view === 'active' ? 'active' : 'period'}
        onAllPeriods={() => setPeriod('all')}
        onHistory={() => setView('history')}
        period={period}
      />
      <OrderLines lines={lines} />
      <PointsNotice />
    </Page>
  );
}

function Page({ children, dock }: { children?: ReactNode; dock?: ReactNode }) {
  const { top } = useSafeAreaInsets();
  return (
    <View style={styles.whole}>
      <ScrollView contentContainerStyle={[styles.page, { paddingTop: top + space.l }]}>{children}</ScrollView>
      {dock}
    </View>
  );
}

function nothing() {}

const styles = StyleSheet.create({
  whole: { backgroundColor: colours.ground, flex: 1 },
  page: { gap: space.m, padding: space.l },
  icons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
});
