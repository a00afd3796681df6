import type { OperationsHistory } from '#/staff/hub/operationsView';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Field } from '#/ui/Field';
import { num } from '../../runs/deliveries';
import { isDelivered, roundTripKm, typedCents, workEuro, workTime } from './storeWork';
import type { OperationsDesk } from './useOperations';
import { WorkRow } from './WorkRow';

type Props = { run: OperationsHistory; desk: OperationsDesk };

/** A delivery of the records from before, and whether its driver was paid for it. */
export function DeliveryRow({ run, desk }: Props) {
  const { t } = useAppPreferences();
  const { source_snapshot: snapshot, payout_minor: payout, paid } = run;
  const facts = [
    workTime(snapshot.delivered_at),
    `${roundTripKm(run) ?? '—'} km`,
    workEuro(payout) ?? t('Compenso storico non registrato'),
    t(paid ? 'Pagato' : 'Da pagare'),
  ];
  const isOpen = desk.work.canManage && isDelivered(snapshot);
  return (
    <WorkRow facts={facts}>
      {isOpen && num(payout) === null ? <PayoutForm desk={desk} run={run} /> : null}
      {isOpen && num(payout) !== null ? <PaidMark desk={desk} run={run} /> : null}
    </WorkRow>
  );
}

function PayoutForm({ run: { id }, desk }: Props) {
  const { busy, forms, write, send } = desk;
  const typed = forms.payout[id] ?? '';
  const confirm = () =>
    send(
      () => ({ action: 'reviewPayout', historyId: id, amountMinor: typedCents(typed), confirmed: true }),
      ({ history }) => history.some((row) => row.id === id && num(row.payout_minor) === typedCents(typed)),
    );
  return (
    <>
      <Field
        keyboardType="decimal-pad"
        onChangeText={(text) => write({ payout: { ...forms.payout, [id]: text } })}
        placeholderMessage="Compenso storico verificato €"
        value={typed}
      />
      <Button disabled={busy} message="Confermo importo storico" onPress={() => void confirm()} />
    </>
  );
}

/** Notes a payment that was made outside the app, or takes the note back. */
function PaidMark({ run: { id, paid = false }, desk }: Props) {
  const note = () =>
    desk.send(
      () => ({ action: 'driverPaid', historyId: id, paid: !paid }),
      ({ history }) => history.some((row) => row.id === id && Boolean(row.paid) !== paid),
    );
  return (
    <Button
      disabled={desk.busy}
      kind="quiet"
      message={paid ? 'Annulla registrazione pagamento' : 'Registra compenso pagato'}
      onPress={() => void note()}
    />
  );
}
