import { printHtml } from '#/platform/printing';
import { shareTable } from '#/platform/shareTable';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { smallPrint, space } from '#/ui/theme';

type Props = {
  title: string;
  csv(): string;
  html(): string;
  /** What to say once the table was shared. */
  shared: string;
  /** How the last export ended. */
  note: string;
  onNote(note: string): void;
};

/** Gives a report away as a table, or on paper. */
export function Exports({ title, csv, html, shared, note, onNote }: Props) {
  async function share() {
    try {
      await shareTable(title, csv());
      onNote(shared);
    } catch {
      onNote('Esportazione non completata.');
    }
  }

  async function print() {
    try {
      await printHtml(html());
      onNote('📄 Scegli «Salva come PDF» nella finestra di stampa.');
    } catch {
      onNote('Il PDF non è stato creato. Riprova.');
    }
  }

  return (
    <>
      <View style={styles.buttons}>
        <View style={styles.button}>
          <Button kind="quiet" message="Esporta CSV" onPress={share} />
        </View>
        <View style={styles.button}>
          <Button kind="quiet" message="Esporta PDF" onPress={print} />
        </View>
      </View>
      {note ? <Text accessibilityLiveRegion="polite" message={note} style={smallPrint} /> : null}
    </>
  );
}

const styles = StyleSheet.create({
  buttons: { flexDirection: 'row', gap: space.s },
  button: { flex: 1 },
});
