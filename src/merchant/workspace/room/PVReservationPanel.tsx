import { useState } from 'react';
import { dateFormatter } from '#/core/formats/formatter';
import type { GetToken } from '#/core/requests/exchange';
import { emptied } from '#/core/screen/answered';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { toggleChoice } from '#/core/toggleChoice';
import { filled } from '#/i18n/filled';
import { Alert } from '#/platform/alert';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel } from '#/ui/NativeBack';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { useUnsaved } from '#/ui/useUnsaved';
import { Written } from '#/ui/Written';
import { LabelledField } from '../../LabelledField';
import { ToolHead } from '../../ToolHead';
import { RoomPage } from './RoomPage';
import {
  hasReached,
  holds,
  newReservation,
  nextSteps,
  type ReservationDraft,
  reservationFrom,
} from './reservations';
import { type Reservation, type RoomOverview, type RoomTable, tableLabels } from './room';
import { useRoom } from './useRoom';

type Props = { origin: string; getToken: GetToken; actorId: string; storeId: string };

/** The guests who are expected, and the next one on the phone. */
export function PVReservationPanel(store: Props) {
  const { room, isUnknown, busy, error, load, refuse, send } = useRoom(store, 'Prenotazioni');
  const { t } = useAppPreferences();
  const [draft, setDraft] = useState(newReservation);
  const [taken, setTaken] = useState('');
  useUnsaved([draft.name, draft.phone, draft.email], backLevel.page, !busy);
  const isEmpty = !(draft.name + draft.phone).trim();

  async function reserve() {
    // A second tap finds the form that the first one has emptied.
    if (taken && isEmpty) return;
    setTaken('');
    // A table that has closed meanwhile is no longer there to be taken back.
    const tableIds = draft.tableIds.filter((id) =>
      room.tables.some((one) => one.id === id && one.is_available),
    );
    const reservation = reservationFrom({ ...draft, tableIds });
    if (!reservation) return refuse('Completa nome, telefono, data, ora e numero ospiti.');
    const isTaken = await send('createReservation', reservation, (now) => holds(now, reservation));
    if (!isTaken) return;
    setDraft((now) => emptied(now, draft, { name: '', phone: '', email: '', tableIds: [] }));
    setTaken(reservation.customerName);
  }

  return (
    <RoomPage
      done={taken ? filled(t('Prenotazione confermata: {name}.'), { name: taken }) : ''}
      error={error}
    >
      <ToolHead area="OPERAZIONI" busy={busy} onRefresh={load} title="Prenotazioni" />
      <Card title="Nuova prenotazione">
        <Fields draft={draft} onChange={(part) => setDraft({ ...draft, ...part })} tables={room.tables} />
        <Button disabled={busy} message="Conferma prenotazione" onPress={reserve} />
      </Card>
      <Card title="Prossime">
        {isUnknown ? null : (
          <ExpectedParties
            error={error}
            onStep={(reservationId, status) => {
              setTaken('');
              void send('reservationStatus', { reservationId, status }, (now) =>
                hasReached(now, reservationId, status),
              );
            }}
            room={room}
          />
        )}
      </Card>
    </RoomPage>
  );
}

type FieldsProps = {
  draft: ReservationDraft;
  tables: RoomTable[];
  onChange(part: Partial<ReservationDraft>): void;
};

