/*
 * Shows one employee's workspace at a store behind a row of tabs. Each render derives the person's
 * work, rate and running shift from the operations data and a clock that ticks, and hands the same
 * values to the tab in view. The chosen tab belongs to the parent, while the opened shift is state
 * kept here and covers whatever tab is chosen. Without an employee profile the tabs give way to a
 * message, though the header and the children stay.
 */
import { type ReactNode, useState } from 'react';
import { zonedInstant } from '#/core/checks/check';
import { decimalEuros } from '#/core/formats/money';
import type { GetToken } from '#/core/requests/exchange';
import { useNow } from '#/core/screen/useNow';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { backLevel, useNativeBack, useStepBack } from '#/ui/NativeBack';
import { SectionHead } from '#/ui/SectionHead';
import { ShellIcon } from '#/ui/ShellIcon';
import { Tabs } from '#/ui/Tabs';
import { colours, font, prose, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { EmployeeClockNb } from '../attendance/EmployeeClockNb';
import { EmployeeSchedulingPanel } from '../scheduling/EmployeeSchedulingPanel';
import { dayAndClockLabel } from '../team/today';
import type { OperationsView } from './operationsView';
import { personalWork, shiftClock } from './personalWork';
import { detailTime } from './shiftDetail';
import { WorkspaceShift } from './WorkspaceShift';
import { WorkspaceShifts } from './WorkspaceShifts';
import {
  durationLabel,
  type ShownWork,
  shiftNow,
  starFigures,
  workspaceInitials,
  workspaceRate,
  workspaceStats,
} from './workspaceStats';

/**
 * The order here is the order on screen, and the keys are the source of the WorkspaceTab type. A
 * key other than clock and shifts falls through to the scheduling panel, so a new tab needs its
 * own branch in the render or a value that fixedTab accepts.
 */
export const workspaceTabs = [
  { key: 'clock', label: 'Timbro', icon: 'Clock' },
  { key: 'shifts', label: 'Turni', icon: 'Stats' },
  { key: 'open', label: 'Aperti', icon: 'Sparkles' },
  { key: 'swap', label: 'Scambi', icon: 'Refresh' },
  { key: 'apply', label: 'Richieste', icon: 'Calendar' },
] as const;

export type WorkspaceTab = (typeof workspaceTabs)[number]['key'];

type Props = {
  origin: string;
  getToken: GetToken;
  data: OperationsView;
  actorId: string;
  storeName: string;
  /**
   * Controlled from outside: a press calls onTab, and the view changes once the parent passes the
   * new key back.
   */
  tab: WorkspaceTab;
  onTab(tab: WorkspaceTab): void;
  onOpenAttendance(): void;
  /** All that the person asked for, of any month. */
  onOpenScheduling(): void;
  onClose(): void;
  /** The way to other stores, if there are any. */
  children?: ReactNode;
};

/** An employee's own place at a store: the clock, what they worked, and the shifts to be had. */
export function EmployeeWorkspacePanel(props: Props) {
  const { data, actorId, storeName, tab, onClose } = props;
  const { t } = useAppPreferences();
  // The one instant goes to both personalWork and shiftNow, so the lists and the live figures of a
  // render agree.
  const now = shiftClock(data.attendance, useNow(30_000));
  const work = personalWork(data, actorId, undefined, now);
  // The id is kept rather than the shift, so fresh data shows in an opened detail. If the shift is
  // no longer in the list, the lookup gives undefined and the tab comes back by itself.
  const [openedId, open] = useState<string>();
  const opened = work.shifts.find(({ id }) => id === openedId);
  // The device's back closes an opened shift first, and the panel on the next press.
  useNativeBack(true, () => (opened ? open(undefined) : onClose()), backLevel.tool);
  const stepBack = useStepBack(onClose);

  const rate = workspaceRate(work.profile);
  // Spread into both Clock and WorkspaceShifts, so the two tabs show the same rate and running
  // shift. A null rate stays null here and is left for the views to handle.
  const shown = { work, rate, live: shiftNow(work, rate, now) };
  // Empty without a profile. The header filters out empty parts, so no separator is left hanging
  // after the title.
  const name = work.profile?.display_name ?? '';

  // An opened shift is drawn in place of any tab, so it must be cleared here, or the newly chosen
  // tab would stay hidden behind it.
  function choose(next: WorkspaceTab) {
    props.onTab(next);
    open(undefined);
  }
  // The open, swap and apply tabs share one scheduling panel. The key by tab mounts it anew at
  // each change, so state from one does not leak into the next. Its fixedTab takes open and swap
  // as they stand, while apply becomes calendar.
  return (
    <View style={styles.workspace}>
      <SectionHead onBack={stepBack}>
        <ShellIcon color={colours.accentText} name="Clock" size={26} />
        <View style={styles.names}>
          <Written accessibilityRole="header" numberOfLines={1} style={styles.store}>
            {storeName}
          </Written>
          <Text numberOfLines={1} style={styles.person}>
            {[t('Turni'), name.toUpperCase()].filter(Boolean).join(' · ')}
          </Text>
        </View>
      </SectionHead>
      {props.children}
      {work.profile ? (
        <>
          <Tabs chosen={tab} onChoose={choose} tabs={workspaceTabs} />
          {opened ? (
            <WorkspaceShift onClose={() => open(undefined)} shift={opened} />
          ) : tab === 'clock' ? (
            <Clock {...shown} name={name} onScan={props.onOpenAttendance} />
          ) : tab === 'shifts' ? (
            <WorkspaceShifts {...shown} now={now} onOpen={({ id }) => open(id)} />
          ) : (
            <EmployeeSchedulingPanel
              actorId={actorId}
              fixedTab={tab === 'apply' ? 'calendar' : tab}
              getToken={props.getToken}
              key={tab}
              mode="self"
              onClose={onClose}
              origin={props.origin}
            >
              <Button kind="quiet" message="Turni e disponibilità" onPress={props.onOpenScheduling} />
            </EmployeeSchedulingPanel>
          )}
        </>
      ) : (
        <Text
          message="Questo account non è collegato a un profilo dipendente in questo punto vendita."
          style={prose}
        />
      )}
    </View>
  );
}

/**
 * Adapts the work to the time clock's display: instants and minutes become labels, a null earning
 * becomes an empty string, and a null rate is passed on as null. The warning about an open shift
 * is looked for only when nothing is running, and uses the first session under review whose
 * clock_in can be read. With a live shift, or no such session, it is left out.
 */
function Clock({ work, rate, live, name, onScan }: ShownWork & { name: string; onScan(): void }) {
  const { completed, totalHours } = workspaceStats(work.shifts);
  // After midnight a shift that goes on no longer counts as running.
  const unended = live ? undefined : work.review.find(({ clock_in }) => zonedInstant(clock_in))?.clock_in;
  return (
    <>
      {unended ? (
        <Text
          message="Turno del {time} ancora aperto. Uscita dimenticata? Non scansionare: avvisa il responsabile. Finisci ora? Scansiona per uscire."
          style={styles.unended}
          values={{ time: dayAndClockLabel(unended) }}
        />
      ) : null}
      <EmployeeClockNb
        busy={false}
        canScan
        initials={workspaceInitials(name)}
        live={
          live && {
            since: detailTime(live.since),
            elapsed: durationLabel(live.elapsed),
            earned: live.earned === null ? '' : decimalEuros(live.earned),
            punctual: false,
          }
        }
        name={name}
        onScan={onScan}
        perHour="/H"
        rate={rate === null ? null : rate.toFixed(2)}
        stats={{ shifts: completed, hours: totalHours, stars: starFigures(work.shifts).total }}
      />
    </>
  );
}

const styles = StyleSheet.create({
  workspace: { gap: space.m },
  names: { flex: 1 },
  store: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  person: { color: colours.muted, fontSize: font.small, fontWeight: '600' },
  unended: { color: colours.gold, fontSize: font.body, lineHeight: 21 },
});
