import { toggleChoice } from '#/core/toggleChoice';
import { Text } from '#/ui/kit';
import { smallPrint } from '#/ui/theme';
import {
  BONUS_LABELS,
  BONUS_TYPES,
  type BonusType,
  type CampaignDraft,
  MULTIPLIER_LABELS,
  MULTIPLIERS,
} from '../campaign';
import { AiButton } from './AiButton';
import { DayChips } from './DayChips';
import { Field } from './Field';
import { NumberField } from './NumberInput';
import { Select } from './Select';
import type { StepProps } from './useCampaignWizard';

type Amount = {
  field: 'firstTime' | 'birthday' | 'socialShare' | 'review';
  label: string;
  placeholder: string;
  note: string;
};

/** What the types give that are worth an amount of their own. */
const amounts: Partial<Record<BonusType, Amount>> = {
  first_time: {
    field: 'firstTime',
    label: 'Bonus Primo Ordine (NB)',
    placeholder: 'Es. 300',
    note: '💡 Il cliente riceve questo bonus NB al suo primo ordine nel tuo locale',
  },
  birthday: {
    field: 'birthday',
    label: 'Bonus Compleanno (NB)',
    placeholder: 'Es. 500',
    note: '🎂 Il cliente riceve questo bonus NB nel giorno del suo compleanno (automatico)',
  },
  social_share: {
    field: 'socialShare',
    label: 'Bonus Condivisione Social (NB)',
    placeholder: 'Es. 100',
    note: '📱 Il cliente riceve questo bonus NB quando condivide il tuo locale sui social',
  },
  review: {
    field: 'review',
    label: 'Bonus Recensione (NB)',
    placeholder: 'Es. 200',
    note: '⭐ Il cliente riceve questo bonus NB quando lascia una recensione verificata',
  },
};

/** What earns more points than usual, and how many. */
export function BonusFields({ draft: { bonus }, change, askAI }: StepProps) {
  const set = (part: Partial<CampaignDraft['bonus']>) => change({ bonus: { ...bonus, ...part } });
  const amount = amounts[bonus.type];
  return (
    <>
      <Field label="Tipo Bonus">
        <Select
          labels={BONUS_LABELS}
          onChange={(type) => set({ type })}
          options={BONUS_TYPES}
          value={bonus.type}
        />
      </Field>
      <Field label="Moltiplicatore Punti">
        <Select
          labels={MULTIPLIER_LABELS}
          onChange={(multiplier) => set({ multiplier })}
          options={MULTIPLIERS}
          value={bonus.multiplier}
        />
      </Field>
      {bonus.type === 'items' ? (
        <Field label="Articoli con Bonus">
          <AiButton message="Seleziona Suggeriti AI" onPress={askAI} />
          <Text message="L'elenco articoli del menu sarà collegato in questo passo." style={smallPrint} />
        </Field>
      ) : null}
      {bonus.type === 'days' ? (
        <Field label="Giorni con Bonus">
          <AiButton message="Seleziona Suggeriti AI" onPress={askAI} />
          <DayChips days={bonus.days} onToggle={(day) => set({ days: toggleChoice(bonus.days, day) })} />
        </Field>
      ) : null}
      {amount ? (
        <NumberField
          key={amount.field}
          label={amount.label}
          note={amount.note}
          onChange={(coins) => set({ [amount.field]: coins })}
          placeholder={amount.placeholder}
          value={bonus[amount.field]}
        />
      ) : null}
    </>
  );
}
