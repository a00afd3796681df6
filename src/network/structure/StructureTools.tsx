import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, quietGround, radius, space } from '#/ui/theme';
import { QualificationMenu } from './QualificationMenu';
import type { Structure } from './useStructure';

/** How large the network is drawn, and who of it. */
export function StructureTools({ structure }: { structure: Structure }) {
  const { scale, people, zoomIn, zoomOut, choose, isFull, resize } = structure;
  const [isChoosing, setChoosing] = useState(false);
  return (
    <>
      <View style={styles.tools}>
        <ShellIcon color={colours.text} name="NetworkGraph" size={18} />
        <Text accessibilityRole="header" message="Matrice 5×5" numberOfLines={1} style={styles.title} />
        <Tool message="Riduci zoom rete" onPress={zoomOut} sign="−" />
        <Scale scale={scale} />
        <Tool message="Aumenta zoom rete" onPress={zoomIn} sign="+" />
        <Tool
          message={isFull ? 'Riduci rete' : 'Schermo intero rete'}
          onPress={resize}
          sign={isFull ? '↙' : '↗'}
        />
      </View>
      <Pressable
        accessibilityMessage="Filtro qualifica rete"
        accessibilityRole="button"
        accessibilityState={{ expanded: isChoosing }}
        onPress={() => setChoosing(true)}
        style={styles.filter}
      >
        <Text style={styles.filterText}>{['▽ ', people.filter ?? 'Tutte le qualifiche', ' ⌄']}</Text>
      </Pressable>
      <QualificationMenu
        chosen={people.filter}
        onChoose={choose}
        onClose={() => setChoosing(false)}
        visible={isChoosing}
      />
    </>
  );
}

export function Scale({ scale }: { scale: number }) {
  return (
    <Text accessibilityMessage="Zoom rete" style={styles.scale}>
      {`${Math.round(scale * 100)}%`}
    </Text>
  );
}

type ToolProps = { message: string; sign: string; onPress?: () => void };

export function Tool({ message, sign, onPress }: ToolProps) {
  const disabled = onPress === undefined;
  return (
    <Pressable
      accessibilityMessage={message}
      accessibilityRole="button"
      accessibilityState={{ disabled }}
      disabled={disabled}
      onPress={onPress}
      style={[styles.tool, disabled && styles.off]}
    >
      <Text style={styles.sign}>{sign}</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tools: { alignItems: 'center', flexDirection: 'row' },
  title: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '800', marginLeft: 6 },
  tool: { alignItems: 'center', height: 44, justifyContent: 'center', width: 44 },
  off: { opacity: 0.35 },
  sign: { color: colours.accentText, fontSize: 22, fontWeight: '700' },
  scale: {
    color: colours.text,
    fontSize: font.small,
    fontVariant: ['tabular-nums'],
    minWidth: 42,
    textAlign: 'center',
  },
  filter: {
    alignSelf: 'flex-start',
    ...quietGround,
    borderRadius: radius.round,
    justifyContent: 'center',
    minHeight: 44,
    paddingHorizontal: space.l,
  },
  filterText: { color: colours.text, fontSize: font.small, fontWeight: '700' },
});
