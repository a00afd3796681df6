import { useState } from 'react';
import { inkOn } from '#/ui/inkOn';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { type Category, categoryIcons, type ToolKey, type WorkspaceTool } from './workspaceTools';

type Props = {
  tools: WorkspaceTool[];
  /** The tool that the card speaks of; nothing shows without one. */
  shown?: WorkspaceTool;
  isOpen: boolean;
  onToggle(): void;
  onChoose(tool?: ToolKey): void;
};

/** Which tool is at work, and the way to another. */
export function CommandCard({ tools, shown, isOpen, onToggle, onChoose }: Props) {
  if (!shown) return null;
  return (
    <View style={styles.card}>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={onToggle}
        style={({ pressed }) => [styles.head, pressed && styles.pressed]}
      >
        <Disc tool={shown} />
        <View style={styles.names}>
          <Text message={shown.cat} style={styles.category} />
          <Text message={shown.name} numberOfLines={2} style={styles.name} />
        </View>
        <Text message={isOpen ? 'Chiudi' : 'Cambia'} style={styles.change} />
        <ShellIcon color={colours.accentText} name={isOpen ? 'ChevronUp' : 'ChevronDown'} size={18} />
      </Pressable>
      {isOpen ? <Picker onChoose={onChoose} shown={shown} tools={tools} /> : null}
    </View>
  );
}

function Picker({ tools, shown, onChoose }: Required<Pick<Props, 'tools' | 'shown' | 'onChoose'>>) {
  const [category, setCategory] = useState(shown.cat);
  const categories = (Object.keys(categoryIcons) as Category[]).filter((name) =>
    tools.some(({ cat }) => cat === name),
  );
  return (
    <View style={styles.picker}>
      <View style={styles.categories}>
        {categories.map((name) => (
          <Pressable
            accessibilityRole="button"
            accessibilityState={{ selected: name === category }}
            key={name}
            onPress={() => setCategory(name)}
            style={[styles.tab, name === category && styles.selected]}
          >
            <ShellIcon
              color={name === category ? colours.text : colours.muted}
              name={categoryIcons[name]}
              size={18}
            />
            <Text
              message={name}
              numberOfLines={1}
              style={[styles.tabName, name === category && styles.selectedName]}
            />
          </Pressable>
        ))}
      </View>
      <Text message="SCEGLI STRUMENTO" style={styles.caption} />
      <View style={styles.tools}>
        {tools
          .filter(({ cat }) => cat === category)
          .map((tool) => (
            <ToolChip
              key={tool.name}
              onPress={() => onChoose(tool.key)}
              selected={tool.name === shown.name}
              tool={tool}
            />
          ))}
      </View>
    </View>
  );
}

function ToolChip({ tool, selected, onPress }: { tool: WorkspaceTool; selected: boolean; onPress(): void }) {
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityState={{ disabled: !tool.live, selected }}
      disabled={!tool.live}
      onPress={onPress}
      style={({ pressed }) => [styles.tool, selected && styles.selected, pressed && styles.pressed]}
    >
      <Disc tool={tool} />
      <View style={styles.names}>
        <Text message={tool.label} numberOfLines={2} style={[styles.toolName, !tool.live && styles.closed]} />
        {tool.live ? null : <Text message={tool.status} style={styles.status} />}
      </View>
    </Pressable>
  );
}

function Disc({ tool: { icon, color, live } }: { tool: WorkspaceTool }) {
  return (
    <View style={[styles.disc, { backgroundColor: color }, !live && styles.closed]}>
      <ShellIcon color={inkOn(color)} name={icon} size={18} />
    </View>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, padding: space.m },
  pressed: { opacity: 0.7 },
  names: { flex: 1 },
  category: {
    color: colours.muted,
    fontSize: font.tiny,
    fontWeight: '700',
    letterSpacing: 0.8,
    textTransform: 'uppercase',
  },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  change: { color: colours.accentText, fontSize: font.small, fontWeight: '700' },
  disc: { alignItems: 'center', borderRadius: radius.small, height: 36, justifyContent: 'center', width: 36 },
  picker: { gap: space.m, padding: space.m, paddingTop: 0 },
  categories: { flexDirection: 'row', gap: space.xs },
  tab: {
    alignItems: 'center',
    borderRadius: radius.medium,
    flex: 1,
    gap: space.xs,
    minHeight: 52,
    paddingVertical: space.s,
  },
  selected: { backgroundColor: colours.raised },
  tabName: { color: colours.muted, fontSize: font.tiny, fontWeight: '700' },
  selectedName: { color: colours.text },
  caption: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.8 },
  tools: { flexDirection: 'row', flexWrap: 'wrap' },
  tool: {
    alignItems: 'center',
    borderRadius: radius.medium,
    flexDirection: 'row',
    gap: space.s,
    minHeight: 56,
    padding: space.s,
    width: '50%',
  },
  // Only the tool itself: what it takes to open it is there to be read.
  closed: { opacity: 0.45 },
  toolName: { color: colours.text, fontSize: font.small, fontWeight: '700' },
  status: { color: colours.muted, fontSize: font.tiny },
});
