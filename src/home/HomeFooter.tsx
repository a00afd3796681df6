import { settings } from '#/core/settings';
import { openLink } from '#/platform/links';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { nb } from './homeColours';

const pages = [
  { label: 'Info legali e contatti', address: settings.website },
  { label: 'Facebook', address: settings.facebook },
  { label: 'Instagram', address: settings.instagram },
].filter(({ address }) => address);

/** Who stands behind the points, and where else they are to be found. */
export function HomeFooter({ onProblem }: { onProblem(text: string): void }) {
  function open(address: string) {
    onProblem('');
    openLink(address).catch(() => onProblem('Impossibile aprire il collegamento.'));
  }

  return (
    <View style={styles.footer}>
      <View style={styles.brand}>
        <View style={styles.logo}>
          <Text style={styles.initial}>N</Text>
        </View>
        <View style={styles.names}>
          <Text style={styles.name}>Nubix</Text>
          <Text message="Punti fedeltà del circuito ZEFO" numberOfLines={1} style={styles.notice} />
        </View>
      </View>
      <View style={styles.links}>
        {pages.map(({ label, address }) => (
          <Pressable accessibilityRole="link" key={label} onPress={() => open(address)} style={styles.link}>
            <Text message={label} style={styles.linkText} />
          </Pressable>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { borderTopColor: nb.border, borderTopWidth: 1, gap: 4, paddingTop: 16 },
  brand: { alignItems: 'center', flexDirection: 'row', gap: 12 },
  logo: {
    alignItems: 'center',
    backgroundColor: nb.primary,
    borderRadius: 10,
    height: 40,
    justifyContent: 'center',
    width: 40,
  },
  initial: { color: '#fff', fontSize: 20, fontWeight: '900' },
  names: { flex: 1, gap: 2 },
  name: { color: nb.fg, fontSize: 16, fontWeight: '800' },
  notice: { color: nb.muted, fontSize: 12 },
  links: { columnGap: 20, flexDirection: 'row', flexWrap: 'wrap' },
  link: { justifyContent: 'center', minHeight: 44 },
  linkText: { color: nb.primary, fontSize: 13, fontWeight: '700' },
});
