/*
 * Draws the shifts of a scope as one column: the name, how current the reading is, the warnings,
 * and below them a single body. That body is the offer wizard, a confirmation, a draft's form or
 * the views, chosen from the state that one `useScheduling` call returns. A button in a view calls
 * a function of `begin`. A draft goes through the form's preview, and its confirmation then waits
 * for `confirm`. The parts below get the same `scheduling` object and keep no copies, so a change
 * in the hook's state shows in all of them together.
 */
import { type ReactNode, useState } from 'react';
import { unread } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { newChatKey } from '#/core/requests/requestKey';
import { useNow } from '#/core/screen/useNow';
import { named } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { usePageTop } from '#/ui/pageTop';
import { RecoveryCard } from '#/ui/RecoveryCard';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { missionTime } from '../supervision/missionFormats';
import { calendarRange, schedulingToday } from './calendar';
import { OfferWizardNb } from './OfferWizardNb';
import { SchedulingForm, SummaryLines } from './SchedulingForm';
import { SchedulingManagerNb } from './SchedulingManagerNb';
import { SchedulingOpenNb } from './SchedulingOpenNb';
import { SchedulingRequestsNb } from './SchedulingRequestsNb';
import { SchedulingSwapNb } from './SchedulingSwapNb';
import { type SchedulingTab, SchedulingTabs } from './SchedulingTabs';
import { Outdated, shiftStyles } from './ShiftParts';
import { type SchedulingScope, schedulingMessage } from './scheduling';
import { waitingDays } from './useOfferDays';
import { type Scheduling, useScheduling } from './useScheduling';

/**
 * These values pick a branch of the switch in `Views`. There 'calendar' stands for
 * `SchedulingRequestsNb`, not for the calendar that a manager sees, and a manager's scope never
 * gets as far as the switch.
 */
export type FixedTab = 'calendar' | 'open' | 'swap';

type Props = {
  scope: SchedulingScope;
  getToken: GetToken;
  contextWritable: boolean;
  /** The store's, or the person's at their store; none where the screen around says it already. */
  name?: string;
  /** The one view that shows in place of a person's tabs. */
  fixedTab?: FixedTab;
  /** The way on, below the view: a form that is being filled in has none. */
  children?: ReactNode;
};

/** The shifts of one store, or of one person there, and all that can be done about them. */
export function SchedulingWorkspace(props: Props) {
  const { scope, getToken, contextWritable, name, fixedTab, children } = props;
  // Called once, here. A second call further down would hold a reading and a draft of its own, and
  // the form and the views would no longer speak of the same data.
  const scheduling = useScheduling(scope, getToken, contextWritable);
  const { command, writable, offerDays, draft, confirmation, isOffering, disabled, reading } = scheduling;
  // Worked out anew at each render, as the stores' day and not the device's: at 23:30 UTC on 31
  // March it is already "2026-04-01".
  const today = schedulingToday(useNow());
  // Kept here and not in `Views`, which is unmounted while an offer, a confirmation or a draft
  // takes its place. State held there would fall back to 'calendar' after each of them.
  const [tab, setTab] = useState<SchedulingTab>('calendar');
  // The value differs from step to step: false in the views, true for an offer, then the draft
  // object, then the confirmation object. With `??` a confirmation stands over the draft it came
  // from, and `isOffering` counts only when neither is there.
  const top = usePageTop(confirmation ?? draft ?? isOffering);
  // The order of the tests decides which body wins: offer, confirmation, draft, views. The form's
  // key is made of the draft's action and command, so a draft with another command mounts a new
  // form instead of taking over what was typed for the last one. `base` is left out of the key:
  // data that changed disable the form, but don't empty it. `children` belong to the last branch
  // alone, so the way on goes away during any other step.
  return (
    <View ref={top} style={styles.workspace}>
      {name ? (
        <Written accessibilityRole="header" style={styles.name}>
          {name}
        </Written>
      ) : null}
      <ReadingState scheduling={scheduling} />
      {writable ? null : (
        <Text
          message="Sola lettura: le operazioni non sono disponibili per questo profilo."
          style={shiftStyles.warning}
        />
      )}
      <WaitingDays {...offerDays} />
      <RecoveryCard
        command={command}
        isAsking={isOffering || draft !== undefined}
        name={command.pending?.label}
      />
      {isOffering ? (
        <OfferWizardNb
          disabled={disabled}
          merchantId={scope.merchantId}
          newKey={newChatKey}
          onCancel={scheduling.closeOffer}
          onPublish={scheduling.publish}
          today={today}
        />
      ) : confirmation ? (
        <Confirmation scheduling={scheduling} />
      ) : draft ? (
        <SchedulingForm
          disabled={disabled || scheduling.isOutdated(draft.base)}
          draft={draft}
          key={JSON.stringify([draft.action, draft.command])}
          onCancel={scheduling.closeDraft}
          onPreview={scheduling.preview}
          options={reading.value?.options ?? []}
          profiles={reading.value?.profiles ?? []}
        />
      ) : (
        <>
          <Views
            fixedTab={fixedTab}
            onTab={setTab}
            scheduling={scheduling}
            scope={scope}
            tab={tab}
            today={today}
          />
          {children}
        </>
      )}
    </View>
  );
}

