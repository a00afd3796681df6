/*
 * Edits the upsell part of the campaign draft: an average spend, a goal and the multiplier for the
 * points on what lies between. The inputs share one setter that puts a new value into a copy of
 * the part and hands it to the wizard's `change`, so the draft stays the only place where the
 * values live. Below them, an example is worked out from the same part on each render, so it
 * follows what is typed.
 */
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { type CampaignDraft, MULTIPLIER_LABELS, MULTIPLIERS, upsellExample } from '../campaign';
import { AiButton } from './AiButton';
import { Field } from './Field';
import { NumberField, NumberInput } from './NumberInput';
import { Select } from './Select';
import type { StepProps } from './useCampaignWizard';

/** More points on what somebody spends above the store's average. */
export function UpsellFields({ draft: { upsell }, change, askAI }: StepProps) {
  // Spreads the present `upsell` first, since `change` replaces that key whole: `set({ multiplier
  // })` keeps both amounts and `enabled`. Each call starts from the part as it was at this render,
  // so fields that have to change together belong in one call.
  const set = (part: Partial<CampaignDraft['upsell']>) => change({ upsell: { ...upsell, ...part } });
  return (
    <>
      <Text style={prose}>
        {'💡 '}
        <Text message="Come funziona:" style={styles.strong} />
        {
          ' I clienti che spendono tra la spesa media e il goal ricevono punti moltiplicati solo sulla parte eccedente.'
        }
      </Text>
      <View>
        <Text message="Es: Spesa media €40, Goal €60, moltiplicatore x2" style={smallPrint} />
        <Text
          message="• Cliente spende €55: riceve punti normali per €40 + punti x2 per €15"
          style={smallPrint}
        />
      </View>
      <Field label="Spesa Media (€) - Base AI">
        <NumberInput
          decimal
          name="Spesa Media (€) - Base AI"
          onChange={(baseAmount) => set({ baseAmount })}
          placeholder="Es. 40"
          value={upsell.baseAmount}
        />
        <AiButton message="Carica da AI" onPress={askAI} />
        <Text message="💡 La spesa media del tuo locale secondo l'AI" style={smallPrint} />
      </Field>
      <NumberField
        decimal
        label="Goal Target (€) - Decidi tu"
        note="🎯 L'importo che vuoi incentivare i clienti a raggiungere"
        onChange={(targetAmount) => set({ targetAmount })}
        placeholder="Es. 60"
        value={upsell.targetAmount}
      />
      <Field label="Moltiplicatore Punti Scalino">
        <Select
          labels={MULTIPLIER_LABELS}
          onChange={(multiplier) => set({ multiplier })}
          options={MULTIPLIERS}
          value={upsell.multiplier}
        />
      </Field>
      <Example upsell={upsell} />
    </>
  );
}

/**
 * Splits the example's spend at the average: normal points below it, multiplied ones above. With
 * an average of 40 and a spend of 55, the lines cover €0-40 and €40-55.00, as only the spend is
 * fixed to two decimals here.
 */
function Example({ upsell }: { upsell: CampaignDraft['upsell'] }) {
  const example = upsellExample(upsell);
  // Without figures the whole box is left out, heading included; nothing may read from `example`
  // before this check.
  if (!example) return null;
  const { normal, bonus, total } = example;
  const spend = example.spend.toFixed(2);
  const { baseAmount: average, multiplier } = upsell;
  return (
    <View style={styles.example}>
      <Text message="📊 Esempio Calcolo:" style={styles.strong} />
      <Text message="• Cliente spende €{spend}" style={prose} values={{ spend }} />
      <Text message="• €0-{average}: {normal} NB normali" style={prose} values={{ average, normal }} />
      <Text
        message="• €{average}-{spend}: {bonus} NB bonus (x{multiplier})"
        style={prose}
        values={{ average, spend, bonus, multiplier }}
      />
      <Text style={prose}>
        {'• '}
        <Text message="Totale: {total} NB" style={styles.strong} values={{ total }} />
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  strong: { color: colours.text, fontSize: font.body, fontWeight: '800' },
  example: { backgroundColor: colours.raised, borderRadius: radius.small, gap: 2, padding: space.m },
});
