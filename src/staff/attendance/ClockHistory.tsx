import { storeMoment } from '#/core/formats/storeTime';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { space } from '#/ui/theme';
import { shortId } from '../supervision/missionFormats';
import { supervisionStyle } from '../supervision/SupervisionLook';
import { attendanceMoney } from './attendanceFormats';
import { Line } from './Line';
import { Punctuality } from './Punctuality';
import type { HistoryItem } from './timeClock';

/** Everything that a profile has worked. */
export function ClockHistory({ history }: { history: HistoryItem[] }) {
  if (history.length === 0) {
    return <Text message="Nessun turno registrato in questo elenco." style={supervisionStyle.copy} />;
  }
  const entries = history.map((item) => ({ id: `${item.provenance}:${item.id}`, item }));
  return (
    <LongList items={entries} rowHeight={190}>
      {({ id, item }) => <Worked item={item} key={id} />}
    </LongList>
  );
}

function Worked({ item }: { item: HistoryItem }) {
  const { t, preferences } = useAppPreferences();
  const { language } = preferences;
  return (
    <View style={styles.entry}>
      <View style={supervisionStyle.card}>
        <Text style={supervisionStyle.heading}>{`${t(item.status)} · ${t(item.provenance)}`}</Text>
        <Line label="Ingresso registrato" value={storeMoment(item.clockIn)} />
        <Line label="Uscita registrata" value={storeMoment(item.clockOut)} />
        <Line label="Durata registrata (min)" value={item.durationMinutes ?? '—'} />
        <Line label="Compenso registrato" value={attendanceMoney(item.earnedMinor, language)} />
        <Line label="Sessione" selectable value={shortId(item.id.replace(/^\w+:/, ''))} />
        <Punctuality session={item.session} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({ entry: { paddingBottom: space.m } });
