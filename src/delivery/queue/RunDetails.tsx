import { useState } from 'react';
import { type Delivery, deliveryQrValue, euros, phaseOf } from '#/drivers/runs/deliveries';
import { filled } from '#/i18n/filled';
import { openLink } from '#/platform/links';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Figures } from '#/ui/Figures';
import { Alert, StyleSheet, Text, View } from '#/ui/kit';
import { QrPlate } from '#/ui/qr/QrPlate';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { openDirections } from '../directions';
import { dialable, paidDistance, tripTimes } from './cardFacts';
import type { QueueHandlers, QueueViewer } from './DriverDeliveryQueue';
import { PhaseButton } from './PhaseButton';

type Props = { run: Delivery; now: number; busy: boolean; viewer: QueueViewer; on: QueueHandlers };

/** All about one run, and what its viewer can do with it. */
export function RunDetails({ run, now, busy, viewer, on }: Props) {
  const { customer_name, receipt_reference, notes, driver_reward_id } = run;
  const isMine = run.driver_user_id === viewer.actorId;
  const isInvolved = isMine || viewer.canManage;
  const isMoving = run.state === 'in_transit';
  const openMap = () => openDirections(run.address).catch(() => on.error('Impossibile aprire la mappa.'));
  return (
    <View style={styles.details}>
      <Customer name={customer_name} reference={receipt_reference ?? ''} />
      {notes ? <Written style={styles.notes}>{notes}</Written> : null}
      <RunFigures now={now} run={run} />
      <CallButton on={on} run={run} />
      <PhaseButton busy={busy} on={on} phase={phaseOf(run, viewer)} run={run} />
      {isMoving ? <Button icon="Navigation" kind="quiet" message="Naviga" onPress={openMap} /> : null}
      {isInvolved ? <Proof busy={busy} on={on} run={run} viewer={viewer} /> : null}
      {isMine && isMoving ? (
        <Button disabled={busy} kind="quiet" message="Segnala problema" onPress={() => on.issue(run)} />
      ) : null}
      {isInvolved ? (
        <Button
          disabled={busy}
          kind="quiet"
          message="Apri foto ticket"
          onPress={() => on.run('photo', run.id)}
        />
      ) : null}
      {viewer.canManage ? <StoreTools busy={busy} on={on} run={run} viewer={viewer} /> : null}
      {run.state === 'delivered' ? (
        <Text
          message="Corsa chiusa. I chilometri A/R e il compenso sono stati congelati nei conti."
          style={smallPrint}
        />
      ) : null}
      {driver_reward_id ? (
        <Text
          message="Premio puntualità confermato: {points} punti"
          style={styles.reward}
          values={{ points: run.driver_reward_points ?? 0 }}
        />
      ) : null}
    </View>
  );
}

function Customer({ name, reference }: { name: string; reference: string }) {
  const { t } = useAppPreferences();
  const words = [name || t('Cliente non indicato'), reference && `#${reference}`];
  return <Written style={styles.customer}>{words.filter(Boolean).join(' · ')}</Written>;
}

function RunFigures({ run, now }: Pick<Props, 'run' | 'now'>) {
  const { t } = useAppPreferences();
  const { elapsed, estimate, difference } = tripTimes(run, now);
  const km = paidDistance(run);
  const payout = run.payout_minor ?? null;
  if (km === null && payout === null && elapsed === null) return null;
  return (
    <Figures
      figures={[
        {
          caption: 'DISTANZA PAGATA',
          value: km === null ? '—' : filled(t('{km} km A/R'), { km: km.toFixed(1) }),
        },
        { caption: 'COMPENSO', value: payout === null ? '—' : euros(payout) },
        ...(difference === null
          ? []
          : [
              { caption: 'TEMPO', value: `${elapsed}/${estimate} min` },
              {
                caption: 'DIFFERENZA',
                value: `${difference > 0 ? '+' : ''}${difference} min`,
                colour: difference > 0 ? colours.danger : '#4ade80',
              },
            ]),
      ]}
      ground="box"
      size="strong"
    />
  );
}

function CallButton({ run, on }: Pick<Props, 'run' | 'on'>) {
  const { t } = useAppPreferences();
  const number = dialable(run.customer_phone);
  if (!number) return null;
  return (
    <Button
      accessibilityLabel={filled(t('Chiama {name}'), { name: run.customer_name || t('cliente') })}
      icon="Phone"
      kind="quiet"
      message={run.customer_phone}
      onPress={() => openLink(`tel:${number}`).catch(() => on.error('Impossibile aprire il telefono.'))}
    />
  );
}

function Proof({ run, busy, viewer, on }: Omit<Props, 'now'>) {
  if (!viewer.proofEnabled || !['in_transit', 'delivered'].includes(run.state)) return null;
  return (
    <View style={styles.pair}>
      <View style={styles.half}>
        <Button
          disabled={busy}
          kind="quiet"
          message="Foto prova di consegna"
          onPress={() => on.proof(run.id)}
        />
      </View>
      <View style={styles.half}>
        <Button disabled={busy} kind="quiet" message="Vedi prova" onPress={() => on.run('proof', run.id)} />
      </View>
    </View>
  );
}

/** What the store does with a run: hands it out, and notes that it was paid for. */
function StoreTools({ run, busy, viewer, on }: Omit<Props, 'now'>) {
  const { t } = useAppPreferences();
  const { assignId, assignName } = viewer;
  const isPending = run.state === 'pending';

  function askForPayment() {
    const question = run.driver_paid
      ? 'Annullare la registrazione? I punti già assegnati resteranno registrati.'
      : 'Confermi che il compenso è stato pagato al driver?';
    Alert.alert(t('Pagamento compenso'), t(question), [
      { text: t('Annulla'), style: 'cancel' },
      { text: t('Confermo'), onPress: () => on.run('nativeDeliveryPaid', run.id) },
    ]);
  }

  return (
    <>
      {isPending && !run.driver_user_id ? <PickupCode id={run.id} /> : null}
      {isPending && assignId && run.driver_user_id !== assignId ? (
        <Button
          disabled={busy}
          message={filled(t('Assegna a {name}'), { name: assignName || t('driver selezionato') })}
          onPress={() => on.run('assign', run.id)}
        />
      ) : null}
      {run.state === 'delivered' && run.payout_minor != null ? (
        <Button
          disabled={busy}
          kind="quiet"
          message={run.driver_paid ? 'Annulla registrazione compenso pagato' : 'Registra compenso pagato'}
          onPress={askForPayment}
        />
      ) : null}
    </>
  );
}

/** The code with which a driver takes the run at the counter. */
function PickupCode({ id }: { id: string }) {
  const [isShown, setShown] = useState(false);
  return (
    <>
      <Button
        kind="quiet"
        message={isShown ? 'Nascondi QR consegna' : 'Mostra QR consegna'}
        onPress={() => setShown(!isShown)}
      />
      {isShown ? (
        <QrPlate accessibilityMessage="QR consegna" quietZone={8} size={180} value={deliveryQrValue(id)} />
      ) : null}
    </>
  );
}

const styles = StyleSheet.create({
  /** Close together: the step at the door should be in sight with the address. */
  details: { gap: space.s, padding: space.m, paddingTop: 0 },
  customer: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  notes: { color: '#fbbf24', fontSize: font.body, lineHeight: 21 },
  pair: { flexDirection: 'row', gap: space.s },
  half: { flex: 1 },
  reward: { color: '#4ade80', fontSize: font.small, fontWeight: '700' },
});
