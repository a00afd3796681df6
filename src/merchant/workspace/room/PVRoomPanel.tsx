import { useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useJustChanged } from '#/core/screen/useJustChanged';
import { toggleChoice } from '#/core/toggleChoice';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { Field } from '#/ui/Field';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { LabelledField } from '../../LabelledField';
import { ToolHead } from '../../ToolHead';
import { RoomPage } from './RoomPage';
import {
  isOccupied,
  isSeated,
  partySize,
  type RoomOverview,
  type RoomTable,
  stillFree,
  tableLabels,
} from './room';
import { useRoom } from './useRoom';

type Props = { origin: string; getToken: GetToken; actorId: string; storeId: string };

/** The dining room: which tables are free, and the parties that sit at the others. */
export function PVRoomPanel(store: Props) {
  const { room, isUnknown, busy, error, load, refuse, send } = useRoom(store, 'Sala');
  const [picked, setChosen] = useState<string[]>([]);
  const chosen = stillFree(picked, room);
  const [guests, setGuests] = useState('2');
  const [customerName, setCustomerName] = useState('');
  const [formTop, setFormTop] = useState(0);
  const { t } = useAppPreferences();
  const party = `${t('Apri tavolo')} · ${tableLabels(chosen, room)}`;

  async function open() {
    const numGuests = partySize(guests);
    if (chosen.length === 0 || !numGuests) {
      return refuse('Seleziona almeno un tavolo e indica il numero di ospiti.');
    }
    const party = { tableIds: chosen, numGuests, customerName };
    const isOpen = await send('openTableSession', party, (now) => isSeated(party, now));
    if (!isOpen) return;
    setChosen([]);
    setCustomerName('');
  }

  return (
    <RoomPage error={error} opened={chosen.length > 0 ? { label: party, top: formTop } : undefined}>
      <ToolHead area="OPERAZIONI" busy={busy} onRefresh={load} title="Sala" />
      {room.rooms.map(({ id, name }) => (
        <Card key={id}>
          <Written accessibilityRole="header" style={styles.room}>
            {name}
          </Written>
          <View style={styles.tables}>
            {room.tables
              .filter(({ room_id }) => room_id === id)
              .map((table) => (
                <Table
                  busy={busy}
                  isChosen={chosen.includes(table.id)}
                  isOccupied={isOccupied(table, room)}
                  key={table.id}
                  onPress={() => setChosen(toggleChoice(chosen, table.id))}
                  table={table}
                />
              ))}
          </View>
        </Card>
      ))}
      {isUnknown || room.rooms.length > 0 ? null : (
        <Text message="Nessuna sala in questo punto vendita." style={prose} />
      )}
      {chosen.length > 0 ? (
        <View onLayout={({ nativeEvent }) => setFormTop(nativeEvent.layout.y)}>
          <Card>
            <Written accessibilityRole="header" style={styles.room}>
              {party}
            </Written>
            <LabelledField keyboardType="number-pad" label="Ospiti" onChangeText={setGuests} value={guests} />
            <Field
              onChangeText={setCustomerName}
              placeholderMessage="Nome cliente (facoltativo)"
              value={customerName}
            />
            <Button message="Apri sessione" onPress={open} />
          </Card>
        </View>
      ) : null}
      {isUnknown ? null : (
        <OpenTables
          around={[error, chosen.length > 0].join()}
          onClose={(sessionId) =>
            send('closeTableSession', { sessionId }, ({ sessions }) =>
              sessions.every(({ id }) => id !== sessionId),
            )
          }
          room={room}
        />
      )}
    </RoomPage>
  );
}

type TableProps = {
  table: RoomTable;
  isOccupied: boolean;
  isChosen: boolean;
  busy: boolean;
  onPress(): void;
};

function Table({ table, isOccupied: occupied, isChosen, busy, onPress }: TableProps) {
  const { t } = useAppPreferences();
  const { table_number: number, capacity, is_available: isAvailable } = table;
  const state = occupied ? t('Occupato') : counted(t, '{count} posti', capacity);
  const disabled = occupied || !isAvailable || busy;
  return (
    <Pressable
      accessibilityLabel={`${number}, ${state}`}
      accessibilityRole="button"
      accessibilityState={{ disabled, selected: isChosen }}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.table,
        occupied && styles.occupied,
        isChosen && styles.chosen,
        !isAvailable && styles.closed,
      ]}
    >
      <Written style={[styles.number, isChosen && styles.onChosen]}>{String(number)}</Written>
      <Written numberOfLines={1} style={[styles.state, isChosen && styles.onChosen]}>
        {state}
      </Written>
    </Pressable>
  );
}

type OpenProps = {
  room: RoomOverview;
  /** Tells what stands around them: as that comes and goes, they move. */
  around: string;
  onClose(sessionId: string): void;
};

function OpenTables({ room, around, onClose }: OpenProps) {
  const { t } = useAppPreferences();
  // Another party sits under the finger then, and a second tap would close its table.
  const hasMoved = useJustChanged([around, ...room.sessions.map(({ id }) => id)].join());
  if (room.sessions.length === 0) return null;
  return (
    <Card>
      <Heading message="Tavoli aperti" />
      {room.sessions.map(({ id, table_ids, num_guests, customer_name, status }) => (
        <View key={id} style={styles.session}>
          <View style={styles.about}>
            <Written style={styles.labels}>{tableLabels(table_ids, room)}</Written>
            <Written style={smallPrint}>
              {[counted(t, '{count} ospiti', num_guests), customer_name, t(status)]
                .filter(Boolean)
                .join(' · ')}
            </Written>
          </View>
          <TextLink disabled={hasMoved} message="Chiudi" onPress={() => onClose(id)} />
        </View>
      ))}
    </Card>
  );
}

const styles = StyleSheet.create({
  room: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  tables: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  table: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    flexBasis: '30%',
    flexGrow: 1,
    gap: 2,
    justifyContent: 'center',
    maxWidth: '32%',
    minHeight: 64,
    padding: space.s,
  },
  occupied: { backgroundColor: colours.accentGround, borderColor: colours.accentText },
  chosen: { backgroundColor: colours.accent, borderColor: colours.accent },
  closed: { opacity: 0.45 },
  number: { color: colours.text, fontSize: font.strong, fontWeight: '800', textAlign: 'center' },
  state: { color: colours.muted, fontSize: font.tiny, fontWeight: '600' },
  onChosen: { color: '#ffffff' },
  session: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  about: { flex: 1, gap: 2 },
  labels: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
