import { StyleSheet } from '#/ui/kit';
import { Notice } from '#/ui/Notice';
import { colours, font } from '#/ui/theme';

/** What became of the last thing that somebody did here. */
export function ConsoleMessage({ text }: { text: string }) {
  return <Notice message={text} style={styles.message} />;
}

const styles = StyleSheet.create({
  message: { color: colours.warning, fontSize: font.body, fontWeight: '600', lineHeight: 21 },
});