function Fields({ draft, tables, onChange }: FieldsProps) {
  const { tableIds } = draft;
  const free = tables.filter(({ is_available }) => is_available);
  return (
    <>
      <Field
        onChangeText={(name) => onChange({ name })}
        placeholderMessage="Nome cliente"
        value={draft.name}
      />
      <Field
        keyboardType="phone-pad"
        onChangeText={(phone) => onChange({ phone })}
        placeholderMessage="Telefono"
        value={draft.phone}
      />
      <Field
        autoCapitalize="none"
        keyboardType="email-address"
        onChangeText={(email) => onChange({ email })}
        placeholderMessage="Email (facoltativa)"
        value={draft.email}
      />
      <View style={styles.row}>
        <View style={styles.day}>
          <LabelledField
            label="Data"
            onChangeText={(day) => onChange({ day })}
            placeholderMessage="AAAA-MM-GG"
            value={draft.day}
          />
        </View>
        <View style={styles.time}>
          <LabelledField
            label="Ora"
            onChangeText={(time) => onChange({ time })}
            placeholderMessage="HH:MM"
            value={draft.time}
          />
        </View>
        <View style={styles.guests}>
          <LabelledField
            keyboardType="number-pad"
            label="Ospiti"
            onChangeText={(guests) => onChange({ guests })}
            value={draft.guests}
          />
        </View>
      </View>
      <Text message="Tavolo facoltativo" style={smallPrint} />
      <View style={styles.tables}>
        {free.map(({ id, table_number: number, capacity }) => (
          <Chip
            key={id}
            message={`${number} · ${capacity}`}
            onPress={() => onChange({ tableIds: toggleChoice(tableIds, id) })}
            selected={tableIds.includes(id)}
          />
        ))}
      </View>
    </>
  );
}

/** As each language writes a date and time unasked. */
const moment = dateFormatter({
  year: 'numeric',
  month: 'numeric',
  day: 'numeric',
  hour: 'numeric',
  minute: 'numeric',
  second: 'numeric',
});

type PartiesProps = { room: RoomOverview; error: string; onStep(id: string, status: string): void };

function ExpectedParties({ room, error, onStep }: PartiesProps) {
  const { reservations } = room;
  // Another party stands under the finger then, and a second tap would send it away.
  const hasMoved = useJustChanged([error, ...reservations.map(({ id, status }) => id + status)].join());
  if (reservations.length === 0) return <Text message="Nessuna prenotazione aperta." style={prose} />;
  return reservations.map((reservation) => (
    <Expected
      disabled={hasMoved}
      key={reservation.id}
      onStep={(status) => onStep(reservation.id, status)}
      reservation={reservation}
      tables={reservation.table_ids?.length ? tableLabels(reservation.table_ids, room) : ''}
    />
  ));
}

type ExpectedProps = {
  reservation: Reservation;
  tables: string;
  disabled: boolean;
  onStep(status: string): void;
};

function Expected({ reservation, tables, disabled, onStep }: ExpectedProps) {
  const { customer_name: name, customer_phone: phone, num_guests: guests, status } = reservation;
  const party = `${name} · ${guests}`;
  const { t } = useAppPreferences();
  // Where the line is too long it breaks after the time, never within the number or before a lone table.
  const contact = [phone.replaceAll(' ', '\u00a0'), tables].filter(Boolean).join('\u00a0·\u00a0');
  const details = [moment(new Date(reservation.reservation_at)), contact];
  /** It leaves the list for good, and the guest's number with it. */
  const cancel = (next: string) =>
    Alert.alert(t('Annullare la prenotazione?'), party, [
      { text: t('No'), style: 'cancel' },
      { text: t('Annulla prenotazione'), style: 'destructive', onPress: () => onStep(next) },
    ]);
  return (
    <View style={styles.expected}>
      <View style={styles.about}>
        <Written style={styles.name}>{party}</Written>
        <Written style={smallPrint}>{details.filter(Boolean).join(' · ')}</Written>
        <Text message={status} style={smallPrint} />
      </View>
      <View style={styles.steps}>
        {nextSteps(status).map(({ message, status: next, isWarning }) =>
          isWarning ? (
            <View key={next}>
              <TextLink disabled={disabled} message={message} onPress={() => cancel(next)} />
            </View>
          ) : (
            <Button
              disabled={disabled}
              key={next}
              kind="quiet"
              message={message}
              onPress={() => onStep(next)}
            />
          ),
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'flex-end', flexDirection: 'row', gap: space.s },
  day: { flex: 8 },
  time: { flex: 5 },
  guests: { flex: 5 },
  tables: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  expected: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  about: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  steps: { alignItems: 'center', gap: space.xs },
});
