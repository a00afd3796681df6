import { cashRequestMessage } from '#/core/requests/commands';
import { DoorCard } from '#/ui/DoorCard';
import { StyleSheet, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { space } from '#/ui/theme';
import { TeamTodayNb } from './TeamTodayNb';
import type { TeamAccess, TeamSection } from './teamSections';
import type { TeamCall } from './teamView';
import type { TeamReading } from './useTeamView';

type Props = {
  access: TeamAccess;
  merchantId: string;
  call: TeamCall;
  reading: TeamReading;
  onOpen(section: TeamSection): void;
  onLateFailure(message: string): void;
};

type Door = { section: TeamSection; needs: keyof TeamAccess; title: string; icon: string; detail: string };

const doors: Door[] = [
  {
    section: 'supervision',
    needs: 'supervisionAccess',
    title: 'Controllo PV',
    icon: 'Team',
    detail: 'Registri, anomalie e supervisori',
  },
  {
    section: 'planning',
    needs: 'schedulingAccess',
    title: 'Turni',
    icon: 'Gestione',
    detail: 'Turni e disponibilità',
  },
  {
    section: 'people',
    needs: 'peopleAccess',
    title: 'Persone',
    icon: 'Team',
    detail: 'Profili, attivazioni e collegamento account',
  },
  {
    section: 'staff',
    needs: 'staffPermissionAccess',
    title: 'Permessi staff',
    icon: 'Team',
    detail: 'Deleghe menu e gestione staff',
  },
];

const payroll: Door = {
  section: 'payroll',
  needs: 'payrollAccess',
  title: 'Gestione compensi',
  icon: 'Wallet',
  detail: 'Turni chiusi · valutazione PV e compensi già pagati',
};

/** The first page of the department: the ways on, and the day. */
export function TeamHome({ access, reading, onOpen, ...board }: Props) {
  const { value: day, failure, loading, read, refresh } = reading;
  const open = (door: Door) =>
    access[door.needs] ? (
      <DoorCard
        detail={door.detail}
        icon={door.icon}
        key={door.section}
        onPress={() => onOpen(door.section)}
        title={door.title}
      />
    ) : null;
  return (
    <View style={styles.home}>
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <Failure message={cashRequestMessage(failure)} onRetry={read} /> : null}
      {doors.map(open)}
      {day ? (
        // What somebody is writing there outlives a failure.
        <View style={loading || failure ? styles.away : undefined}>
          <TeamTodayNb {...board} data={day} onRefresh={refresh} />
        </View>
      ) : null}
      {open(payroll)}
    </View>
  );
}

const styles = StyleSheet.create({
  home: { gap: space.m },
  away: { display: 'none' },
});
