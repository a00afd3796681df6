/*
 * Draws a request, an open place or a plan as a card, all in the frame of `ShiftCard`. The cards
 * keep no state: a press hands the record to one of the `ShiftActions`, and what follows is up to
 * the caller. Which buttons a card has comes from the record's own `allowedActions`, while
 * `disabled` only blocks those that are there. An open place is followed by a request card for
 * each of the requests it is given.
 */
import type { ReactNode } from 'react';
import { decimalEuros } from '#/core/formats/money';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Text, View } from '#/ui/kit';
import { smallPrint } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { exchangeLines } from './drafts';
import { shiftTime } from './labels';
import type { Review } from './PendingRequests';
import { shiftStyles } from './ShiftParts';
import type { OpenShift, SchedulingRequest, ShiftPlan } from './schedulingRecords';

/**
 * The callbacks take the whole record and not just its id, because the operations in `drafts` also
 * read its revision, which goes along as the expected one, and the name and times for the summary.
 */
export type ShiftActions = {
  onCancelPlan(plan: ShiftPlan): void;
  onCancelOpen(shift: OpenShift): void;
  onApply(shift: OpenShift): void;
  onWithdraw(request: SchedulingRequest): void;
  onReview: Review;
};

type CardProps = { disabled: boolean; actions: ShiftActions };

/**
 * One table for plans, open places and requests alike. The values are the Italian words that go
 * through `t`, so a status without an entry here would leave a card without its word.
 */
const statuses = {
  scheduled: 'Pianificato',
  cancelled: 'Annullato',
  in_progress: 'In corso',
  completed: 'Concluso',
  pending: 'In attesa',
  approved: 'Approvata',
  rejected: 'Rifiutata',
  withdrawn: 'Ritirata',
  open: 'Aperto',
  filled: 'Completo',
};

const requestTypes = {
  calendar: 'Candidatura calendario',
  open: 'Candidatura posto aperto',
  swap: 'Scambio',
};

/**
 * Shows what was asked, by whom and how it stands, with the buttons for deciding on it or taking
 * it back. A manager and the person themselves can share this card, since the buttons depend on
 * `allowedActions` and not on who is looking.
 */
export function RequestCard({ request, disabled, actions }: CardProps & { request: SchedulingRequest }) {
  const { t } = useAppPreferences();
  const { displayName, type, status, originalPlan, targetPlan, allowedActions } = request;
  // An approved request for an open place reads "Accettata"; an approved swap or calendar request
  // keeps "Approvata" from the table.
  const label = type === 'open' && status === 'approved' ? 'Accettata' : statuses[status];
  // A request without a date, such as an exchange, leaves an empty part that `filter(Boolean)`
  // removes, so no separator is left hanging: a waiting one reads just "In attesa". Its days come
  // from the exchange lines, of which there are none, one or two, depending on the plans that are
  // known. The lines serve as their own keys, as they begin with different words.
  return (
    <ShiftCard title={`${displayName} · ${t(requestTypes[type])}`}>
      <Text style={shiftStyles.text}>
        {[t(label), request.date && shiftTime(request)].filter(Boolean).join(' · ')}
      </Text>
      {exchangeLines(originalPlan, targetPlan, t).map((line) => (
        <Text key={line} style={smallPrint}>
          {line}
        </Text>
      ))}
      {request.notes ? <Written style={shiftStyles.text}>{request.notes}</Written> : null}
      {request.reason ? <Written style={shiftStyles.warning}>{request.reason}</Written> : null}
      {allowedActions.includes('approve') ? (
        <Button
          disabled={disabled}
          message={`${t('Approva')} ${displayName}`}
          onPress={() => actions.onReview(request, 'approve')}
        />
      ) : null}
      {allowedActions.includes('reject') ? (
        <Button
          disabled={disabled}
          kind="quietDanger"
          message={`${t('Rifiuta')} ${displayName}`}
          onPress={() => actions.onReview(request, 'reject')}
        />
      ) : null}
      {allowedActions.includes('withdrawRequest') ? (
        <Button
          disabled={disabled}
          kind="quiet"
          message="Ritira richiesta"
          onPress={() => actions.onWithdraw(request)}
        />
      ) : null}
    </ShiftCard>
  );
}

/**
 * `requests` must already be those for this shift: the card draws all it is given, without
 * comparing them with `shift`.
 */
