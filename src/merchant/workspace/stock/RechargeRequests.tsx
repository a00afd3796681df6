/*
 * Lists a store's recharge requests and, for a reviewer, adds a field for the reason and the links
 * to approve or reject. The overview supplies the requests and the right to review;
 * useRechargeReview holds the reason and carries out the decision. One reason field serves the
 * whole list, so what is typed there goes with whichever request is decided next. A request shows
 * its links when the reader may review and the request itself is still open.
 */
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card, Heading } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { money } from './stockFormats';
import type { StockOverview, StockPurchaseRequest } from './stockRecords';
import { useRechargeReview } from './useRechargeReview';
import type { Stock } from './useStock';

type Props = { stock: Stock; overview: StockOverview };

/** What the store asked for, and the word of whoever checks its payments. */
export function RechargeRequests({ stock, overview }: Props) {
  const { canReview, requests, requestsTruncated } = overview;
  // Called for readers without the right to review too, since React needs the same hooks on each
  // render; for them the field and the links are simply not drawn.
  const { reason, setReason, review } = useRechargeReview(stock);
  // The right to review is passed down as the presence of onDecide: without it a row gets
  // undefined and has no links to offer. `busy` comes from the shared stock, so one running action
  // disables the links of the whole list.
  return (
    <>
      {canReview ? (
        <Card title="Verifica amministrativa">
          <Text
            message="Approva solo dopo aver verificato il pagamento offline. L’approvazione accredita lo stock PV."
            style={prose}
          />
          <Field
            accessibilityMessage="Motivo verifica offline"
            maxLength={2000}
            multiline
            onChangeText={setReason}
            placeholderMessage="Motivo ed evidenza della verifica"
            value={reason}
          />
        </Card>
      ) : null}
      <View style={styles.list}>
        <Heading message="Richieste" />
        {requests.length === 0 ? <Text message="Nessuna richiesta registrata." style={prose} /> : null}
        <LongList items={requests} rowHeight={96}>
          {(request) => (
            <Request
              busy={stock.busy}
              key={request.id}
              onDecide={canReview ? (word) => review(request, word) : undefined}
              request={request}
            />
          )}
        </LongList>
        {requestsTruncated ? (
          <Text
            message="Sono mostrate le 100 richieste più recenti, con quelle aperte prima."
            style={smallPrint}
          />
        ) : null}
      </View>
    </>
  );
}

/**
 * Italian names by status. A status that is not a key here is shown as "Rifiutata", so a new one
 * needs its own entry to read differently.
 */
const states: Record<string, string> = {
  pending: 'In verifica',
  approved: 'Approvata',
  paid_card: 'Pagata con carta',
};

type RequestProps = {
  request: StockPurchaseRequest;
  busy: boolean;
  /**
   * Left out for a reader who may not review.
   */
  onDecide?(word: 'approve' | 'reject'): void;
};

function Request({ request, busy, onDecide }: RequestProps) {
  const { t } = useAppPreferences();
  const { id, points, totalMinor, status, providerBound, providerPaymentStatus, decisionReceipt } = request;
  // hasOwn keeps inherited names out: a status of "constructor" would otherwise find a function on
  // the object's prototype, where a text is expected.
  const state = Object.hasOwn(states, status) ? (states[status] as string) : 'Rifiutata';
  // All three must hold before a decision by hand is offered. A pending request that is bound to
  // an online payment fails the second test and shows a note in place of the links; an approved
  // one fails the first.
  const isOpen = status === 'pending' && !providerBound && providerPaymentStatus === 'pending';
  // The amount is kept in minor units, so 605 is drawn as 6,05 €. The line about the offline check
  // appears when the receipt says it took place, with a dash if the stock after it is not known.
  return (
    <View style={styles.request}>
      <Text
        message="{points} punti · {amount} · {state}"
        style={styles.what}
        values={{ points, amount: money(totalMinor), state: t(state) }}
      />
      <Text style={styles.id}>{id}</Text>
      {decisionReceipt?.offlinePaymentVerified ? (
        <Text
          message="Verifica offline · stock dopo {points}"
          style={smallPrint}
          values={{ points: decisionReceipt.stockAfter ?? '—' }}
        />
      ) : null}
      {providerBound ? (
        <Text message="Collegata a un pagamento online: gestione manuale esclusa." style={smallPrint} />
      ) : null}
      {onDecide && isOpen ? (
        <View style={styles.decision}>
          <TextLink disabled={busy} message="Approva pagamento offline" onPress={() => onDecide('approve')} />
          <TextLink disabled={busy} message="Rifiuta" onPress={() => onDecide('reject')} />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.m },
  request: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    gap: space.xs,
    marginBottom: space.s,
    padding: space.m,
  },
  what: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  id: { color: colours.muted, fontSize: font.tiny },
  decision: { flexDirection: 'row', flexWrap: 'wrap', gap: space.l },
});
