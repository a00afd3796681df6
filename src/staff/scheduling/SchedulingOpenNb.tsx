/*
 * Lists a month's open shifts and lets a person apply for them. Each shift is paired with the
 * person's own application, if one still stands, and its card shows either the state of that
 * application or the button to apply. Applying only calls back to the caller; the card changes
 * once new requests come in as props.
 */
import { decimalEuros } from '#/core/formats/money';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font } from '#/ui/theme';
import { applicationView, longDay, placesLabel, urgencyLabel, urgencyTone } from './labels';
import {
  Badge,
  IconLine,
  MonthBar,
  type MonthProps,
  NothingHere,
  ShiftHead,
  shiftStyles,
  WrittenNote,
} from './ShiftParts';
import type { OpenShift, SchedulingRequest } from './schedulingRecords';

type Props = MonthProps & {
  /** Missing until the month was read. */
  openShifts?: OpenShift[];
  /** The person's own. */
  requests: SchedulingRequest[];
  /**
   * Locks the apply buttons; the month bar stays usable.
   */
  disabled: boolean;
  onApply(shift: OpenShift): void;
};

/** The places that the store offers in a month, for one of its staff to apply. */
export function SchedulingOpenNb({ day, onMonth, openShifts, requests, disabled, onApply }: Props) {
  // Three cases are kept apart: an undefined list draws neither cards nor a message, an empty one
  // draws the message, and a filled one draws the cards. Treating undefined as empty would
  // announce that there are no shifts before the month was read.
  return (
    <View style={shiftStyles.card}>
      <ShiftHead count={openShifts?.length} icon="Sparkles" message="Turni Disponibili" />
      <MonthBar day={day} onMonth={onMonth} />
      {openShifts?.length === 0 ? (
        <NothingHere hint="Controlla più tardi" message="Nessun turno scoperto al momento" />
      ) : null}
      {openShifts?.map((shift) => {
        // A withdrawn application is skipped, so the person can apply again. A rejected one still
        // counts as an application. If several match, the first in the list wins.
        const application = requests.find(
          ({ openShiftId, status }) => openShiftId === shift.openShiftId && status !== 'withdrawn',
        );
        return (
          <OfferedShift
            application={application}
            disabled={disabled}
            key={shift.openShiftId}
            onApply={() => onApply(shift)}
            shift={shift}
          />
        );
      })}
    </View>
  );
}

type ShiftProps = {
  shift: OpenShift;
  /**
   * Missing when the person has not applied or has withdrawn.
   */
  application?: SchedulingRequest;
  disabled: boolean;
  onApply(): void;
};

function OfferedShift({ shift, application, disabled, onApply }: ShiftProps) {
  const { t } = useAppPreferences();
  // A label here replaces the button entirely, so the two are never shown together.
  const applied = applicationView(application?.status);
  // Both a free place and the permission are needed. With 0 places left the button is still drawn,
  // but disabled.
  const isOffered = shift.remaining > 0 && shift.allowedActions.includes('applyOpenShift');
  return (
    <View style={shiftStyles.framed}>
      <View style={shiftStyles.between}>
        <Text style={shiftStyles.day}>{longDay(shift.date)}</Text>
        <Badge message={urgencyLabel(shift.urgency)} style={urgencies[urgencyTone(shift.urgency)]} />
      </View>
      <IconLine icon="Clock" text={`${shift.start} - ${shift.end}`} />
      <IconLine icon="Euro" text={`€${decimalEuros(shift.offeredRateMinor)}/h`} />
      <IconLine icon="Team" text={placesLabel(shift.remaining, t)} />
      <WrittenNote text={shift.description} />
      {applied ? (
        <Text message={applied.label} style={[styles.applied, tones[applied.tone]]} />
      ) : (
        <Button disabled={disabled || !isOffered} icon="Send" message="Candidati Ora" onPress={onApply} />
      )}
    </View>
  );
}

/**
 * Keyed by the result of urgencyTone; a further tone there needs an entry here, or its badge gets
 * no background.
 */
const urgencies = StyleSheet.create({
  danger: { backgroundColor: '#dc2626' },
  primary: { backgroundColor: colours.brand },
  muted: { backgroundColor: '#262c37' },
});
/**
 * Text colours for the application's state. The empty outline entry keeps the lookup complete
 * while adding no colour.
 */
const tones = StyleSheet.create({
  good: { color: '#22c55e' },
  bad: { color: colours.brand },
  muted: { color: '#9aa3b2' },
  outline: {},
});
const styles = StyleSheet.create({
  applied: { fontSize: font.body, fontWeight: '700', paddingVertical: 12, textAlign: 'center' },
});