type OpenProps = CardProps & { shift: OpenShift; requests: SchedulingRequest[] };

/** An offered place with what was asked for it. */
export function OpenShiftCard({ shift, requests, disabled, actions }: OpenProps) {
  const { t } = useAppPreferences();
  const { start, end, role, urgency, status, remaining, capacity, allowedActions } = shift;
  const rate = decimalEuros(shift.offeredRateMinor);
  // What is left comes before the total: one free place out of three reads "1/3 posti".
  const places = `${remaining}/${capacity} ${t('posti')}`;
  // The times are compared as text, which holds for "HH:MM" with leading zeros. From 22:00 to
  // 02:00 the end is the smaller, so the title gets " (+1)" for the next day; from 09:00 to 17:00
  // it gets nothing. The requests follow the card as siblings and not inside it, keyed by
  // `requestId`, which must be unique among them.
  return (
    <>
      <ShiftCard title={`${shiftTime(shift)}${end < start ? ' (+1)' : ''}`}>
        <Text style={shiftStyles.text}>
          {`${t(role)} · ${rate} €/h · ${places} · ${t(urgency)} · ${t(statuses[status])}`}
        </Text>
        {shift.description ? <Text style={shiftStyles.text}>{shift.description}</Text> : null}
        <Text message="La tariffa pubblicata non modifica compensi o paghe." style={smallPrint} />
        {allowedActions.includes('cancelOpenShift') ? (
          <Button
            disabled={disabled}
            kind="quiet"
            message="Ritira annuncio"
            onPress={() => actions.onCancelOpen(shift)}
          />
        ) : null}
        {allowedActions.includes('applyOpenShift') ? (
          <Button disabled={disabled} message="Candidati al posto" onPress={() => actions.onApply(shift)} />
        ) : null}
      </ShiftCard>
      {requests.map((request) => (
        <RequestCard actions={actions} disabled={disabled} key={request.requestId} request={request} />
      ))}
    </>
  );
}

/**
 * Partial, so a lookup can give undefined: `PlanCard` then falls back to grey, as for a completed
 * plan.
 */
const planColours: Partial<Record<ShiftPlan['status'], string>> = {
  in_progress: '#4ade80',
  scheduled: '#c4b5fd',
};

export function PlanCard({ plan, disabled, actions }: CardProps & { plan: ShiftPlan }) {
  const { t } = useAppPreferences();
  const { displayName, start, end, status, provenance, needsReview, notes, allowedActions } = plan;
  // Work that has begun or ended is titled as a presence; any other status, a cancelled plan
  // included, is still titled as a plan.
  const isWorked = status === 'in_progress' || status === 'completed';
  // A time that isn't known shows as a dash: a shift begun at 09:00 without an end reads "09:00 →
  // —". One review reason has a sentence of its own and every other shares the general one.
  // `needsReview` only adds that warning; the button depends on `allowedActions` alone.
  return (
    <ShiftCard title={`${displayName} · ${t(isWorked ? 'Presenza' : 'Piano')}`}>
      <Text style={[shiftStyles.text, { color: planColours[status] ?? '#b4bdcb' }]}>
        {`${start ?? '—'} → ${end ?? '—'} · ${t(statuses[status])}`}
      </Text>
      <Text message={provenance === 'native' ? 'Piano ZEFO' : 'Storico originale'} style={smallPrint} />
      {needsReview ? (
        <Text
          message={
            plan.needsReviewReason === 'SUPERVISION_NOT_VERIFIED'
              ? 'Supervisione originale non verificata. Piano non modificabile.'
              : 'Dati originali da verificare. Piano non modificabile.'
          }
          style={shiftStyles.warning}
        />
      ) : null}
      {notes ? <Written style={shiftStyles.text}>{notes}</Written> : null}
      {allowedActions.includes('cancelPlan') ? (
        <Button
          disabled={disabled}
          kind="quietDanger"
          message="Annulla piano"
          onPress={() => actions.onCancelPlan(plan)}
        />
      ) : null}
    </ShiftCard>
  );
}

/**
 * The title is printed as given. Callers translate its parts beforehand, since it mixes fixed
 * words with names and times.
 */
function ShiftCard({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View style={shiftStyles.card}>
      <Text style={shiftStyles.name}>{title}</Text>
      {children}
    </View>
  );
}
