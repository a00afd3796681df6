import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone as timeZone } from '#/core/formats/storeTime';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { IconHeading } from '#/ui/IconHeading';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Area } from './Area';
import type { WorkShift } from './personalWork';
import { detailTime } from './shiftDetail';
import {
  durationLabel,
  euro,
  hoursLabel,
  type ShownWork,
  starFigures,
  workspaceStats,
} from './workspaceStats';

type Props = ShownWork & { now: number; onOpen(shift: WorkShift): void };

/** What somebody has worked and earned, up to the shift that runs. */
export function WorkspaceShifts({ work, live, now, onOpen }: Props) {
  const { week, month, completed, days, recent } = workspaceStats(work.shifts, now);
  const stars = starFigures(work.shifts);
  return (
    <>
      {live ? <Running {...live} /> : null}
      <View style={styles.tiles}>
        <Tile figure={hoursLabel(week.hours)} icon="Calendar" line={euro(week.minor)} title="Settimana" />
        <Tile figure={hoursLabel(month.hours)} icon="Stats" line={euro(month.minor)} title="Mese" />
        <Tile
          figure={String(stars.total)}
          icon="Star"
          line="Media: {average}/5"
          title="Stelle Totali"
          values={stars}
        />
        <Tile figure={String(completed)} icon="Award" line="Completati" title="Turni Totali" />
      </View>
      <Card>
        <IconHeading icon="Zap" message="Performance Ultimi 7 Giorni" />
        <Area days={days} />
      </Card>
      <Card title="Ultimi Turni">
        {recent.map((shift) => (
          <Row key={shift.id} onOpen={onOpen} shift={shift} />
        ))}
        {recent.length === 0 ? <Text message="Nessun turno completato ancora" style={prose} /> : null}
      </Card>
    </>
  );
}

function Running({ since, elapsed, earned }: NonNullable<ShownWork['live']>) {
  const { t } = useAppPreferences();
  return (
    <Card>
      <IconHeading icon="Clock" message="Turno in Corso" />
      <Text message="Tempo Trascorso" style={smallPrint} />
      <View style={styles.line}>
        <Text style={styles.elapsed}>{durationLabel(elapsed)}</Text>
        {earned === null ? null : <Text style={styles.earned}>{`~${euro(earned)}`}</Text>}
      </View>
      <Text style={smallPrint}>{named(t, 'Iniziato', detailTime(since))}</Text>
    </Card>
  );
}

type TileProps = {
  icon: string;
  title: string;
  figure: string;
  line: string;
  values?: Record<string, string | number>;
};

function Tile({ icon, title, figure, line, values }: TileProps) {
  return (
    <View style={styles.tile}>
      <View style={styles.title}>
        <ShellIcon color="#e61e4b" name={icon} size={16} />
        <Text message={title} numberOfLines={1} style={smallPrint} />
      </View>
      <Text adjustsFontSizeToFit numberOfLines={1} style={styles.figure}>
        {figure}
      </Text>
      <Text message={line} numberOfLines={1} style={smallPrint} values={values} />
    </View>
  );
}

const day = dateFormatter({ timeZone, day: '2-digit', month: 'short', year: 'numeric' });

type RowProps = { shift: WorkShift; onOpen(shift: WorkShift): void };

function Row({ shift, onOpen }: RowProps) {
  const { start, end, amount, minutes } = shift;
  const times = [start, end].map((instant) => (instant ? detailTime(instant) : '—'));
  return (
    <Pressable
      accessibilityRole="button"
      onPress={() => onOpen(shift)}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.when}>
        <Text style={styles.day}>{start ? day(Date.parse(start)) : '—'}</Text>
        <Text style={smallPrint}>{times.join(' → ')}</Text>
      </View>
      <View style={styles.pay}>
        <Text style={styles.earned}>{amount === null ? '—' : euro(Number(amount))}</Text>
        <Text style={smallPrint}>{durationLabel(minutes)}</Text>
      </View>
      <ShellIcon color={colours.muted} name="Chevron" size={18} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  tile: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexBasis: '45%',
    flexGrow: 1,
    gap: 2,
    padding: space.m,
  },
  title: { alignItems: 'center', flexDirection: 'row', gap: 6 },
  figure: { color: colours.text, fontSize: 24, fontWeight: '800' },
  line: { alignItems: 'baseline', flexDirection: 'row', gap: space.m },
  elapsed: { color: colours.text, fontSize: font.hero, fontVariant: ['tabular-nums'], fontWeight: '800' },
  earned: { color: colours.good, fontSize: font.body, fontWeight: '700' },
  row: {
    alignItems: 'center',
    borderTopColor: colours.line,
    borderTopWidth: 1,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 60,
    paddingTop: space.s,
  },
  pressed: { opacity: 0.8 },
  when: { flex: 1, gap: 2 },
  day: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  pay: { alignItems: 'flex-end', gap: 2 },
});
