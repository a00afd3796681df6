import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, space } from '#/ui/theme';
import { Hero } from './Hero';
import { NumberField } from './NumberInput';
import type { StepProps } from './useCampaignWizard';

export function AudienceStep({ draft: { audience }, change }: StepProps) {
  return (
    <>
      <Hero
        border="#a855f7"
        colors={['#6b21a8', '#7e22ce']}
        icon="Users"
        text="Seleziona i segmenti di pubblico AI che meglio si adattano alla tua campagna."
        tint="#f3e8ff"
        title="Scegli il Tuo Pubblico"
      />
      <View style={styles.segments}>
        <View style={styles.head}>
          <ShellIcon color={colours.violet} name="Sparkles" size={16} />
          <Text message="SEGMENTI DI PUBBLICO AI" style={styles.label} />
        </View>
        <Text
          message="Nessun segmento disponibile per questo PV. La campagna raggiunge tutti i clienti nel raggio scelto."
          style={prose}
        />
      </View>
      <NumberField
        label="Raggio Geografico (km)"
        onChange={(geoRadiusKm) => change({ audience: { ...audience, geoRadiusKm } })}
        value={audience.geoRadiusKm}
      />
    </>
  );
}

const styles = StyleSheet.create({
  segments: { gap: space.s },
  head: { alignItems: 'center', flexDirection: 'row', gap: 6 },
  label: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.6 },
});
