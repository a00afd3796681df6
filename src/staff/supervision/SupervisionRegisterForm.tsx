/*
 * Lets someone fill in the answers of a register, then passes them with a readable summary to
 * `onPreview`, either as a draft or for submission. The answers live in this form, keyed by item
 * id, from mounting until it is closed. Each `Question` gets its current answer and sends back
 * only the part that changed, which `change` merges. Saving and sending are left to the caller.
 */
import { useState } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Text, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { Outdated, useTyped, Warning } from './MissionParts';
import { PersonChoice } from './PersonChoice';
import { type Answers, answerSummary, answerTo, inUse, isAnswered, storeManager } from './registerAnswers';
import { SupervisionButton, SupervisionInput, supervisionStyle } from './SupervisionLook';
import type { SupervisionAnswer, SupervisionDetail, SupervisionItem } from './supervisionRecords';
import { supervisionStatus } from './supervisionStatus';

type Props = {
  /** The register as it was when the form was opened. */
  detail: SupervisionDetail;
  disabled: boolean;
  onPreview(action: 'saveDraft' | 'submit', answers: Answers, summary: string[]): void;
  onCancel(): void;
};

export function SupervisionRegisterForm({ detail, disabled, onPreview, onCancel }: Props) {
  const { t } = useAppPreferences();
  const { register, recipients } = detail;
  // Questions, the completeness check and the summary all use this list, so an item left out by
  // `inUse` can neither be answered here nor hold up a submission.
  const items = inUse(register.items);
  // Read once at mounting. A newer register in the props would not replace what has been typed.
  const [answers, setAnswers] = useState<Answers>(register.answers);
  const [problem, setProblem] = useState('');
  useTyped(answers);

  // Works from the latest state, so two changes in a row do not undo each other. `answerTo`
  // supplies the answer to start from, and the part is laid over it: `{ value: 'na' }` changes the
  // value and keeps the reason, problem and recipient.
  function change(item: SupervisionItem, part: Partial<SupervisionAnswer>) {
    setAnswers((now) => ({ ...now, [item.id]: { ...answerTo(now, item), ...part } }));
  }

  // A draft may be incomplete; only a submission needs each item in use answered. The full
  // `answers` object is handed on, including entries for items outside `items`, while the summary
  // covers the items in use.
  function preview(action: 'saveDraft' | 'submit') {
    const isComplete = items.every((item) => isAnswered(item, answerTo(answers, item)));
    if (action === 'submit' && !isComplete) {
      return setProblem('Completa le risposte e i dettagli richiesti.');
    }
    setProblem('');
    onPreview(action, answers, answerSummary(items, answers, recipients, t));
  }

  // A draft can be saved before the guide is accepted, but the way to submission stays shut until
  // `guideAcceptedAt` is set. Cancelling ignores `disabled`, so an outdated form can still be
  // left.
  return (
    <View style={supervisionStyle.root}>
      <Text accessibilityRole="header" message="Compila il registro" style={supervisionStyle.heading} />
      {disabled ? <Outdated /> : null}
      {items.map((item) => (
        <Question
          answer={answerTo(answers, item)}
          disabled={disabled}
          item={item}
          key={item.id}
          onChange={(part) => change(item, part)}
          recipients={recipients}
        />
      ))}
      <Text
        message="Foto opzionali non disponibili: archivio privato non attivato."
        style={supervisionStyle.copy}
      />
      <Text
        message="La bozza non consegna il registro e non chiude il turno."
        style={supervisionStyle.copy}
      />
      <Warning message={problem} />
      <View style={supervisionStyle.row}>
        <SupervisionButton disabled={disabled} label="Salva bozza" onPress={() => preview('saveDraft')} />
        <SupervisionButton
          disabled={disabled || !register.guideAcceptedAt}
          label="Riepilogo e invio"
          main
          onPress={() => preview('submit')}
        />
        <SupervisionButton label="Annulla" onPress={onCancel} />
      </View>
    </View>
  );
}

type QuestionProps = {
  item: SupervisionItem;
  answer: SupervisionAnswer;
  recipients: SupervisionDetail['recipients'];
  disabled: boolean;
  /**
   * Takes just the changed fields; the parent merges them into the rest of the answer.
   */
  onChange(part: Partial<SupervisionAnswer>): void;
};

/**
 * The value picked decides which details are asked for: a reason for `na`; a problem, an action
 * and a recipient for `not_done`; nothing more for `done`. Hidden details are not cleared, so
 * going from `not_done` to `done` and back brings the typed problem up again.
 */
function Question({ item, answer, recipients, disabled, onChange }: QuestionProps) {
  const { t } = useAppPreferences();
  // `na` is offered only where the item allows it. An answer already holding `na` on an item that
  // does not would show no selected button, though its reason field would still appear.
  const values = item.allow_na ? (['done', 'not_done', 'na'] as const) : (['done', 'not_done'] as const);
  // Shared by the three text fields, which take more than the 2000 characters that the input
  // allows by default.
  const field = { disabled, maxLength: 3000 };
  return (
    <View style={supervisionStyle.card}>
      <Written style={supervisionStyle.heading}>{t(item.title) + (item.required ? ' *' : '')}</Written>
      <Text style={supervisionStyle.copy}>{item.description}</Text>
      <View style={supervisionStyle.row}>
        {values.map((value) => (
          <SupervisionButton
            disabled={disabled}
            key={value}
            label={supervisionStatus[value]}
            onPress={() => onChange({ value })}
            selected={answer.value === value}
          />
        ))}
      </View>
      {answer.value === 'na' ? (
        <SupervisionInput
          {...field}
          label="Motivo non applicabile"
          onChange={(reason) => onChange({ reason })}
          value={answer.reason}
        />
      ) : null}
      {answer.value === 'not_done' ? (
        <>
          <SupervisionInput
            {...field}
            label="Problema riscontrato"
            onChange={(problem) => onChange({ problem })}
            value={answer.problem}
          />
          <SupervisionInput
            {...field}
            label="Intervento o segnalazione"
            onChange={(action_note) => onChange({ action_note })}
            value={answer.action_note}
          />
          <Text message="Destinatario" style={supervisionStyle.copy} />
          <PersonChoice
            chosen={answer.recipient}
            disabled={disabled}
            manager={storeManager}
            onChoose={(recipient) => onChange({ recipient })}
            people={recipients}
          />
        </>
      ) : null}
    </View>
  );
}
