import type { ReactNode } from 'react';
import { useNow } from '#/core/screen/useNow';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card } from '#/ui/Card';
import { IconButton } from '#/ui/IconButton';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, quietGround, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { initialsOf } from '../../attendance/EmployeeClockNb';
import type { OperationsAttendance } from '../../hub/operationsView';
import { euro } from '../../hub/workspaceStats';
import type { PersonSection } from '../teamSections';
import { clockLabel } from '../today';
import type { TeamPerson } from './PersoneListNb';
import {
  closedShifts,
  hoursLabel,
  liveShift,
  longDay,
  type PeriodTotals,
  type PersonStats,
  personStats,
} from './personStats';

type Props = {
  person: TeamPerson;
  /** The whole store's; without it nothing is said of what the person has worked. */
  attendance?: OperationsAttendance[];
  locale: string;
  onBack(): void;
  /** Given where the person can be changed. */
  onEditRate?(): void;
  /** What of the department can be opened from here. */
  sections: PersonSection[];
  onOpenSection(section: PersonSection): void;
  /** What can be decided about the person: nobody finds it below the long history. */
  children?: ReactNode;
};

const mostShifts = 50;

/** What somebody has worked and earned, and the ways on from there. */
export function PersonDetailNb(props: Props) {
  const { person, attendance, locale, sections, onOpenSection, children, ...head } = props;
  const now = useNow();
  const own = attendance?.filter(({ employee_id }) => employee_id === person.profileId);
  const stats = own && personStats(own, now);
  return (
    <View style={styles.page}>
      <Head {...head} person={person} total={stats?.all} />
      {sections.length > 0 ? <Ways onOpen={onOpenSection} sections={sections} /> : null}
      {own && stats ? (
        <>
          <Periods stats={stats} />
          <Running shift={liveShift(own)} />
        </>
      ) : null}
      {children}
      {own && stats ? (
        <History
          count={stats.all.shifts}
          locale={locale}
          onReport={sections.includes('reports') ? () => onOpenSection('reports') : undefined}
          shifts={closedShifts(own).slice(0, mostShifts)}
        />
      ) : null}
    </View>
  );
}

type HeadProps = Pick<Props, 'person' | 'onBack' | 'onEditRate'> & { total?: PeriodTotals };

function Head({ person, total, onBack, onEditRate }: HeadProps) {
  const { t } = useAppPreferences();
  const { displayName, phone, email, rateMinor } = person;
  return (
    <Card>
      <View style={styles.line}>
        <IconButton icon="ChevronLeft" message="Torna alle persone" onPress={onBack} style={styles.back} />
        <View style={styles.initials}>
          <Written style={styles.letters}>{initialsOf(displayName)}</Written>
        </View>
        <View style={styles.grow}>
          <Written accessibilityRole="header" numberOfLines={1} style={styles.name}>
            {displayName}
          </Written>
          <Text numberOfLines={1} style={smallPrint}>
            {phone || email || 'Contatto non inserito'}
          </Text>
        </View>
        {onEditRate ? (
          <IconButton icon="Edit" message="Modifica Tariffa Oraria" onPress={onEditRate} />
        ) : null}
      </View>
      <View style={styles.marks}>
        {rateMinor === null ? null : <Mark colour={colours.good} text={`${euro(rateMinor)}/h`} />}
        {total ? (
          <>
            <Mark colour={colours.gold} text={`★ ${total.stars}`} />
            <Mark colour={colours.info} text={counted(t, '{count} turni', total.shifts)} />
          </>
        ) : null}
      </View>
    </Card>
  );
}

function Mark({ colour, text }: { colour: string; text: string }) {
  return <Text style={[styles.mark, { color: colour }]}>{text}</Text>;
}

const ways: [PersonSection, string][] = [
  ['attendance', 'Presenze'],
  ['planning', 'Turni'],
  ['staff', 'Permessi'],
  ['payroll', 'Report e pagamenti'],
];

type WaysProps = { sections: PersonSection[]; onOpen(section: PersonSection): void };

function Ways({ sections, onOpen }: WaysProps) {
  return (
    <Card title="Apri sezione">
      <View style={styles.marks}>
        {ways.map(([section, label]) =>
          sections.includes(section) ? (
            <Button key={section} kind="quiet" message={label} onPress={() => onOpen(section)} />
          ) : null,
        )}
      </View>
    </Card>
  );
}

