import { type ReactNode, useState } from 'react';
import { decimalEuros, grouped, money } from '#/core/formats/money';
import { StyleSheet, Text, TextInput, View } from '#/ui/kit';
import { ShopButton } from '../look/ShopButton';
import { InkIcon } from '../look/ShopIcon';
import { shopColors, shopTones } from '../look/shopColors';
import { shopCard, shopStyles, tabular } from '../look/shopStyles';
import type { CheckoutQuote } from '../service/checkoutMoney';
import type { CheckoutRequest } from '../service/rules';
import { checkoutLimitReason, limitTexts } from './checkoutLimit';

type Props = {
  value: CheckoutRequest;
  /** The limits of the last valid quote. */
  preview?: CheckoutQuote;
  loading: boolean;
  /** Why the last quote failed, or "". */
  error: string;
  /** The cart may not change. */
  locked: boolean;
  onChange(choice: CheckoutRequest): void;
  onRetry(): void;
};

/** How many points pay for an order, and what its store's staff gets on top. */
export function CheckoutRewards(props: Props) {
  return (
    <>
      <Points {...props} />
      <Tip {...props} />
    </>
  );
}

function Points({ value, preview, loading, error, locked, onChange, onRetry }: Props) {
  const { pointsSpent } = value;
  const spend = (points: number) => onChange({ ...value, pointsSpent: points });
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <View style={styles.badge}>
          <InkIcon color={shopColors.red} name="coins" />
        </View>
        <View style={styles.title}>
          <Text message="Usa i Nubix" style={styles.name} />
          <Text message="SCONTO IMMEDIATO" style={styles.caption} />
        </View>
        {preview ? <Wallet points={Number(preview.availablePoints)} /> : null}
      </View>
      {preview ? (
        <Spending disabled={locked || loading} onSpend={spend} pointsSpent={pointsSpent} quote={preview} />
      ) : (
        <>
          <Text
            message={loading ? 'Verifica degli NB disponibili…' : 'Disponibilità NB da verificare'}
            style={shopStyles.muted}
          />
          {pointsSpent > 0 ? (
            <Text style={styles.chosen}>
              {['SCONTO', ' · ', `-${plainEuros(pointsSpent)}`, ' · ', pointsSpent, ' NB']}
            </Text>
          ) : null}
        </>
      )}
      {error ? <Text accessibilityRole="alert" message={error} style={styles.error} /> : null}
      <View style={[styles.buttons, styles.wrapped]}>
        {pointsSpent > 0 ? (
          // Points that the shop refuses must not lock the cart: they can be taken back without a quote.
          <View style={styles.grown}>
            <ShopButton disabled={locked} label="Rimuovi" onPress={() => spend(0)} small />
          </View>
        ) : null}
        <View style={styles.grown}>
          <ShopButton
            disabled={locked || loading}
            label="Aggiorna disponibilità NB"
            onPress={onRetry}
            small
          />
        </View>
      </View>
    </View>
  );
}

function Wallet({ points }: { points: number }) {
  return (
    <View>
      <Text style={styles.wallet}>{plainEuros(points)}</Text>
      <Text style={[styles.caption, styles.right]}>{[grouped(points), ' NB']}</Text>
    </View>
  );
}

type SpendingProps = {
  quote: CheckoutQuote;
  pointsSpent: number;
  disabled: boolean;
  onSpend(points: number): void;
};

function Spending({ quote, pointsSpent, disabled, onSpend }: SpendingProps) {
  const { maximumPoints, maximumSpendBps, minimumSpendMinor, goodsMinor } = quote;
  const type = (text: string) => {
    if (/^\d{0,8}$/.test(text)) onSpend(Math.min(Number(text), maximumPoints));
  };
  const limit = limitTexts[checkoutLimitReason(quote)];
  return (
    <>
      <View style={styles.field}>
        <TextInput
          accessibilityMessage="Nubix da usare"
          editable={!disabled}
          keyboardType="number-pad"
          onChangeText={type}
          placeholderMessage="0"
          style={styles.points}
          value={pointsSpent === 0 ? '' : String(pointsSpent)}
        />
        <Text style={[styles.caption, styles.unit]}>{['NB']}</Text>
      </View>
      <View style={styles.buttons}>
        {[25, 50, 75, 100].map((percent) => (
          <Fill key={percent}>
            <ShopButton
              disabled={disabled || maximumPoints === 0}
              label={`${percent}%`}
              onPress={() => onSpend(Math.floor((maximumPoints * percent) / 100))}
              small
            />
          </Fill>
        ))}
      </View>
      <View style={styles.tiles}>
        <Tile
          about={[maximumPoints, ' NB · ', maximumSpendBps / 100, '% dei prodotti']}
          caption="MAX USABILI"
          value={plainEuros(maximumPoints)}
        />
        {pointsSpent > 0 ? (
          <Tile about={[pointsSpent, ' NB']} caption="SCONTO" earned value={`-${plainEuros(pointsSpent)}`} />
        ) : null}
      </View>
      {limit ? (
        <Text
          message={limit}
          style={[shopStyles.muted, styles.centred]}
          values={{ percent: maximumSpendBps / 100 }}
        />
      ) : null}
      {minimumSpendMinor > goodsMinor ? (
        <Text style={[shopStyles.description, styles.centred]}>
          {['Ordine minimo ', money(minimumSpendMinor), ' per usare Nubix']}
        </Text>
      ) : null}
    </>
  );
}

