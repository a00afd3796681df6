import { useContext } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from '#/ui/kit';
import { PlaceName } from '#/ui/PlaceName';
import { TextLink } from '#/ui/TextLink';
import { colours, font, prose, space } from '#/ui/theme';

type Props = {
  /** The part of the work that the tool belongs to, in capitals. */
  area: string;
  title: string;
  note?: string;
  /** It is at work: told here, where nothing moves under the finger. */
  busy?: boolean;
  onRefresh?(): void;
};

/** The name of a tool, and the way to read anew what it shows. */
export function ToolHead({ area, title, note, busy = false, onRefresh }: Props) {
  const isNamed = useContext(PlaceName) !== undefined;
  return (
    <View style={[styles.head, isNamed && !note && styles.bare]}>
      <View style={styles.words}>
        {isNamed ? null : (
          <>
            <Text message={area} style={styles.area} />
            <Text accessibilityRole="header" message={title} style={styles.title} />
          </>
        )}
        {note ? <Text message={note} style={prose} /> : null}
      </View>
      {busy ? <ActivityIndicator accessibilityMessage="Caricamento" /> : null}
      {onRefresh ? <TextLink message="Aggiorna" onPress={onRefresh} /> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  /** Without words of its own it takes no more room than its link is high. */
  bare: { marginBottom: -space.m, marginTop: -space.s },
  words: { flex: 1, gap: space.xs },
  area: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.8 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '800' },
});
