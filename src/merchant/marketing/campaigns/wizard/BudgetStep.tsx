import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, space } from '#/ui/theme';
import { CAMPAIGN_PRICING, PRICING_LABELS, unitsEstimate } from '../campaign';
import { CheckMark } from './Check';
import { Field } from './Field';
import { Hero } from './Hero';
import { NumberField } from './NumberInput';
import { Select } from './Select';
import type { StepProps } from './useCampaignWizard';

export function BudgetStep({ draft, change }: StepProps) {
  const { t } = useAppPreferences();
  const { pricingModel, budgetTotalNb, budgetDailyLimitNb, costPerUnitNb, aiOptimization } = draft;
  const { count, label } = unitsEstimate(draft);
  return (
    <>
      <Hero
        border="#22c55e"
        colors={['#15803d', '#166534']}
        icon="Coins"
        text="Definisci quanto vuoi investire per raggiungere il tuo obiettivo."
        tint="#dcfce7"
        title="Imposta il Budget"
      />
      <Field label="Modello di Pricing">
        <Select
          labels={PRICING_LABELS}
          onChange={(model) => change({ pricingModel: model })}
          options={CAMPAIGN_PRICING}
          value={pricingModel}
        />
      </Field>
      <NumberField
        label="Budget Totale (Nubix)"
        onChange={(coins) => change({ budgetTotalNb: coins })}
        value={budgetTotalNb}
      />
      <NumberField
        label="Limite Giornaliero (opzionale)"
        onChange={(coins) => change({ budgetDailyLimitNb: coins })}
        placeholder="0 = nessun limite"
        value={budgetDailyLimitNb}
      />
      <NumberField
        label="Costo per Unità (NB)"
        onChange={(coins) => change({ costPerUnitNb: coins })}
        value={costPerUnitNb}
      />
      <Text message="Stima: ~{count} {unit}" style={prose} values={{ count, unit: t(label) }} />
      <Pressable
        accessibilityMessage="Ottimizzazione AI automatica"
        accessibilityRole="checkbox"
        accessibilityState={{ checked: aiOptimization }}
        onPress={() => change({ aiOptimization: !aiOptimization })}
        style={styles.row}
      >
        <CheckMark on={aiOptimization} />
        <ShellIcon color={colours.violet} name="Sparkles" size={18} />
        <Text message="Ottimizzazione AI Automatica" style={styles.text} />
      </Pressable>
      <Text
        message="La campagna viene creata in bozza: premi «Attiva» nell'elenco per mandarla in onda (serve il negozio approvato su ZEFO)."
        style={prose}
      />
    </>
  );
}

const styles = StyleSheet.create({
  row: { alignItems: 'center', flexDirection: 'row', gap: space.s, minHeight: 44 },
  text: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '600' },
});