const periods: [keyof PersonStats, string][] = [
  ['today', 'Oggi'],
  ['week', 'Settimana'],
  ['month', 'Mese'],
  ['year', 'Anno'],
  ['all', 'Sempre'],
];

function Periods({ stats }: { stats: PersonStats }) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.tiles}>
      {periods.map(([period, label]) => {
        const { minutes, earnedMinor, stars, shifts } = stats[period];
        return (
          <View key={period} style={styles.tile}>
            <Text message={label} style={smallPrint} />
            <Text adjustsFontSizeToFit numberOfLines={1} style={styles.hours}>
              {hoursLabel(minutes)}
            </Text>
            <Text adjustsFontSizeToFit numberOfLines={1} style={styles.pay}>
              {euro(earnedMinor)}
            </Text>
            <Text style={smallPrint}>{`★ ${stars}`}</Text>
            <Text style={smallPrint}>{counted(t, '{count} turni', shifts)}</Text>
          </View>
        );
      })}
    </View>
  );
}

function Running({ shift }: { shift?: OperationsAttendance }) {
  if (!shift) return null;
  return (
    <Card>
      <View style={styles.line}>
        <View style={styles.dot} />
        <Text accessibilityRole="header" message="Turno Attivo - LIVE" style={styles.heading} />
      </View>
      <Text message="Dalle {time}" style={prose} values={{ time: clockLabel(shift.clock_in) }} />
    </Card>
  );
}

type HistoryProps = {
  count: number;
  shifts: OperationsAttendance[];
  locale: string;
  onReport?(): void;
};

function History({ count, shifts, locale, onReport }: HistoryProps) {
  const { t } = useAppPreferences();
  return (
    <Card>
      <Way label="Apri Report" onPress={onReport}>
        <Text accessibilityRole="header" style={[styles.heading, styles.grow]}>
          {`${t('Storico Turni')} (${count})`}
        </Text>
        {onReport ? <ShellIcon color={colours.muted} name="ChevronRight" size={18} /> : null}
      </Way>
      {shifts.length === 0 ? <Text message="Nessun turno registrato" style={prose} /> : null}
      {shifts.map((shift) => (
        <Way key={shift.id} label="Apri Report del turno" onPress={onReport}>
          <Shift locale={locale} shift={shift} />
        </Way>
      ))}
    </Card>
  );
}

/** A line that leads on where there is a way. */
function Way({ label, onPress, children }: { label: string; onPress?(): void; children: ReactNode }) {
  if (!onPress) return <View style={styles.line}>{children}</View>;
  return (
    <Pressable
      accessibilityMessage={label}
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.line, styles.way, pressed && styles.pressed]}
    >
      {children}
    </Pressable>
  );
}

function Shift({ shift, locale }: { shift: OperationsAttendance; locale: string }) {
  const { clock_in, clock_out, duration_minutes, earned_minor, star_reward } = shift;
  return (
    <View style={[styles.grow, styles.shift]}>
      <Text style={styles.day}>{longDay(clock_in ?? '', locale)}</Text>
      <Text style={smallPrint}>{`${clockLabel(clock_in)} → ${clockLabel(clock_out)}`}</Text>
      <View style={styles.marks}>
        <Mark colour={colours.info} text={hoursLabel(Number(duration_minutes) || 0)} />
        {earned_minor ? <Mark colour={colours.good} text={euro(Number(earned_minor))} /> : null}
        {star_reward?.stars ? <Mark colour={colours.gold} text={`★ ${star_reward.stars}`} /> : null}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.m },
  line: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  grow: { flex: 1, gap: 2 },
  way: { minHeight: 44 },
  pressed: { opacity: 0.8 },
  back: { ...quietGround, borderRadius: radius.medium },
  initials: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.medium,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  letters: { color: '#ffffff', fontSize: font.body, fontWeight: '800' },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  heading: { color: colours.text, fontSize: font.strong, fontWeight: '700' },
  marks: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  mark: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    fontSize: font.small,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
  tiles: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  tile: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexBasis: '30%',
    flexGrow: 1,
    gap: 2,
    padding: space.m,
  },
  hours: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  pay: { color: colours.good, fontSize: font.body, fontWeight: '700' },
  dot: { backgroundColor: '#10b981', borderRadius: 5, height: 10, width: 10 },
  shift: { borderTopColor: colours.line, borderTopWidth: 1, gap: space.xs, paddingTop: space.m },
  day: { color: colours.text, fontSize: font.body, fontWeight: '600' },
});
