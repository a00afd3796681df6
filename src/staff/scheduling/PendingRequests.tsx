import { useAppPreferences } from '#/ui/AppPreferences';
import { Button, type ButtonLook } from '#/ui/Button';
import { inkOn } from '#/ui/inkOn';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { font, radius } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { exchangeLines } from './drafts';
import { dayOfYear } from './labels';
import { IconLine, shiftStyles, WrittenNote } from './ShiftParts';
import type { OpenShift, SchedulingRequest } from './schedulingRecords';

export type Review = (request: SchedulingRequest, decision: 'approve' | 'reject') => void;

type Props = {
  items: SchedulingRequest[];
  /** All of them, whatever became of each, to name the shift of an application. */
  openShifts: OpenShift[];
  disabled: boolean;
  onReview: Review;
};

/** What the staff asked for and the manager has yet to decide. */
export function Pending({ items, openShifts, disabled, onReview }: Props) {
  if (items.length === 0) return null;
  return (
    <View style={[shiftStyles.card, styles.card]}>
      <View style={shiftStyles.row}>
        <ShellIcon color="#fbbf24" name="Bell" size={20} />
        <Text accessibilityRole="header" style={styles.title}>
          {`${items.length} `}
          {'da approvare'}
        </Text>
      </View>
      {items.map((request) => (
        <PendingRequest
          disabled={disabled}
          key={request.requestId}
          onReview={onReview}
          request={request}
          shift={openShifts.find(({ openShiftId }) => openShiftId === request.openShiftId)}
        />
      ))}
    </View>
  );
}

type RequestProps = Pick<Props, 'disabled' | 'onReview'> & { request: SchedulingRequest; shift?: OpenShift };

function PendingRequest({ request, shift, disabled, onReview }: RequestProps) {
  const { t } = useAppPreferences();
  const { displayName, date, start, end, notes, allowedActions, originalPlan, targetPlan } = request;
  const from = start ?? shift?.start ?? '--';
  const to = end ?? shift?.end ?? '--';
  return (
    <View style={shiftStyles.framed}>
      <View style={shiftStyles.between}>
        <Written numberOfLines={1} style={shiftStyles.name}>
          {displayName}
        </Written>
        <Source role={shift?.role} type={request.type} />
      </View>
      {originalPlan && targetPlan ? (
        exchangeLines(originalPlan, targetPlan, t).map((line) => (
          <Text key={line} style={shiftStyles.text}>
            {line}
          </Text>
        ))
      ) : (
        <IconLine icon="Clock" text={`${date ? dayOfYear(date) : ''} · ${from} - ${to}`} />
      )}
      <WrittenNote text={notes} />
      <View style={shiftStyles.row}>
        {allowedActions.includes('approve') ? (
          <View style={shiftStyles.grow}>
            <Button
              accessibilityLabel={`${t('Approva')} ${displayName}`}
              disabled={disabled}
              icon="CheckCircle"
              kind="approve"
              look={decisions}
              message="Approva"
              onPress={() => onReview(request, 'approve')}
            />
          </View>
        ) : null}
        {allowedActions.includes('reject') ? (
          <View style={shiftStyles.grow}>
            <Button
              accessibilityLabel={`${t('Rifiuta')} ${displayName}`}
              disabled={disabled}
              icon="Close"
              kind="reject"
              look={decisions}
              message="Rifiuta"
              onPress={() => onReview(request, 'reject')}
            />
          </View>
        ) : null}
      </View>
    </View>
  );
}

const sources = { calendar: 'Candidatura spontanea', open: 'Turno scoperto', swap: 'Scambio' };

function Source({ type, role }: { type: SchedulingRequest['type']; role?: string }) {
  return (
    <Text style={styles.source}>
      {sources[type]}
      {type === 'open' && role ? ' · ' : ''}
      {type === 'open' && role ? role : ''}
    </Text>
  );
}

const green = '#22c55e';
const red = '#ef4444';

const decisions: ButtonLook<'approve' | 'reject'> = {
  button: {
    alignItems: 'center',
    borderRadius: radius.small,
    flexDirection: 'row',
    gap: 6,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: 10,
  },
  text: { fontSize: font.body, fontWeight: '700' },
  kinds: {
    approve: { button: { backgroundColor: green }, text: { color: inkOn(green) } },
    reject: { button: { backgroundColor: red }, text: { color: inkOn(red) } },
  },
  pressed: 0.8,
  off: 0.5,
  lines: 1,
};

const styles = StyleSheet.create({
  card: { borderColor: '#fbbf24', borderWidth: 1 },
  title: { color: '#fbbf24', fontSize: font.strong, fontWeight: '800' },
  source: { color: '#22d3ee', flexShrink: 1, fontSize: font.tiny, fontWeight: '700', textAlign: 'right' },
});
