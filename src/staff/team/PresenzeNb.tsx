/*
 * Shows the team's presence at one moment: four counts, the alarms for people late or absent, and
 * a coloured line per person. The time from `useNow` goes with profiles, attendance and plans into
 * `presenzeView`, and the counts, alarms and lines all come from that one result, so they agree
 * with each other and with the time printed above the list. The lines are memoised, which helps
 * only as long as unchanged rows keep their identity from one result to the next.
 */
import { memo } from 'react';
import { madeOnce } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';
import { useNow } from '#/core/screen/useNow';
import { useUnchangedParts } from '#/core/screen/useUnchangedParts';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { MemberAvatar } from '#/ui/avatars/MemberAvatar';
import { StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { colours, font, prose, radius, smallPrint, space, tinted } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { OperationsAttendance, OperationsPlan, OperationsProfile } from '../hub/operationsView';
import { type PresenceAlarm, type PresenceRow, type PresenceStatus, presenzeView } from './presenze';
import { clockLabel } from './today';

type Props = {
  profiles: OperationsProfile[];
  attendance: OperationsAttendance[];
  plans: OperationsPlan[];
  locale: string;
};

/** Who of the team is there now, who is expected, and who is late or missing. */
export function PresenzeNb({ profiles, attendance, plans, locale }: Props) {
  // Lateness and absence depend on the time as well as on the data, so the board must be worked
  // out again even when no prop has changed.
  const now = useNow(30_000);
  // `presenzeView` runs on every render and may return new objects with the same content. `memo`
  // on `Presence` compares `row` by identity, so without this step each tick could draw all the
  // lines again.
  const view = useUnchangedParts(presenzeView(profiles, attendance, plans, now));
  const { rows, late, absent, present, scheduled } = view;
  // The tiles for late and absent people count the very lists that `Alarms` prints: with 2 absent
  // and 1 late they read 2 and 1, and the alarm badge reads 3. With both lists empty the alarm box
  // is left out.
  return (
    <View style={styles.board}>
      <View style={styles.tiles}>
        <Tile colour="#86efac" count={present} tone="#10b981" message="Presenti Ora" />
        <Tile colour="#93c5fd" count={scheduled} tone="#3b82f6" message="Programmati" />
        <Tile colour="#fcd34d" count={late.length} tone="#f59e0b" message="Ritardi" />
        <Tile colour="#fca5a5" count={absent.length} tone="#ef4444" message="Assenti" />
      </View>
      {absent.length + late.length > 0 ? <Alarms absent={absent} late={late} /> : null}
      <View style={styles.card}>
        <Text accessibilityRole="header" message="Presenze in Tempo Reale" style={styles.title} />
        <Text
          message="Aggiornato: {time}"
          style={smallPrint}
          values={{ time: exactTime(locale).format(now) }}
        />
        {rows.length === 0 ? <Text message="Nessuna persona trovata" style={prose} /> : null}
        <LongList items={rows} rowHeight={74}>
          {(row) => <Presence key={row.id} row={row} />}
        </LongList>
      </View>
    </View>
  );
}

/**
 * Building an `Intl.DateTimeFormat` is costly compared with using one, so it is not built anew at
 * each tick. The time zone is fixed to the shop's, so a phone set to another zone prints the same
 * time, and `h23` makes the hour after midnight read 00 and not 24.
 */
const exactTime = madeOnce(
  (locale: string) =>
    new Intl.DateTimeFormat(locale, {
      hour: '2-digit',
      minute: '2-digit',
      second: '2-digit',
      hourCycle: 'h23',
      timeZone: shopTimeZone,
    }),
);

type TileProps = { message: string; count: number; colour: string; tone: string };

/**
 * `accessible` joins number and label into one element, so a screen reader speaks them together.
 */
function Tile({ message, count, colour, tone }: TileProps) {
  return (
    <View accessible style={[styles.tile, tinted(tone)]}>
      <Text style={styles.count}>{count}</Text>
      <Text message={message} style={[styles.tileText, { color: colour }]} />
    </View>
  );
}

/**
 * Absent people come first and also show when their shift should have begun; late ones show only
 * the minutes. The two lists are mapped apart, so an `id` must be unique within its own list but
 * may occur in both.
 */
function Alarms({ absent, late }: { absent: PresenceAlarm[]; late: PresenceAlarm[] }) {
  return (
    <View style={styles.alarms}>
      <View style={styles.line}>
        <Text accessibilityRole="header" message="Allarmi Presenze" style={styles.alarmsTitle} />
        <Text style={styles.badge}>{absent.length + late.length}</Text>
      </View>
      {absent.map(({ id, name, minutes, plan }) => (
        <View key={id}>
          <Written style={styles.alarmName}>{name}</Written>
          <Text message="⚠️ ASSENTE da {count} minuti" style={styles.alarmText} values={{ count: minutes }} />
          <Text
            message="Previsto: {time}"
            style={styles.alarmText}
            values={{ time: clockLabel(plan.starts_at) }}
          />
        </View>
      ))}
      {late.map(({ id, name, minutes }) => (
        <View key={id}>
          <Written style={styles.alarmName}>{name}</Written>
          <Text message="Ritardo di {count} minuti" style={styles.alarmText} values={{ count: minutes }} />
        </View>
      ))}
    </View>
  );
}

/**
 * Typed by `PresenceStatus`, so a status added to that type does not compile until it has a look
 * here. `colour` serves both the avatar and the ground of the status label, whose text is white,
 * so it has to be dark enough to read against.
 */
const looks: Record<PresenceStatus, { label: string; colour: string; ground: string; border: string }> = {
  present: {
    label: 'Presente',
    colour: '#059669',
    ground: 'rgba(16,185,129,.10)',
    border: 'rgba(16,185,129,.45)',
  },
  absent: {
    label: 'Assente',
    colour: '#dc2626',
    ground: 'rgba(239,68,68,.10)',
    border: 'rgba(239,68,68,.45)',
  },
  scheduled: {
    label: 'Programmato',
    colour: '#2563eb',
    ground: 'rgba(59,130,246,.10)',
    border: 'rgba(59,130,246,.45)',
  },
  off: { label: 'Libero', colour: '#4b5563', ground: 'rgba(75,85,99,.15)', border: '#374151' },
};

/** One person's line: it draws again only when something about them is another. */
const Presence = memo(function Presence({ row }: { row: PresenceRow }) {
  // `plan` and `clockIn` may both be missing. The clock-in time shows only for `present`; a row
  // with another status keeps it hidden even if it carries one.
  const { userId, name, status, plan, clockIn } = row;
  const { label, colour, ground, border } = looks[status];
  const { t } = useAppPreferences();
  return (
    <View style={[styles.row, { backgroundColor: ground, borderColor: border }]}>
      <MemberAvatar color={colour} id={userId} name={name} size={48} />
      <View style={styles.words}>
        <Written numberOfLines={1} style={styles.name}>
          {name}
        </Written>
        {plan ? (
          <Text style={smallPrint}>
            {named(t, 'Turno', `${clockLabel(plan.starts_at)} - ${clockLabel(plan.ends_at)}`)}
          </Text>
        ) : null}
      </View>
      <View style={styles.end}>
        <Text message={label} style={[styles.status, { backgroundColor: colour }]} />
        {status === 'present' && clockIn ? <Text style={smallPrint}>{clockLabel(clockIn)}</Text> : null}
      </View>
    </View>
  );
});

/**
 * The alarm badge has a `minWidth` and `lineHeight` of 28 and a `borderRadius` of 14, half of
 * that, so a single digit sits in a circle and a longer number stretches it to a pill.
 */
const styles = StyleSheet.create({
  board: { gap: space.m },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  tile: { borderRadius: radius.large, flexBasis: '45%', flexGrow: 1, gap: 2, padding: space.l },
  count: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
  tileText: { fontSize: font.small, fontWeight: '700' },
  alarms: { ...tinted('#ef4444'), borderRadius: radius.large, gap: space.m, padding: space.l },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s, justifyContent: 'space-between' },
  alarmsTitle: { color: colours.text, flexShrink: 1, fontSize: font.strong, fontWeight: '800' },
  badge: {
    backgroundColor: '#dc2626',
    borderRadius: 14,
    color: '#ffffff',
    fontSize: font.small,
    fontWeight: '800',
    lineHeight: 28,
    minWidth: 28,
    overflow: 'hidden',
    paddingHorizontal: 6,
    textAlign: 'center',
  },
  alarmName: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  alarmText: { color: '#fca5a5', fontSize: font.small, lineHeight: 19 },
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.s, padding: space.l },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  row: {
    alignItems: 'center',
    borderRadius: radius.medium,
    borderWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    marginBottom: space.s,
    padding: space.s,
  },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  end: { alignItems: 'flex-end', gap: 2 },
  status: {
    borderRadius: radius.round,
    color: '#ffffff',
    fontSize: font.tiny,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: 3,
  },
});
