import { cashRequestMessage } from '#/core/requests/commands';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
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
export function TeamHome({ access, merchantId, call, reading, onOpen }: Props) {
  const { value: day, failure, loading, read, refresh } = reading;
  const open = (door: Door) =>
    access[door.needs] ? <DoorCard door={door} key={door.section} onOpen={onOpen} /> : null;
  return (
    <View style={styles.home}>
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <Failure message={cashRequestMessage(failure)} onRetry={read} /> : null}
      {doors.map(open)}
      {day ? (
        // What somebody is writing there outlives a failure.
        <View style={loading || failure ? styles.away : undefined}>
          <TeamTodayNb call={call} data={day} merchantId={merchantId} onRefresh={refresh} />
        </View>
      ) : null}
      {open(payroll)}
    </View>
  );
}

function DoorCard({ door, onOpen }: { door: Door; onOpen(section: TeamSection): void }) {
  const { title, icon, detail, section } = door;
  return (
    <Pressable
      accessibilityMessage={title}
      accessibilityRole="button"
      onPress={() => onOpen(section)}
      style={({ pressed }) => [styles.door, pressed && styles.pressed]}
    >
      <View style={styles.icon}>
        <ShellIcon color="#ffffff" name={icon} />
      </View>
      <View style={styles.text}>
        <Text message={title} style={styles.title} />
        <Text message={detail} style={smallPrint} />
      </View>
      <Text message="Apri →" style={styles.open} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  home: { gap: space.m },
  away: { display: 'none' },
  door: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 68,
    padding: space.m,
  },
  pressed: { opacity: 0.8 },
  icon: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: radius.medium,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  text: { flex: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  open: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
});
