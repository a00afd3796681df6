import { Field as Line } from '#/ui/Field';
import { CAMPAIGN_OBJECTIVES, OBJECTIVE_LABELS } from '../campaign';
import { Field } from './Field';
import { Hero } from './Hero';
import { Select } from './Select';
import type { StepProps } from './useCampaignWizard';

export function ObjectiveStep({ draft, change }: StepProps) {
  return (
    <>
      <Hero
        border="#3b82f6"
        colors={['#1e40af', '#1d4ed8']}
        icon="Gauge"
        text="Inizia dando un nome alla campagna e scegliendo l'obiettivo principale."
        tint="#dbeafe"
        title="Definisci la tua Campagna"
      />
      <Field label="Nome Campagna">
        <Line
          accessibilityMessage="Nome Campagna"
          maxLength={240}
          onChangeText={(name) => change({ name })}
          placeholderMessage="Es. Promozione Pizza Margherita"
          value={draft.name}
        />
      </Field>
      <Field label="Obiettivo Campagna">
        <Select
          labels={OBJECTIVE_LABELS}
          onChange={(objective) => change({ objective })}
          options={CAMPAIGN_OBJECTIVES}
          value={draft.objective}
        />
      </Field>
    </>
  );
}
