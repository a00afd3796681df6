import { Button } from '#/ui/Button';
import { ActivityIndicator, Pressable, ScrollView, StyleSheet, Text, View } from '#/ui/kit';
import { useCover } from '#/ui/NativeBack';
import { Failure } from '#/ui/Notice';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { colours, font, radius, space } from '#/ui/theme';
import type { QuickTool } from '../quickTools/catalogue';

type Props = {
  tools: QuickTool[];
  ready: boolean;
  error: string;
  /** The capability probe runs, or failed. */
  probing: boolean;
  probeFailed: boolean;
  /** Where the tab bar begins, from below. */
  above: number;
  onOpen(key: string): void;
  onClose(): void;
  onProbeAgain(): void;
  /** Reads the person's choice again. */
  onReadAgain(): void;
};

/** The person's own shortcuts, in a sheet over the tab bar. */
export function QuickToolsSheet(props: Props) {
  const { tools, ready, error, probing, probeFailed, above, onOpen, onClose, onProbeAgain, onReadAgain } =
    props;
  useCover();
  return (
    <View accessibilityViewIsModal style={[styles.layer, { bottom: above }]}>
      <Pressable
        accessibilityMessage="Chiudi tasti veloci"
        accessibilityRole="button"
        onPress={onClose}
        style={() => styles.backdrop}
      />
      <View style={styles.sheet}>
        <View style={styles.head}>
          <Text accessibilityRole="header" message="TASTI VELOCI" style={styles.heading} />
          <Pressable
            accessibilityMessage="Chiudi tasti veloci"
            accessibilityRole="button"
            onPress={onClose}
            style={styles.close}
          >
            <Text style={styles.cross}>×</Text>
          </Pressable>
        </View>
        {ready ? (
          <ScrollView contentContainerStyle={styles.grid}>
            {tools.map((tool) => (
              <Tool key={tool.key} onPress={() => onOpen(tool.key)} tool={tool} />
            ))}
          </ScrollView>
        ) : error ? null : (
          <Spinner accessibilityMessage="Caricamento tasti veloci" />
        )}
        <Failure message={error} onRetry={onReadAgain} retryMessage="Rileggi preferenze" />
        {probing ? <ActivityIndicator color={colours.muted} /> : null}
        {probeFailed && !probing ? (
          <Button kind="quiet" message="Riprova abilitazioni" onPress={onProbeAgain} />
        ) : null}
      </View>
    </View>
  );
}

function Tool({ tool, onPress }: { tool: QuickTool; onPress(): void }) {
  return (
    <Pressable
      accessibilityMessage={tool.label}
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.tool, pressed && styles.pressed]}
    >
      <View style={[styles.disc, { backgroundColor: `${tool.color}26` }]}>
        <ShellIcon color={tool.color} name={tool.icon} size={22} />
      </View>
      <Text message={tool.label} numberOfLines={2} style={styles.label} />
    </Pressable>
  );
}

const styles = StyleSheet.create({
  layer: { justifyContent: 'flex-end', left: 0, position: 'absolute', right: 0, top: 0, zIndex: 10 },
  backdrop: {
    backgroundColor: 'rgba(0,0,0,0.6)',
    bottom: 0,
    left: 0,
    position: 'absolute',
    right: 0,
    top: 0,
  },
  sheet: {
    backgroundColor: '#11151e',
    borderTopLeftRadius: radius.large,
    borderTopRightRadius: radius.large,
    gap: space.m,
    maxHeight: '75%',
    padding: space.l,
  },
  head: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between' },
  heading: { color: colours.muted, fontSize: font.small, fontWeight: '800', letterSpacing: 1.2 },
  close: { alignItems: 'center', height: 44, justifyContent: 'center', marginRight: -space.s, width: 44 },
  cross: { color: colours.text, fontSize: 26, lineHeight: 30 },
  grid: { flexDirection: 'row', flexWrap: 'wrap', gap: space.m },
  tool: {
    backgroundColor: colours.card,
    borderRadius: radius.medium,
    flexBasis: '46%',
    flexGrow: 1,
    gap: space.s,
    padding: space.m,
  },
  pressed: { opacity: 0.75 },
  disc: { alignItems: 'center', borderRadius: radius.small, height: 40, justifyContent: 'center', width: 40 },
  label: { color: colours.text, fontSize: font.body, fontWeight: '600' },
});
