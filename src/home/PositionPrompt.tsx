import { Button } from '#/ui/Button';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { nb } from './homeColours';

type Props = { locating: boolean; onLocate(): void; onDismiss(): void };

export function PositionPrompt({ locating, onLocate, onDismiss }: Props) {
  return (
    <View style={styles.prompt}>
      <Text message="Attiva la posizione per vedere negozi e offerte vicino a te." style={styles.text} />
      <View style={styles.row}>
        <Button busy={locating} message="Attiva posizione" onPress={onLocate} />
        <Pressable
          accessibilityMessage="Chiudi richiesta posizione"
          accessibilityRole="button"
          onPress={onDismiss}
          style={styles.close}
        >
          <Text style={styles.cross}>×</Text>
        </Pressable>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  prompt: {
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 18,
    borderWidth: 1,
    gap: 10,
    padding: 14,
  },
  text: { color: nb.fg, fontSize: 14, lineHeight: 20 },
  row: { flexDirection: 'row', justifyContent: 'space-between' },
  close: { alignItems: 'center', height: 48, justifyContent: 'center', width: 48 },
  cross: { color: nb.muted, fontSize: 24 },
});
