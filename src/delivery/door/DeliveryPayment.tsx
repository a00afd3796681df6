/*
 * Shows a payment link as a QR code and keeps the sheet in step with the payment until it ends.
 * `useDoorPayment` starts `followDoorPayment` when the sheet mounts and merges each partial change
 * into one state. `Standing` turns that state into a paid notice, a line of text or the code,
 * while the footer decides whether a retry is offered. Closing the sheet unmounts the hook, which
 * stops the following but cancels no payment.
 */
import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { euros } from '#/drivers/runs/deliveries';
import { Button } from '#/ui/Button';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { QrPlate } from '#/ui/qr/QrPlate';
import { Sheet } from '#/ui/Sheet';
import { colours, font, prose, space } from '#/ui/theme';
import { type DoorPayment, followDoorPayment, isPaid } from './doorPayment';

type Props = {
  origin: string;
  getToken: GetToken;
  /** The driver's account. */
  actorId: string;
  deliveryId: string;
  amountMinor: number;
  onClose(): void;
  onPaid(): void;
};

/** The customer at the door pays by card on their own phone, by a code that the driver shows them. */
export function DeliveryPayment({ amountMinor, onClose, ...asked }: Props) {
  const { payment, retry } = useDoorPayment(asked);
  const { status, isUnsure } = payment;
  // Retry goes away in two cases: the money is in, or the outcome is for the store to settle and
  // the customer must not pay again. While loading, open, processing, expired or failed it stays.
  const canRetry = !isPaid(status) && status !== 'review';
  // Alone it stands where the other button stood.
  const hasMoved = useJustChanged(canRetry);
  return (
    <Sheet
      footer={
        <View style={styles.buttons}>
          {canRetry ? (
            <View style={styles.button}>
              <RetryButton onPress={retry} status={status} />
            </View>
          ) : null}
          <View style={styles.button}>
            <Button
              disabled={hasMoved}
              kind={isPaid(status) ? 'main' : 'quiet'}
              message="Chiudi"
              onPress={onClose}
            />
          </View>
        </View>
      }
      most="96%"
      onClose={onClose}
    >
      <Text
        accessibilityRole="header"
        message="Incasso con carta · {amount}"
        style={styles.title}
        values={{ amount: euros(amountMinor) }}
      />
      <Standing payment={payment} />
      {isUnsure ? (
        <Notice message="Pagamento non confermato. Verifica lo stesso tentativo senza richiedere un secondo pagamento." />
      ) : null}
    </Sheet>
  );
}

function useDoorPayment({
  origin,
  getToken,
  actorId,
  deliveryId,
  onPaid,
}: Omit<Props, 'amountMinor' | 'onClose'>) {
  const [payment, setPayment] = useState<DoorPayment>({ status: 'loading', isUnsure: false });
  // Held in a ref because the effect creates it after the first render, and `retry` must reach the
  // current one without a render of its own.
  const following = useRef<ReturnType<typeof followDoorPayment>>(null);
  // An effect event sees the newest `onPaid` without being a dependency. Otherwise a parent that
  // passes a new function at each render would restart the effect, and each restart asks with
  // `startOnline`.
  const tell = useEffectEvent((change: Partial<DoorPayment>) => {
    // Changes are partial: `{ isUnsure: true }` after a failed look leaves status and url alone,
    // so the customer can still scan the code. An explicit `url: undefined` does take the code
    // away.
    setPayment((now) => ({ ...now, ...change }));
    if (change.status && isPaid(change.status)) onPaid();
  });
  useEffect(() => {
    const scope = { origin, getToken, actorId };
    const followed = followDoorPayment(scope, deliveryId, (change) => tell(change));
    following.current = followed;
    // Another account or delivery stops the old following before a new one begins, so a late
    // answer for the old one is dropped.
    return followed.stop;
  }, [origin, getToken, actorId, deliveryId]);
  return { payment, retry: () => following.current?.retry() };
}

function Standing({ payment: { status, url } }: { payment: DoorPayment }) {
  // The order matters: paid comes first, then whatever has no url, and only what remains shows a
  // code to pay by.
  if (isPaid(status)) return <Notice kind="good" message="Pagato. Puoi consegnare e chiudere il viaggio." />;
  if (!url) {
    return (
      <View style={styles.waiting}>
        {status === 'loading' ? <ActivityIndicator /> : null}
        <Text accessibilityLiveRegion="polite" message={statusText(status)} style={styles.status} />
      </View>
    );
  }
  return (
    <>
      <QrPlate accessibilityMessage="QR di pagamento" quietZone={10} size={200} value={url} />
      <Text
        message="Il cliente inquadra il QR e paga dal suo telefono. Il pagamento si conferma automaticamente qui."
        style={[prose, styles.middle]}
      />
      <View style={styles.waiting}>
        <ActivityIndicator />
        <Text message="In attesa del pagamento…" style={styles.status} />
      </View>
    </>
  );
}

function statusText(status: DoorPayment['status']): string {
  switch (status) {
    case 'loading':
      return 'Genero il QR di pagamento…';
    case 'processing':
      return 'Pagamento in elaborazione. Attendi la conferma.';
    case 'expired':
    case 'failed':
      return 'Tentativo terminato senza incasso.';
    case 'review':
      return 'Esito da verificare con il negozio. Non pagare di nuovo.';
    default:
      // Reached, for example, by an `open` payment whose link `checkoutUrl` didn't accept: there
      // is no code to show, but the payment exists.
      return 'Pagamento da verificare.';
  }
}

function RetryButton({ status, onPress }: { status: DoorPayment['status']; onPress(): void }) {
  // Both labels lead to the same `retry`. After an attempt that expired or failed it means a new
  // payment; otherwise it asks about the one under way.
  const message = status === 'expired' || status === 'failed' ? 'Nuovo tentativo' : 'Verifica pagamento';
  // Who meant to look must not ask the customer for a second payment.
  const isOther = useJustChanged(message);
  return <Button disabled={isOther} message={message} onPress={onPress} />;
}

const styles = StyleSheet.create({
  title: { color: colours.text, fontSize: font.title, fontWeight: '800', textAlign: 'center' },
  middle: { textAlign: 'center' },
  buttons: { flexDirection: 'row', gap: space.s },
  button: { flex: 1 },
  waiting: { alignItems: 'center', flexDirection: 'row', gap: space.m, justifyContent: 'center' },
  status: {
    color: colours.text,
    flexShrink: 1,
    fontSize: font.strong,
    fontWeight: '700',
    textAlign: 'center',
  },
});
