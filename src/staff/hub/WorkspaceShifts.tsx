/*
 * Sums up what somebody has worked and earned: the running shift if there is one, then the totals,
 * a chart of daily hours and the latest shifts. The totals, the chart and the list come out of one
 * workspaceStats call, so they rest on the same shifts and the same instant. Pressing a row hands
 * its shift to the parent, which decides how to open it.
 */
import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone as timeZone } from '#/core/formats/storeTime';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card } from '#/ui/Card';
import { Figures } from '#/ui/Figures';
import { IconHeading } from '#/ui/IconHeading';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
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

/**
 * The instant comes from the parent, which also used it for the live shift, so both move on
 * together.
 */
type Props = ShownWork & { now: number; onOpen(shift: WorkShift): void };

/** What somebody has worked and earned, up to the shift that runs. */
export function WorkspaceShifts({ work, live, now, onOpen }: Props) {
  const { week, month, completed, days, recent } = workspaceStats(work.shifts, now);
  // The whole object is passed as the values of the average's text, so its average field must keep
  // the name used in the placeholder.
  const stars = starFigures(work.shifts);
  // With no running shift, live is undefined and its card is left out. The figures and the chart
  // are drawn even for somebody who has not worked yet, while the list of latest shifts then shows
  // a line of text instead.
  return (
    <>
      {live ? <Running {...live} /> : null}
      <Figures
        figures={[
          {
            caption: 'Settimana',
            value: hoursLabel(week.hours),
            note: euro(week.minor),
            sign: signOf('Calendar'),
          },
          { caption: 'Mese', value: hoursLabel(month.hours), note: euro(month.minor), sign: signOf('Stats') },
          {
            caption: 'Stelle Totali',
            value: stars.total,
            note: <Text message="Media: {average}/5" style={smallPrint} values={stars} />,
            sign: signOf('Star'),
          },
          { caption: 'Turni Totali', value: completed, note: 'Completati', sign: signOf('Award') },
        ]}
      />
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

/**
 * Earnings come with a "~" because the shift is still going on. Null leaves them out altogether,
 * while zero is still shown as an amount.
 */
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

/**
 * Built once for all rows, in the shop's time zone, so that a shift near midnight keeps the shop's
 * date.
 */
const day = dateFormatter({ timeZone, day: '2-digit', month: 'short', year: 'numeric' });

type RowProps = { shift: WorkShift; onOpen(shift: WorkShift): void };

function Row({ shift, onOpen }: RowProps) {
  const { start, end, amount, minutes } = shift;
  // Each side falls back to a dash on its own, so a shift without an end still shows when it
  // began.
  const times = [start, end].map((instant) => (instant ? detailTime(instant) : '—'));
  // A null amount shows a dash and not zero, as nothing recorded differs from nothing earned.
  // Number is needed because the amount can come as a string of digits.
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

/**
 * A const arrow function, so it does not exist until the module has run this far. The component
 * above may use it because it is called later, at render; a call at the top level above this line
 * would throw.
 */
const signOf = (icon: string) => <ShellIcon color={colours.brand} name={icon} size={16} />;

const styles = StyleSheet.create({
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
