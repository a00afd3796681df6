/*
 * Shows one day of the manager's calendar: its pending requests, a button to assign a shift where
 * that is possible, and its plans. It keeps no scheduling data and hands each action back through
 * its props. When it opens low in the window, it has a marker above it brought to the top of the
 * page, so that the week row it belongs to stays in sight.
 */
import { useEffect, useState } from 'react';
import { Button } from '#/ui/Button';
import { IconButton } from '#/ui/IconButton';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from '#/ui/kit';
import { usePageTop } from '#/ui/pageTop';
import { colours, font } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { dayLabel, planStatusView } from './labels';
import { Pending, type Review } from './PendingRequests';
import { Badge, shiftStyles } from './ShiftParts';
import type { OpenShift, SchedulingRequest, ShiftPlan } from './schedulingRecords';

type Props = {
  day: string;
  /**
   * Tells an empty day from one that was not read: the words for no shifts appear only when this
   * is true.
   */
  isRead: boolean;
  plans: ShiftPlan[];
  asked: SchedulingRequest[];
  openShifts: OpenShift[];
  disabled: boolean;
  onReview: Review;
  onCancelPlan(plan: ShiftPlan): void;
  /** Not for a day that is over. */
  onAssign?(day: string): void;
  onClose(): void;
};

/** One day of the manager's month, with who works on it. */
export function DayPanel({
  day,
  plans,
  asked,
  openShifts,
  disabled,
  onReview,
  onCancelPlan,
  ...props
}: Props) {
  const { isRead, onAssign, onClose } = props;
  const week = useRoomBelow(day);
  return (
    <View style={[shiftStyles.framed, styles.panel]}>
      <View ref={week} style={styles.week} />
      <View style={shiftStyles.between}>
        <Text accessibilityRole="header" style={shiftStyles.name}>
          {dayLabel(day)}
        </Text>
        <Pressable
          accessibilityMessage="Chiudi"
          accessibilityRole="button"
          onPress={onClose}
          style={styles.close}
        >
          <Text style={styles.cross}>✕</Text>
        </Pressable>
      </View>
      <Pending disabled={disabled} items={asked} onReview={onReview} openShifts={openShifts} />
      {onAssign ? (
        <Button
          accessibilityMessage="Assegna turno"
          disabled={disabled}
          icon="Plus"
          message="Assegna Turno"
          onPress={() => onAssign(day)}
        />
      ) : null}
      {isRead && plans.length === 0 ? (
        <Text message="Nessun turno programmato" style={shiftStyles.text} />
      ) : null}
      {plans.map((plan) => (
        <Plan disabled={disabled} key={plan.planId} onCancel={() => onCancelPlan(plan)} plan={plan} />
      ))}
    </View>
  );
}

/** A day of the last weeks opens under the edge of a small phone: then its week comes to the top of the page. */
function useRoomBelow(day: string) {
  const { height } = useWindowDimensions();
  /** Another one each time, also for a day that was looked at before. */
  const [hidden, setHidden] = useState<{ day: string }>();
  const week = usePageTop(hidden);
  // Two days of the same week share one mounted panel, so a new day must measure again; so must a
  // new window height.
  useEffect(() => {
    // Here y is where the marker stands, 96 above the panel, so the sum is about the panel's upper
    // edge. In a window 700 high the limit is 420: a marker at 340 gives 436 and asks for room,
    // one at 300 gives 396 and leaves the page alone.
    week.current?.measureInWindow((_x, y) => {
      if (y + weekHeight > height * 0.6) setHidden({ day });
    });
  }, [day, height, week]);
  return week;
}

/**
 * Missing hours show as dashes. Whether a plan can be cancelled is read from its allowedActions,
 * not worked out from its status.
 */
function Plan({ plan, disabled, onCancel }: { plan: ShiftPlan; disabled: boolean; onCancel(): void }) {
  const { label, color, bg, border } = planStatusView(plan.status);
  return (
    <View style={[shiftStyles.framed, shiftStyles.between]}>
      <View style={shiftStyles.grow}>
        <Written numberOfLines={2} style={shiftStyles.name}>
          {plan.displayName}
        </Written>
        <Text style={shiftStyles.text}>{`${plan.start ?? '--'} - ${plan.end ?? '---'}`}</Text>
      </View>
      <Badge message={label} style={{ backgroundColor: bg, borderColor: border, borderWidth: 1, color }} />
      {plan.allowedActions.includes('cancelPlan') ? (
        <IconButton disabled={disabled} icon="Trash" message="Annulla piano" onPress={onCancel} />
      ) : null}
    </View>
  );
}

/**
 * Used for both the marker's place and the measuring, which must agree. ManagerCalendar's rows are
 * at least 74 high and the grid's gap is 4, so 96 leaves 18 to spare unless the cells grow taller.
 */
const weekHeight = 96;

const styles = StyleSheet.create({
  week: { height: 1, left: 0, position: 'absolute', top: -weekHeight },
  panel: { borderColor: '#22d3ee' },
  close: { alignItems: 'center', height: 44, justifyContent: 'center', width: 44 },
  cross: { color: colours.text, fontSize: font.strong },
});
