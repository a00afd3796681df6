import { Pressable, StyleSheet, Text } from '#/ui/kit';
import { colours, font } from '#/ui/theme';

/** What went wrong; a press on it reads again. */
export function RetryLine({ message, onPress }: { message: string; onPress(): void }) {
  if (!message) return null;
  return (
    <Pressable accessibilityRole="button" onPress={onPress} style={styles.line}>
      <Text accessibilityRole="alert" style={styles.text}>
        {[message, ' · ', 'Riprova']}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  line: { justifyContent: 'center', minHeight: 44 },
  text: { color: colours.accentText, fontSize: font.body, fontWeight: '600', lineHeight: 21 },
});
