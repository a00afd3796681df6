import type { OperationsProfile } from '#/staff/hub/operationsView';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { QrPlate } from '#/ui/qr/QrPlate';
import { colours, font, space } from '#/ui/theme';
import { AccountBinding } from './AccountBinding';
import { AttendanceRow } from './AttendanceRow';
import { DeliveryRow } from './DeliveryRow';
import { PayoutTotals } from './DriversOverview';
import { FuturePayForm } from './FuturePayForm';
import { ShiftPlanForm } from './ShiftPlanForm';
import { ShiftRow } from './ShiftRow';
import { deliveredRuns } from './storeWork';
import type { OperationsDesk } from './useOperations';

type Props = { person: OperationsProfile; desk: OperationsDesk; actorId: string; onClose(): void };

/** One person's whole history at the store, and what a manager does about it. */
export function PersonDetail({ person, desk, actorId, onClose }: Props) {
  const { work } = desk;
  const { id, kind, display_name: name, user_id: userId, qr_value: code } = person;
  const isDriver = kind === 'driver';
  const history = work.history.filter(({ profile_id }) => profile_id === id);
  return (
    <View style={styles.detail}>
      <Button kind="quiet" message="Chiudi dettaglio e torna alle persone" onPress={onClose} />
      <Text
        accessibilityRole="header"
        message="{name} · storico completo"
        style={styles.name}
        values={{ name }}
      />
      {work.canManage && !userId ? (
        <AccountBinding actorId={actorId} desk={desk} key={id} person={person} />
      ) : null}
      {work.canManage && isDriver ? <FuturePayForm desk={desk} profileId={id} /> : null}
      {work.canManage && !isDriver ? <ShiftPlanForm desk={desk} profileId={id} /> : null}
      {isDriver ? <PayoutTotals runs={deliveredRuns({ history })} /> : null}
      {code ? <QrPlate accessibilityMessage="QR del profilo" quietZone={8} size={180} value={code} /> : null}
      <LongList items={work.attendance.filter(({ employee_id }) => employee_id === id)} rowHeight={90}>
        {(session) => <AttendanceRow desk={desk} key={session.id} session={session} />}
      </LongList>
      <LongList
        items={history.filter((row) => row.kind === 'delivery' || row.kind === 'shift')}
        rowHeight={90}
      >
        {(row) =>
          row.kind === 'delivery' ? (
            <DeliveryRow desk={desk} key={row.id} run={row} />
          ) : (
            <ShiftRow key={row.id} shift={row} />
          )
        }
      </LongList>
    </View>
  );
}

const styles = StyleSheet.create({
  detail: { gap: space.m },
  name: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});