/** How current the schedule is. Nothing moves while it is read again. */
function ReadingState({ scheduling: { reading, command } }: { scheduling: Scheduling }) {
  const { t } = useAppPreferences();
  // `value` can be an older reading while `fresh` is false. The warning needs such a value and
  // also that nothing is loading and no command is busy. Before the first reading there is nothing
  // to call out of date, and during a new one the spinner speaks instead.
  const { value, failure, loading, fresh, read } = reading;
  return (
    <>
      <View style={styles.state}>
        <Button
          disabled={loading || command.busy}
          kind="quiet"
          message="Aggiorna turni"
          onPress={() => {
            command.hush();
            // The promise is dropped because the outcome comes back through `reading`: its value,
            // failure and loading flag are all drawn here.
            void read();
          }}
        />
        <View style={[shiftStyles.row, styles.readAt]}>
          <Text numberOfLines={1} style={[smallPrint, shiftStyles.grow]}>
            {value ? named(t, 'Lettura', missionTime(value.snapshotAt)) : ''}
          </Text>
          {loading ? <ActivityIndicator accessibilityMessage="Caricamento" size="small" /> : null}
        </View>
      </View>
      {value && !fresh && !loading && !command.busy ? (
        <Text
          message="Elenco non aggiornato. Le operazioni sono sospese fino alla rilettura."
          style={shiftStyles.warning}
        />
      ) : null}
      <Notice message={failure ? schedulingMessage(failure, unread) : ''} />
    </>
  );
}

function WaitingDays({ waiting, loss, stop }: Scheduling['offerDays']) {
  const { t } = useAppPreferences();
  // A loss is told only once no day waits any more. As long as `waiting` is above zero, the card
  // with the count and the way to stop takes its place.
  if (waiting === 0) return <Notice message={loss} />;
  return (
    <View style={shiftStyles.card}>
      <Text style={shiftStyles.name}>{waitingDays(waiting, t)}</Text>
      <Button kind="quiet" message="Interrompi pubblicazione" onPress={stop} />
    </View>
  );
}