type TileProps = { caption: string; value: string; about: (string | number)[]; earned?: boolean };

function Tile({ caption, value, about, earned }: TileProps) {
  return (
    <View accessible style={styles.tile}>
      <Text message={caption} style={styles.caption} />
      <Text style={[styles.amount, earned && styles.earned]}>{value}</Text>
      <Text style={styles.about}>{about}</Text>
    </View>
  );
}

function Tip({ value, preview, loading, locked, onChange }: Props) {
  const [typed, setTyped] = useState('');
  const { tipMinor } = value;
  const disabled = locked || loading || !preview;
  const give = (amount: number) => onChange({ ...value, tipMinor: amount });
  const choose = (amount: number) => {
    setTyped('');
    give(amount);
  };
  const type = (text: string) => {
    if (!/^\d{0,5}([.,]\d{0,2})?$/.test(text)) return;
    setTyped(text);
    const amount = Math.round(Number(text.replace(',', '.')) * 100);
    // A separator alone is no amount yet.
    if (Number.isInteger(amount)) give(amount);
  };
  return (
    <View style={styles.card}>
      <Text message="Aggiungi una mancia?" style={styles.question} />
      <View style={styles.buttons}>
        <ShopButton
          disabled={locked}
          label="Nessuna"
          onPress={() => choose(0)}
          selected={tipMinor === 0}
          small
          tone={tipMinor === 0 ? 'red' : 'outline'}
        />
        {[10, 15, 20].map((percent) => {
          const amount =
            preview && Math.round(((preview.goodsMinor + preview.deliveryMinor) * percent) / 100);
          return (
            <Fill key={percent}>
              <ShopButton
                disabled={disabled}
                label={`${percent}%`}
                onPress={() => choose(amount ?? 0)}
                selected={tipMinor === amount}
                small
                tone={tipMinor === amount ? 'red' : 'outline'}
              />
            </Fill>
          );
        })}
      </View>
      <View style={styles.custom}>
        <Text message="Personalizzata €" style={styles.customLabel} />
        <TextInput
          accessibilityMessage="Mancia personalizzata in euro"
          editable={!disabled}
          keyboardType="decimal-pad"
          onChangeText={type}
          placeholderMessage="0.00"
          style={styles.tip}
          value={typed}
        />
      </View>
      {tipMinor > 0 ? (
        <Text style={styles.customLabel}>{['+', money(tipMinor), ' di mancia per lo staff']}</Text>
      ) : null}
    </View>
  );
}

/** An equal share of a row. */
function Fill({ children }: { children: ReactNode }) {
  return <View style={styles.fill}>{children}</View>;
}

/** The same in every language, as the field beside it takes it. */
const plainEuros = (minor: number) => `€${decimalEuros(minor)}`;

const inner = { backgroundColor: shopTones.inner, borderRadius: 14 };

const styles = StyleSheet.create({
  card: {
    ...shopCard,
    borderRadius: 20,
    gap: 12,
    padding: 16,
  },
  head: { alignItems: 'center', flexDirection: 'row', gap: 12 },
  badge: {
    alignItems: 'center',
    backgroundColor: '#2a1520',
    borderRadius: 20,
    height: 40,
    justifyContent: 'center',
    width: 40,
  },
  title: { flex: 1, gap: 2 },
  name: { color: shopColors.text, fontSize: 16, fontWeight: '600' },
  caption: { color: shopColors.muted, fontSize: 11, letterSpacing: 1 },
  wallet: { ...tabular, color: shopColors.text, fontSize: 20, fontWeight: '700', textAlign: 'right' },
  chosen: { ...tabular, color: shopTones.earned, fontSize: 14, fontWeight: '600' },
  right: { textAlign: 'right' },
  centred: { textAlign: 'center' },
  error: { color: '#fa6d87', fontSize: 14, lineHeight: 20 },
  buttons: { flexDirection: 'row', gap: 8 },
  wrapped: { flexWrap: 'wrap' },
  grown: { flexGrow: 1 },
  fill: { flex: 1 },

  field: { ...inner, justifyContent: 'center' },
  points: {
    ...tabular,
    color: shopColors.text,
    fontSize: 30,
    fontWeight: '700',
    minHeight: 60,
    paddingHorizontal: 48,
    textAlign: 'center',
  },
  unit: { position: 'absolute', right: 18 },
  tiles: { flexDirection: 'row', gap: 8 },
  tile: { ...inner, flex: 1, gap: 3, padding: 12 },
  amount: { ...tabular, color: shopColors.text, fontSize: 18, fontWeight: '700' },
  earned: { color: shopTones.earned },
  about: { color: shopColors.muted, fontSize: 12 },

  question: { color: shopColors.text, fontSize: 15, fontWeight: '700' },
  custom: { alignItems: 'center', flexDirection: 'row', gap: 12 },
  customLabel: { color: shopColors.muted, flexShrink: 0, fontSize: 12 },
  tip: {
    ...tabular,
    ...inner,
    color: shopColors.text,
    flex: 1,
    fontSize: 16,
    minHeight: 44,
    minWidth: 0,
    paddingHorizontal: 14,
    textAlign: 'right',
  },
});
