import { Button } from '#/ui/Button';
import { Chip } from '#/ui/Chip';
import { Field } from '#/ui/Field';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font, prose, space } from '#/ui/theme';

type PostProps = { description: string; onChange(description: string): void };

export function PostForm({ description, onChange }: PostProps) {
  return (
    <View style={styles.form}>
      <Text message="Genera Post con AI" style={styles.label} />
      <Field
        accessibilityMessage="Descrizione del post"
        maxLength={1000}
        multiline
        numberOfLines={4}
        onChangeText={onChange}
        placeholderMessage="Descrivi il tipo di post (es. 'Post motivazionale per Facebook', 'Storia Instagram per natale', ecc.)"
        value={description}
      />
      <Unavailable icon="Magic" message="Genera Contenuto AI" />
    </View>
  );
}

const formats = [
  { key: 'story', label: 'Story (9:16)' },
  { key: 'post', label: 'Post (1:1)' },
] as const;
type Format = (typeof formats)[number]['key'];

export function GraphicForm({ format, onChoose }: { format: Format; onChoose(format: Format): void }) {
  return (
    <View style={styles.form}>
      <Text message="Genera Grafica con AI" style={styles.label} />
      <Text
        message="Crea una grafica professionale per i tuoi post social con il tuo QR code referral"
        style={prose}
      />
      <View style={styles.formats}>
        {formats.map(({ key, label }) => (
          <Chip key={key} message={label} onPress={() => onChoose(key)} selected={key === format} />
        ))}
      </View>
      <Unavailable icon="Image" message="Genera Grafica AI" />
    </View>
  );
}

/** Nothing stands behind it yet. */
function Unavailable({ icon, message }: { icon: string; message: string }) {
  return (
    <>
      <Button disabled icon={icon} message={message} />
      <Notice
        kind="hint"
        message="La generazione AI non è ancora collegata a ZEFO. Nessun credito viene usato."
      />
    </>
  );
}

const styles = StyleSheet.create({
  form: { gap: space.m },
  label: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  formats: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
