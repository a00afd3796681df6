/*
 * Turns a scheduling draft that lacks some details into a complete command with a summary, and
 * hands both to the caller for confirmation. What has been typed lives in a single state object in
 * the form, and the small parts below it hold none of their own: they get the entries and write
 * back through one merging callback. The draft decides which parts appear. On the main button the
 * entries go through filledIn, which either returns the finished command or throws, and a throw
 * becomes a message inside the form. Nothing is sent from here.
 */
import { useState } from 'react';
import type { Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Chip, lineChip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, type TextInputProps, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { SomeOf } from '../SomeOf';
import {
  askedFor,
  type DraftEntries,
  filledIn,
  firstEntries,
  isNextDay,
  planText,
  swapChoices,
} from './draftCommand';
import type { SchedulingDraft } from './drafts';
import { Chips, Labelled } from './FormParts';
import { dayLabel, dayOfYear, shiftTime } from './labels';
import { Outdated, shiftStyles } from './ShiftParts';
import { schedulingMessage } from './scheduling';
import type { SchedulingCommand } from './schedulingCommands';
import type { SchedulingProfile, SwapOption } from './schedulingRecords';

type Props = {
  draft: SchedulingDraft;
  /**
   * Just the active ones are offered as a choice, while filledIn receives the whole list.
   */
  profiles: SchedulingProfile[];
  options: SwapOption[];
  /**
   * Locks the fields, the chips and the main button and shows the outdated note. The cancel button
   * ignores it, so a person can still leave a locked form.
   */
  disabled: boolean;
  /**
   * Called only with a command that filledIn has completed, never with half-filled entries.
   */
  onPreview(command: SchedulingCommand, summary: string[]): void;
  onCancel(): void;
};

/**
 * Takes just the entries that changed; the others keep their value.
 */
type Fill = (entries: Partial<DraftEntries>) => void;

/** Asks for what an operation still lacks. */
export function SchedulingForm({ draft, profiles, options, disabled, onPreview, onCancel }: Props) {
  const { t } = useAppPreferences();
  // The initializer runs once, when the form mounts. Passing another draft to a form that stays
  // mounted does not reset the entries, so a new draft needs a new mount, for example through a
  // different key.
  const [entries, setEntries] = useState(() => firstEntries(draft));
  const [problem, setProblem] = useState('');
  const { action, summary } = draft;
  // Besides switching parts on, this carries wording: asked.notes is both the condition and the
  // label of the notes line, and asked.button is the text of the main button.
  const asked = askedFor(draft);
  // Merges into the latest state rather than the entries of this render, so two calls in a row
  // both count: { start } followed by { end } keeps both.
  const fill: Fill = (part) => setEntries((now) => ({ ...now, ...part }));

  // Runs on the main button only, so entries are not checked by this form while they are typed.
  function preview() {
    try {
      const filled = filledIn(draft, entries, profiles, options, t);
      onPreview(filled.command, filled.summary);
    } catch (failure) {
      // A throw from filledIn skips onPreview altogether. The entries stay as they were, so the
      // person can correct one and press again.
      setProblem(schedulingMessage(failure));
    }
  }

  return (
    <View style={shiftStyles.card}>
      <Written accessibilityRole="header" style={styles.title}>
        {heading(draft, t)}
      </Written>
      {hints[action] ? <Notice kind="hint" message={hints[action]} /> : null}
      <SummaryLines lines={summary} />
      {disabled ? <Outdated /> : null}
      <Notice message={problem} />
      {action === 'planShift' ? (
        <Labelled message="Dipendente">
          <SomeOf
            chosen={entries.profileId}
            items={profiles
              .filter(({ status }) => status === 'active')
              .map(({ profileId, displayName }) => ({ id: profileId, name: displayName }))}
          >
            {(people) => (
              <Chips
                disabled={disabled}
                items={people}
                onChange={(profileId) => fill({ profileId })}
                value={entries.profileId}
              />
            )}
          </SomeOf>
        </Labelled>
      ) : null}
      {asked.times ? <Times disabled={disabled} draft={draft} entries={entries} fill={fill} /> : null}
      {asked.swap ? <Swap disabled={disabled} entries={entries} fill={fill} options={options} /> : null}
      {asked.notes ? (
        <Line
          disabled={disabled}
          label={asked.notes}
          maxLength={500}
          onChangeText={(notes) => fill({ notes })}
          value={entries.notes}
        />
      ) : null}
      {asked.reason ? (
        <Line
          disabled={disabled}
          label="Motivo"
          maxLength={500}
          onChangeText={(reason) => fill({ reason })}
          value={entries.reason}
        />
      ) : null}
      <View style={shiftStyles.row}>
        <View style={shiftStyles.grow}>
          <Button kind="quiet" message="Annulla" onPress={onCancel} />
        </View>
        <View style={shiftStyles.grow}>
          <Button
            accessibilityMessage="Verifica operazione"
            disabled={disabled}
            message={asked.button}
            onPress={preview}
          />
        </View>
      </View>
    </View>
  );
}

/**
 * Two actions have a fixed title and one a title with the day after a dash; the rest use the label
 * of the draft. Of those, only planShift adds its date, after a middle dot. Without a date the
 * title ends after the words, with no dangling separator.
 */
function heading({ action, label, command }: SchedulingDraft, t: Translate): string {
  const { date } = command as { date?: string };
  switch (action) {
    case 'applyOpenShift':
      return t('Candidati per Turno');
    case 'applyCalendar':
      return `${t('Candidati per Turno')}${date ? ` - ${dayLabel(date)}` : ''}`;
    case 'requestSwap':
      return t('Richiedi Scambio Turno');
    default:
      return `${t(label)}${action === 'planShift' && date ? ` · ${dayOfYear(date)}` : ''}`;
  }
}

/**
 * Partial on purpose of the type: an action without an entry yields undefined, and the form then
 * draws no hint. The keys are checked against the draft's actions, so a misspelt one does not
 * compile.
 */
const hints: { [action in SchedulingDraft['action']]?: string } = {
  applyOpenShift: 'Il manager riceverà la tua candidatura e potrà accettarla o rifiutarla',
  applyCalendar:
    'Indica la tua disponibilità per questo giorno. Il manager riceverà la tua candidatura e potrà approvarla o rifiutarla.',
  requestSwap:
    'Seleziona il tuo turno da cedere e quello che vuoi ottenere in cambio. Il manager dovrà approvare lo scambio.',
};

/** What an operation is about; empty lines take no room. */
export function SummaryLines({ lines }: { lines: string[] }) {
  // Blank lines become null instead of being filtered out first, so each key is the position in
  // the full list: ['A', '', 'B'] draws two lines with keys 0 and 2.
  return lines.map((line, place) =>
    line === '' ? null : (
      // biome-ignore lint/suspicious/noArrayIndexKey: lines may say the same, and stay in their order
      <Written key={place} style={styles.line}>
        {line}
      </Written>
    ),
  );
}

/**
 * What the parts for times and swaps share. They show entries and report changes through fill, so
 * the form remains the one owner of the values.
 */
type PartProps = { entries: DraftEntries; disabled: boolean; fill: Fill };

/**
 * Asks for start and end, and for the date where needed. The length limits fit values such as
 * 2030-01-31 and 22:30 but do not check their format. An end on the following day is pointed out
 * with a warning and does not block the form here.
 */
function Times({ draft, entries, disabled, fill }: PartProps & { draft: SchedulingDraft }) {
  // An offer of availability keeps its date editable even when the command already has one. For
  // other actions a date in the command hides the field, so planning a shift on a chosen day asks
  // for the hours alone.
  const isOffered = draft.action === 'applyCalendar';
  return (
    <>
      {isOffered || !draft.command.date ? (
        <Line
          disabled={disabled}
          label="Data"
          maxLength={10}
          onChangeText={(date) => fill({ date })}
          spoken="Data (AAAA-MM-GG)"
          value={entries.date}
        />
      ) : null}
      <View style={shiftStyles.row}>
        <View style={shiftStyles.grow}>
          <Line
            disabled={disabled}
            label={isOffered ? 'Inizio Turno' : 'Inizio'}
            maxLength={5}
            onChangeText={(start) => fill({ start })}
            spoken="Inizio (HH:MM)"
            value={entries.start}
          />
        </View>
        <View style={shiftStyles.grow}>
          <Line
            disabled={disabled}
            label={isOffered ? 'Fine Turno' : 'Fine'}
            maxLength={5}
            onChangeText={(end) => fill({ end })}
            spoken="Fine (HH:MM)"
            value={entries.end}
          />
        </View>
      </View>
      {isNextDay(entries) ? (
        <Text message="Fine il giorno successivo (+1)" style={shiftStyles.warning} />
      ) : null}
      <Text message="Orari del punto vendita: Europe/Brussels" style={smallPrint} />
    </>
  );
}

/**
 * Two independent picks, written to own and wanted. Each item of the second list carries its plan
 * along with id and name, so whatever SomeOf hands back can be drawn as plans without a second
 * lookup.
 */
function Swap({ entries, options, disabled, fill }: PartProps & { options: SwapOption[] }) {
  // The split depends on the profile in the entries, not on a prop of its own.
  const { own, others } = swapChoices(options, entries.profileId);
  return (
    <>
      <Labelled message="1. Seleziona il tuo turno da cedere">
        <Plans
          areOwn
          chosen={entries.own}
          disabled={disabled}
          onPick={(id) => fill({ own: id })}
          plans={own}
        />
      </Labelled>
      <Labelled message="2. Seleziona il turno che vuoi">
        <SomeOf
          chosen={entries.wanted}
          items={others.map((plan) => ({ id: plan.planId, name: planText(plan), plan }))}
          search="Cerca per nome o giorno…"
        >
          {(shown) => (
            <Plans
              chosen={entries.wanted}
              disabled={disabled}
              onPick={(id) => fill({ wanted: id })}
              plans={shown.map(({ plan }) => plan)}
            />
          )}
        </SomeOf>
      </Labelled>
      <Text
        message="Lo scambio viene deciso dal responsabile. Nessuna timbratura viene registrata."
        style={smallPrint}
      />
    </>
  );
}

type PlansProps = {
  plans: SwapOption[];
  /** Whose they are goes without saying. */
  areOwn?: boolean;
  /**
   * A planId. While it is undefined no chip is selected.
   */
  chosen?: string;
  disabled: boolean;
  onPick(planId: string): void;
};

/**
 * Works as a radio group: a press reports the planId, and the chip whose id equals chosen is
 * marked. Pressing the marked chip reports the same id again and so does not clear the choice.
 * With areOwn the visible text shrinks to the time, but the spoken text stays the full one.
 */
function Plans({ plans, areOwn = false, chosen, disabled, onPick }: PlansProps) {
  return (
    <View style={styles.plans}>
      {plans.map((plan) => (
        <Chip
          disabled={disabled}
          key={plan.planId}
          look={lineChip}
          name={areOwn ? shiftTime(plan) : planText(plan)}
          onPress={() => onPick(plan.planId)}
          role="radio"
          selected={plan.planId === chosen}
          spoken={planText(plan)}
        />
      ))}
    </View>
  );
}

/**
 * The picked props pass straight through to the field; those declared here are handled by Line
 * itself.
 */
type LineProps = Pick<TextInputProps, 'value' | 'maxLength' | 'onChangeText'> & {
  label: string;
  /** What a screen reader says instead of the label. */
  spoken?: string;
  disabled: boolean;
};

/**
 * The spoken text falls back to the label only when it is left out. It is given where the format
 * matters, as with "Inizio (HH:MM)" beside the shorter visible "Inizio".
 */
function Line({ label, spoken = label, disabled, ...field }: LineProps) {
  return (
    <Labelled message={label}>
      <Field accessibilityMessage={spoken} autoCapitalize="none" editable={!disabled} {...field} />
    </Labelled>
  );
}

const styles = StyleSheet.create({
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
  line: { color: colours.text, fontSize: font.body, lineHeight: 22 },
  plans: { gap: space.s },
});
