import { useState } from 'react';
import { useNow } from '#/core/screen/useNow';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { Tabs } from '#/ui/Tabs';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import type { OperationsAttendance, OperationsPlan, OperationsProfile } from '../../hub/operationsView';
import { type AttendanceReport, buildReport, type ReportPeriod, reportShifts } from './attendanceReport';
import { EmployeeTable } from './EmployeeTable';
import { DailyBars, PunctualityPie } from './ReportCharts';
import { shareReport } from './reportCsv';

type Props = {
  attendance: OperationsAttendance[];
  plans: OperationsPlan[];
  profiles: OperationsProfile[];
};

const periods: { key: ReportPeriod; label: string }[] = [
  { key: 'week', label: 'Settimana' },
  { key: 'month', label: 'Mese' },
];

/** How a store's people kept to their shifts in this week or month. */
export function TeamReportNb({ attendance, plans, profiles }: Props) {
  const now = useNow();
  const [period, setPeriod] = useState<ReportPeriod>('week');
  const [note, setNote] = useState('');
  const report = buildReport(reportShifts(attendance, plans, now), profiles, period, now);

  async function share() {
    try {
      await shareReport(report, period);
      setNote('📊 Report esportato!');
    } catch {
      setNote('Operazione non confermata. Aggiorna e riprova.');
    }
  }

  return (
    <View style={styles.report}>
      <View style={styles.head}>
        <View style={styles.periods}>
          <Tabs chosen={period} onChoose={setPeriod} tabs={periods} />
        </View>
        <Button icon="Download" kind="quiet" message="Esporta CSV" onPress={share} />
      </View>
      {note ? <Text accessibilityLiveRegion="polite" message={note} style={smallPrint} /> : null}
      <KeyFigures overall={report.overall} />
      <DailyBars days={report.dailyData} />
      <PunctualityPie shares={report.punctualityData} />
      <EmployeeTable people={report.employeeStats} />
    </View>
  );
}

function KeyFigures({ overall }: Pick<AttendanceReport, 'overall'>) {
  const { totalScheduled, attendanceRate, totalLate, totalHours } = overall;
  return (
    <View style={styles.figures}>
      <Figure colour={colours.info} icon="Calendar" label="Turni Programmati" value={`${totalScheduled}`} />
      <Figure colour={colours.good} icon="CheckCircle" label="Tasso Presenza" value={`${attendanceRate}%`} />
      <Figure colour={colours.gold} icon="AlertTriangle" label="Ritardi Totali" value={`${totalLate}`} />
      <Figure colour={colours.violet} icon="Clock" label="Ore Lavorate" value={`${totalHours}h`} />
    </View>
  );
}

type FigureProps = { icon: string; value: string; label: string; colour: string };

function Figure({ icon, value, label, colour }: FigureProps) {
  return (
    <View accessible style={styles.figure}>
      <ShellIcon color={colour} name={icon} />
      <Text adjustsFontSizeToFit numberOfLines={1} style={styles.value}>
        {value}
      </Text>
      <Text message={label} style={[styles.label, { color: colour }]} />
    </View>
  );
}

const styles = StyleSheet.create({
  report: { gap: space.m },
  head: { alignItems: 'center', flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  periods: { flexBasis: 160, flexGrow: 1 },
  figures: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  figure: {
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexBasis: '45%',
    flexGrow: 1,
    gap: space.xs,
    padding: space.l,
  },
  value: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
  label: { fontSize: font.small, fontWeight: '700' },
});
