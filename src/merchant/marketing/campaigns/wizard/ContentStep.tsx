import { Field as Line } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import type { CampaignDraft } from '../campaign';
import { AiButton } from './AiButton';
import { Field } from './Field';
import { Hero } from './Hero';
import type { StepProps } from './useCampaignWizard';

export function ContentStep({ draft: { content }, change, askAI }: StepProps) {
  const { title, description, ctaText } = content;
  const set = (part: Partial<CampaignDraft['content']>) => change({ content: { ...content, ...part } });
  return (
    <>
      <Hero
        border="#ec4899"
        colors={['#9d174d', '#be185d']}
        icon="Image"
        text="Prepara un annuncio accattivante che catturi l'attenzione del tuo pubblico."
        tint="#fce7f3"
        title="Crea il Contenuto"
      />
      <Field label="Titolo Annuncio">
        <Line
          accessibilityMessage="Titolo Annuncio"
          maxLength={240}
          onChangeText={(text) => set({ title: text })}
          placeholderMessage="Es. 🍕 Pizza Margherita a €5!"
          value={title}
        />
      </Field>
      <View style={styles.description}>
        <View style={styles.head}>
          <Text message="DESCRIZIONE" style={styles.label} />
          <AiButton
            disabled={title.trim() === ''}
            message={description ? 'Migliora con AI' : 'Genera con AI'}
            onPress={askAI}
          />
        </View>
        <Line
          accessibilityMessage="Descrizione"
          maxLength={4000}
          multiline
          onChangeText={(text) => set({ description: text })}
          placeholderMessage="Descrivi l'offerta... (oppure clicca 'Genera con AI')"
          value={description}
        />
      </View>
      <Field label="Immagini/Media">
        <View style={styles.upload}>
          <ShellIcon color={colours.muted} name="Image" size={28} />
          <Text message="Carica Immagine" style={smallPrint} />
        </View>
        <Text
          message="Il caricamento immagini sarà attivato con l'archivio immagini di ZEFO: la campagna si crea ora senza immagine."
          style={smallPrint}
        />
      </Field>
      <Field label="Call-to-Action">
        <Line
          accessibilityMessage="Call-to-Action"
          maxLength={60}
          onChangeText={(text) => set({ ctaText: text })}
          value={ctaText}
        />
      </Field>
    </>
  );
}

const styles = StyleSheet.create({
  description: { gap: space.s },
  head: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between' },
  label: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.6 },
  upload: {
    alignItems: 'center',
    borderColor: colours.muted,
    borderRadius: radius.medium,
    borderStyle: 'dashed',
    borderWidth: 1,
    gap: space.xs,
    opacity: 0.6,
    padding: space.l,
  },
});
