/*
 * Shows the money and points of one order as lines of text, each left out when its fact is
 * missing. Before the points are assigned it can give the amount, the rate and the expected
 * cashback; once a receipt exists, the receipt replaces the forecast and lists where the points
 * went. Totals are derived from the receipt at render time, and customerPoints is exported so that
 * the same sum can be used elsewhere. Nothing here asks the shop or keeps state.
 */
import { money } from '#/core/formats/money';
import { StyleSheet, Text, View } from '#/ui/kit';
import { shopColors } from '../look/shopColors';
import { shopStyles } from '../look/shopStyles';
import type { PointsAllocation, PointsReceipt } from '../service/orderPoints';
import type { ShopOrder } from '../service/shopOrder';
import { isCollected, shownInstant } from './orderFacts';

/** What became of an order's money, and of the points that it moved. */
export function OrderPointsSummary({ order }: { order: ShopOrder }) {
  const { cashAmountMinor, cashPaidAt, issuanceRateBps, cashState, cashQuote, pointsReceipt } = order;
  // Only 'completed' counts as assigned. Without a receipt that state raises the alert, while an
  // order that is merely 'paid' still shows the forecast from its quote, if it has one.
  const isAssigned = cashState === 'completed';
  return (
    <View style={styles.summary}>
      {cashAmountMinor === null || cashAmountMinor === undefined ? null : (
        <Text style={styles.line}>
          {[isCollected(order) ? 'Incasso registrato' : 'Da incassare', ': ', money(cashAmountMinor)]}
        </Text>
      )}
      {cashPaidAt ? <Text style={shopStyles.muted}>{shownInstant(cashPaidAt, 'own')}</Text> : null}
      {issuanceRateBps === null || issuanceRateBps === undefined ? null : (
        <Text style={shopStyles.muted}>
          {[
            'Emissione configurata per questo incasso: ',
            issuanceRateBps / 100,
            '% · prima degli eventuali bonus.',
          ]}
        </Text>
      )}
      {!pointsReceipt && isAssigned ? (
        <Text
          accessibilityRole="alert"
          message="Incasso registrato. Ricevuta punti non disponibile: assegnazione da verificare."
          style={styles.warning}
        />
      ) : null}
      {!pointsReceipt && cashQuote && !isAssigned ? (
        <Text style={styles.line}>
          {[
            'Cashback base previsto: ',
            cashQuote.cashbackPoints,
            ' NB · accredito dopo conferma del negozio.',
          ]}
        </Text>
      ) : null}
      {pointsReceipt ? <Receipt receipt={pointsReceipt} /> : null}
    </View>
  );
}

/**
 * Lists the customer's points first, then one line per upline level, then what remains with the
 * administration and the store's stock. A credit to the administration is taken out of adminPool:
 * with a pool of 160 and a credit of 160 the remainder is 0, without a credit it stays 160.
 * Allocations are keyed by level, so a level may appear once per receipt.
 */
function Receipt({ receipt }: { receipt: PointsReceipt }) {
  // The credit may be absent, and its presence alone changes the wording of the levels, the pool
  // and the closing note. Whether it went to the customer matters just for its own line and for
  // the total.
  const { cashback, customerBonus: bonus, administrativeCredit: credit, allocations } = receipt;
  return (
    <>
      <Text message="Ricevuta punti" style={styles.title} />
      <Text selectable style={shopStyles.muted}>
        {receipt.orderId}
      </Text>
      <Points label="Cashback accreditato: " points={cashback} />
      <Bonus label="Bonus primo acquisto: " points={bonus?.firstPurchase} />
      <Bonus label="Bonus primo ordine nel negozio: " points={bonus?.firstStore} />
      <Bonus label="Bonus campagna: " points={bonus?.campaign} />
      <Text style={styles.title}>{['Totale accreditato al cliente: ', customerPoints(receipt), ' NB']}</Text>
      {allocations.map((allocation) => (
        <Level allocation={allocation} isCredited={credit !== undefined} key={allocation.level} />
      ))}
      {credit ? (
        <Text style={styles.line}>
          {[
            'Commissioni amministrative accreditate',
            credit.customer ? ' al cliente' : '',
            ': ',
            credit.points,
            ' NB',
          ]}
        </Text>
      ) : null}
      <Text style={styles.line}>
        {[
          credit ? 'Fondo amministrativo residuo' : 'Fondo amministrativo',
          ': ',
          receipt.adminPool - (credit?.points ?? 0),
          ' NB',
        ]}
      </Text>
      <Text style={shopStyles.muted}>
        {[
          'Scorta utilizzata: ',
          receipt.merchantIssued,
          ' NB · recuperati: ',
          receipt.merchantRecovered,
          ' NB.',
        ]}
      </Text>
      <Text style={shopStyles.muted}>
        {[
          credit
            ? 'Le quote senza superiore sono state accreditate all’amministratore.'
            : 'Le quote senza beneficiario amministrativo revisionato restano al fondo amministrativo.',
          ' I movimenti e il saldo aggiornato sono nel Wallet e nella Rete.',
        ]}
      </Text>
    </>
  );
}

/** All that the customer got for an order. */
export function customerPoints({ cashback, customerBonus, administrativeCredit }: PointsReceipt): number {
  // The administrative credit counts for this customer only when it is marked as theirs; otherwise
  // it went to someone else and must stay out of the sum.
  const credited = administrativeCredit?.customer ? administrativeCredit.points : 0;
  // A missing bonus counts as 0. Cashback 100, bonus 30 and a customer credit of 160 give 290;
  // without that credit, 130.
  return cashback + (customerBonus?.total ?? 0) + credited;
}

function Points({ label, points }: { label: string; points: number }) {
  return <Text style={styles.line}>{[label, points, ' NB']}</Text>;
}

/**
 * A bonus that is absent or 0 gives no line, unlike the cashback, which is shown even at 0.
 */
function Bonus({ label, points = 0 }: { label: string; points?: number }) {
  return points > 0 ? <Points label={label} points={points} /> : null;
}

/**
 * Typed as a Record over the reasons, so a reason added to PointsAllocation fails to compile until
 * it has a text here.
 */
const reasons: Record<PointsAllocation['reason'], string> = {
  active_parent: 'upline idonea',
  missing_parent: 'superiore assente',
  inactive_parent: 'superiore non idoneo',
  self_commission: 'autocommissione esclusa',
};

/** Where the share of one level of the upline went, and why. */
function Level({ allocation, isCredited }: { allocation: PointsAllocation; isCredited: boolean }) {
  const { level, points, destination, reason } = allocation;
  // Applies to shares that did not go to a member: they are named after the administrator once
  // credited, and after the fund until then.
  const administration = isCredited ? 'amministratore' : 'fondo amministrativo';
  return (
    <Text style={shopStyles.muted}>
      {[
        'Livello ',
        level,
        ': ',
        points,
        ' NB · ',
        destination === 'member' ? 'upline' : administration,
        ' · ',
        reasons[reason],
      ]}
    </Text>
  );
}

/**
 * Equal-width digits keep the numbers from shifting as they change.
 */
const styles = StyleSheet.create({
  summary: { gap: 6 },
  line: { color: shopColors.text, fontSize: 14, fontVariant: ['tabular-nums'], lineHeight: 20 },
  title: { color: shopColors.text, fontSize: 15, fontWeight: '800', lineHeight: 21, marginTop: 4 },
  warning: { color: '#fda4af', fontSize: 14, fontWeight: '700', lineHeight: 20 },
});