function Confirmation({ scheduling }: { scheduling: Scheduling }) {
  const { confirmation, disabled, isOutdated, confirm, cancelConfirmation } = scheduling;
  // The workspace shows this only when there is a confirmation; the test narrows the type for the
  // lines below.
  if (!confirmation) return null;
  const { label, summary, base } = confirmation;
  // `base` lists the data that the command was built on. Once they are outdated, confirming is
  // blocked even if nothing else disables it. Cancelling takes no `disabled` at all, so there is a
  // way out in every state.
  const isDead = isOutdated(base);
  return (
    <View style={shiftStyles.card}>
      <Text accessibilityRole="header" message="Conferma operazione" style={styles.name} />
      <Text accessibilityRole="header" message={label} style={shiftStyles.name} />
      <SummaryLines lines={summary} />
      {isDead ? <Outdated /> : null}
      <Button disabled={disabled || isDead} message="Conferma operazione" onPress={confirm} />
      <Button kind="quiet" message="Annulla conferma" onPress={cancelConfirmation} />
    </View>
  );
}

type ViewsProps = Pick<Props, 'scope' | 'fixedTab'> & {
  scheduling: Scheduling;
  today: string;
  /** A person's own; it stays while something is done. */
  tab: SchedulingTab;
  onTab(tab: SchedulingTab): void;
};

function Views({ scheduling, scope, fixedTab, today, tab, onTab }: ViewsProps) {
  const { reading, begin, day, setDay, mode, setMode, disabled, openOffer } = scheduling;
  // Nobody knows yet whether there are any.
  if (!reading.value) return null;
  const { plans, openShifts, requests, options, fromDate, toDate } = reading.value;
  // What the calendar shows and what was read are two ranges, and the first must lie wholly within
  // the second. The week of 2026-12-30 runs from 2026-12-28 to 2027-01-03; a reading from
  // 2026-12-01 to 2026-12-31 doesn't cover it, as "2027-01-03" is past its end. Comparing the
  // strings works because "YYYY-MM-DD" sorts by date.
  const period = calendarRange(day, mode);
  // Under the name of a month that isn't read yet, another one's shifts would seem to be its own.
  const isRead = fromDate <= period.fromDate && period.toDate <= toDate;
  // Holds the lists as they were read, whether or not they cover the period. The open and swap
  // views put `undefined` over one of them, so that prop has to come after the spread; before it,
  // the unread list would win.
  const shared = { day, today, plans, openShifts, requests, disabled };
  const calendar = { mode, isRead, onDay: setDay, onMode: setMode };

  // Tested before `fixedTab`, which therefore has no effect for a manager. The functions of
  // `begin` are spread here as single props, while the tabs get them together as `actions`.
  if (scope.mode === 'manager') {
    return <SchedulingManagerNb {...shared} {...calendar} {...begin} onCreate={openOffer} />;
  }
  switch (fixedTab) {
    case 'open':
      return (
        <SchedulingOpenNb
          {...shared}
          onApply={begin.onApply}
          onMonth={setDay}
          openShifts={isRead ? openShifts : undefined}
        />
      );
    case 'calendar':
      // A picked date goes to both calls: the calendar moves to that day, and the draft begins
      // with the same date. The draft gets it as an argument, so it doesn't depend on `day` having
      // been updated first.
      return (
        <SchedulingRequestsNb
          {...shared}
          onMonth={setDay}
          onPick={(date) => {
            setDay(date);
            begin.onAvailable(date);
          }}
          onWithdraw={begin.onWithdraw}
        />
      );
    case 'swap':
      return (
        <SchedulingSwapNb
          {...shared}
          onMonth={setDay}
          onRequest={begin.onSwap}
          options={options}
          plans={isRead ? plans : undefined}
          profileId={scope.profileId}
        />
      );
    // Reached when no `fixedTab` is given: the person then moves between the views, with the tab
    // that the workspace keeps.
    default:
      return <SchedulingTabs {...shared} {...calendar} actions={begin} onTab={onTab} tab={tab} />;
  }
}

const styles = StyleSheet.create({
  workspace: { gap: space.m },
  name: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  state: {
    alignItems: 'center',
    columnGap: space.m,
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: space.xs,
  },
  /** Beside the button, or below it where a language leaves no room. */
  readAt: { flex: 1, minWidth: 170 },
});
