/*
 * Lays out the entry page of the team area: doors to the sections this person may open, with the
 * day's board among them. `access` decides which doors appear and, through `operationalAccess`,
 * whether the first group is drawn as small buttons or as full cards. `reading` supplies the day
 * with its loading and failure states. The remaining props pass straight on to `TeamTodayNb`,
 * which also gets `replace` and `refresh` from that same reading.
 */
import { cashRequestMessage } from '#/core/requests/commands';
import { DoorCard } from '#/ui/DoorCard';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, radius, space } from '#/ui/theme';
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

/**
 * `needs` names the flag in `access` that must be set for the door to appear. `detail` shows only
 * on cards, as the small buttons leave it out.
 */
type Door = { section: TeamSection; needs: keyof TeamAccess; title: string; icon: string; detail: string };

/** No tab leads there: they stand above the day, small, so that it shows without scrolling. */
const todayDoors: Door[] = [
  {
    section: 'supervision',
    needs: 'supervisionAccess',
    title: 'Controllo PV',
    icon: 'Team',
    detail: 'Registri, anomalie e supervisori',
  },
  {
    section: 'payroll',
    needs: 'payrollAccess',
    title: 'Gestione compensi',
    icon: 'Wallet',
    detail: 'Turni chiusi · valutazione PV e compensi già pagati',
  },
];

/**
 * These are drawn as cards below the day, whatever `operationalAccess` says.
 */
const tabDoors: Door[] = [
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

/** The first page of the department: the ways on, and the day. */
export function TeamHome({ access, reading, onOpen, ...board }: Props) {
  const { value: day, failure, loading, read, refresh, replace } = reading;
  // Filtering keeps the order of the list, so that is also the order on screen; a group with no
  // flag set comes out empty.
  const openDoors = (doors: Door[]) => doors.filter(({ needs }) => access[needs]);
  const card = ({ section, detail, icon, title }: Door) => (
    <DoorCard detail={detail} icon={icon} key={section} onPress={() => onOpen(section)} title={title} />
  );
  // An earlier day may still be there while a new reading loads or has failed. The board is then
  // hidden with `display: 'none'` but stays mounted, since unmounting would lose its local state;
  // it leaves the tree only when `day` itself is missing.
  return (
    <View style={styles.home}>
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <Failure message={cashRequestMessage(failure)} onRetry={read} /> : null}
      {access.operationalAccess ? (
        <View style={styles.doors}>
          {openDoors(todayDoors).map(({ section, icon, title }) => (
            <Pressable
              accessibilityMessage={title}
              accessibilityRole="button"
              key={section}
              onPress={() => onOpen(section)}
              style={({ pressed }) => [styles.door, pressed && styles.pressed]}
            >
              <ShellIcon color={colours.accentText} name={icon} size={20} />
              <Text message={title} style={styles.title} />
            </Pressable>
          ))}
        </View>
      ) : (
        openDoors(todayDoors).map(card)
      )}
      {day ? (
        // What somebody is writing there outlives a failure.
        <View style={loading || failure ? styles.away : undefined}>
          <TeamTodayNb {...board} data={day} onRead={replace} onRefresh={refresh} />
        </View>
      ) : null}
      {openDoors(tabDoors).map(card)}
    </View>
  );
}

const styles = StyleSheet.create({
  home: { gap: space.m },
  away: { display: 'none' },
  doors: { flexDirection: 'row', gap: space.s },
  door: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flex: 1,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 48,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
  pressed: { opacity: 0.8 },
  title: { color: colours.text, flex: 1, fontSize: font.small, fontWeight: '700' },
});
