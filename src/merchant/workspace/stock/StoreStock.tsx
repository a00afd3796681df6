/*
 * Lays out one store from its overview: the balance, the forecast, the state of the ledger, the
 * recharge form, the requests and the credits by origin. The overview comes in as a prop and is
 * not changed here; what the person does goes out through stock and recharge. Two links join the
 * parts: the forecast panel can prefill the recharge form, and the form's request for payment
 * reaches the panel as a counter. Texts for origins and policies are looked up by key, with a
 * fallback for keys that are not listed.
 */
import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { PVAutonomyPanel } from './PVAutonomyPanel';
import { RechargeForm } from './RechargeForm';
import { RechargeRequests } from './RechargeRequests';
import type { StockCall } from './stockClient';
import type { StockOverview, StockSource } from './stockRecords';
import type { Recharge } from './useRecharge';
import type { Stock } from './useStock';

type Props = { stock: Stock; recharge: Recharge; overview: StockOverview; call: StockCall };

/** What one store has, how long it lasts, and the ways to more. */
export function StoreStock({ stock, recharge, overview, call }: Props) {
  const { merchant, stockPoints, canRequest, sourceGroups } = overview;
  // A counter and not a flag, so that a second request also reaches the panel as a changed value.
  const [asked, setAsked] = useState(0);

  // Tells the panel of the request and reads the stock again, without naming a store. The load is
  // not awaited, so the panel sees the new count before the reply is in.
  function askForPayment() {
    setAsked(asked + 1);
    void stock.load();
  }

  // Buying needs canRequest to be exactly true, so a missing value counts as no, and it is held
  // back while a request is pending. The key of a source joins origin and policy because one
  // origin may come with several policies; each pair must appear once.
  return (
    <>
      <View>
        <Written style={styles.name}>{merchant.name}</Written>
        <Text message="{points} punti stock" style={styles.balance} values={{ points: stockPoints }} />
      </View>
      <PVAutonomyPanel
        asked={asked}
        balance={stockPoints}
        call={call}
        canBuy={canRequest === true && !stock.pending}
        merchantId={merchant.id}
        onRecharge={recharge.prefill}
      />
      <Standing overview={overview} />
      <RechargeForm onAskForPayment={askForPayment} overview={overview} recharge={recharge} stock={stock} />
      <RechargeRequests overview={overview} stock={stock} />
      <Card title="Accrediti per origine">
        <Text
          message="Crediti storici lordi: non rappresentano i punti residui per singolo acquisto."
          style={smallPrint}
        />
        {sourceGroups.map((group) => (
          <Source key={`${group.origin} ${group.policy}`} {...group} />
        ))}
      </Card>
    </>
  );
}

function Standing({ overview }: Pick<Props, 'overview'>) {
  // The words put into the last sentence are translated on their own with t, apart from the
  // sentence around them.
  const { t } = useAppPreferences();
  const { stockReconciled, openOrders, decay, manualPurchaseEnabled, stockDecayEnabled } = overview;
  return (
    <Card>
      <Text
        message={
          stockReconciled
            ? 'Stock coerente con il netto del ledger.'
            : 'Stock da riconciliare: il saldo comprende dati ancora da verificare.'
        }
        style={prose}
      />
      <Text
        message="{count} ordini aperti · {points} punti di decadimento contabilizzati"
        style={prose}
        values={{ count: openOrders, points: decay.debitedPoints }}
      />
      <Text
        message="Ricarica manuale: {manual}. Decadimento stock: {decay}."
        style={prose}
        values={{
          manual: t(manualPurchaseEnabled ? 'attiva' : 'non attiva'),
          decay: t(stockDecayEnabled ? 'abilitato' : 'non attivo'),
        }}
      />
    </Card>
  );
}

/**
 * Keys are the origins as they stand in the overview; one that is missing here is shown as "Altri
 * accrediti".
 */
const origins: Record<string, string> = {
  stock_purchased: 'Acquisti stock verificati',
  stock_recovery: 'Recuperi da ordini',
  legacy_opening: 'Saldo importato',
  unclassified: 'Origine da verificare',
};

const policies: Record<string, string> = { review: 'da verificare', ordinary: 'con data di acquisto' };

/**
 * Looks at the table's own keys. A plain lookup of "constructor" would find what each object
 * inherits and return a function where a text is expected; here it gives the fallback.
 */
const named = (names: Record<string, string>, key: string, otherwise: string) =>
  Object.hasOwn(names, key) ? (names[key] as string) : otherwise;

/**
 * For example, stock_purchased with ordinary and 500 points reads "Acquisti stock verificati: 500
 * punti con data di acquisto". A policy that is not in the table reads "senza maturazione
 * ordinaria".
 */
function Source({ origin, policy, creditedPoints }: StockSource) {
  const { t } = useAppPreferences();
  return (
    <Text
      message="{origin}: {points} punti {policy}"
      style={prose}
      values={{
        origin: t(named(origins, origin, 'Altri accrediti')),
        points: creditedPoints,
        policy: t(named(policies, policy, 'senza maturazione ordinaria')),
      }}
    />
  );
}

const styles = StyleSheet.create({
  name: { color: colours.muted, fontSize: font.strong, fontWeight: '700' },
  balance: { color: colours.text, fontSize: font.hero, fontWeight: '800', marginTop: space.xs },
});
