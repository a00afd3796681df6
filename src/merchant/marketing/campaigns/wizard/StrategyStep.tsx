/*
 * Shows the wizard step in which three parts of the campaign draft, bonus, upsell and acceptance,
 * are switched on or off and filled in. No state is kept here: a switch writes into the draft
 * through `change`, and the new draft comes back as props. A panel mounts its fields only while
 * its part is enabled, and the fields get the same step props to read and change the draft
 * themselves.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { AcceptanceRules } from './AcceptanceRules';
import { BonusFields } from './BonusFields';
import { Check } from './Check';
import { Hero } from './Hero';
import { UpsellFields } from './UpsellFields';
import type { StepProps } from './useCampaignWizard';

export function StrategyStep(props: StepProps) {
  const { draft, change } = props;
  // Each part is spread whole when its switch flips, because `change` merges only the top level of
  // the draft: `{ bonus: { enabled } }` alone would drop the other bonus values. What the draft
  // holds of a part thus outlives switching it off and on again.
  const { bonus, upsell, acceptance } = draft;
  return (
    <>
      <Hero
        border="#d97706"
        colors={['#92400e', '#b45309']}
        icon="Coins"
        text="Configura bonus e accettazione Nubix per incentivare i clienti."
        tint="#fef3c7"
        title="Strategia Nubix"
      />
      <Panel
        icon="Zap"
        label="Punti bonus"
        on={bonus.enabled}
        onSwitch={(enabled) => change({ bonus: { ...bonus, enabled } })}
        title="PUNTI BONUS"
      >
        <BonusFields {...props} />
      </Panel>
      <Panel
        icon="TrendingUp"
        label="Upsell intelligente a scalini"
        on={upsell.enabled}
        onSwitch={(enabled) => change({ upsell: { ...upsell, enabled } })}
        title="UPSELL INTELLIGENTE A SCALINI"
      >
        <UpsellFields {...props} />
      </Panel>
      <Panel
        icon="TrendingUp"
        label="Accettazione NB dinamica"
        on={acceptance.enabled}
        onSwitch={(enabled) => change({ acceptance: { ...acceptance, enabled } })}
        title="ACCETTAZIONE NB DINAMICA"
      >
        <AcceptanceRules {...props} />
      </Panel>
    </>
  );
}

type PanelProps = {
  icon: string;
  title: string;
  label: string;
  on: boolean;
  /**
   * Gets the wanted state, not the present one: `Panel` has already negated `on`.
   */
  onSwitch(on: boolean): void;
  children: ReactNode;
};

/** A part of the strategy: its fields show while it is switched on. */
function Panel({ icon, title, label, on, onSwitch, children }: PanelProps) {
  return (
    <View style={styles.panel}>
      <View style={styles.head}>
        <ShellIcon color={colours.gold} name={icon} />
        <Text accessibilityRole="header" message={title} style={styles.title} />
        <Check label={label} on={on} onPress={() => onSwitch(!on)} />
      </View>
      {on ? children : null}
    </View>
  );
}

/**
 * The title's `flex: 1` takes the room left in the row, which keeps the check at its end.
 */
const styles = StyleSheet.create({
  panel: {
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    gap: space.l,
    padding: space.m,
  },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s, minHeight: 32 },
  title: { color: colours.text, flex: 1, fontSize: font.small, fontWeight: '800' },
});
