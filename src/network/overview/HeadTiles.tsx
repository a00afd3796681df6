import type { ReactNode } from 'react';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';

/** The doors at the head of the network, side by side. */
export function HeadTiles({ children }: { children: ReactNode }) {
  return <View style={styles.tiles}>{children}</View>;
}

type Props = {
  title: string;
  icon: string;
  expanded: boolean;
  highlighted?: boolean;
  caption?: string;
  /** Stands at the end. */
  sign?: string;
  accessibilityMessage?: string;
  onPress(): void;
};

export function HeadTile({ title, icon, expanded, highlighted = false, caption, sign, ...press }: Props) {
  const ink = highlighted ? '#ffffff' : colours.text;
  return (
    <Pressable
      accessibilityMessage={press.accessibilityMessage ?? title}
      accessibilityRole="button"
      accessibilityState={{ expanded }}
      onPress={press.onPress}
      style={[styles.tile, caption ? styles.wide : null, highlighted && styles.highlighted]}
    >
      <ShellIcon color={ink} name={icon} />
      <View style={styles.words}>
        {caption ? (
          <Text message={caption} numberOfLines={1} style={[styles.caption, highlighted && styles.bright]} />
        ) : null}
        <Text message={title} numberOfLines={1} style={[styles.title, highlighted && styles.bright]} />
      </View>
      {sign ? <ShellIcon color={ink} name={sign} size={18} /> : null}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', gap: space.s },
  tile: {
    alignItems: 'center',
    backgroundColor: colours.card,
    borderRadius: radius.large,
    flexDirection: 'row',
    flexGrow: 1,
    gap: space.s,
    justifyContent: 'center',
    minHeight: 60,
    paddingHorizontal: space.l,
  },
  wide: { flexGrow: 3, flexShrink: 1 },
  highlighted: { backgroundColor: colours.accent },
  words: { flexShrink: 1 },
  caption: { color: colours.muted, fontSize: 10, fontWeight: '700', letterSpacing: 0.4 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '800' },
  bright: { color: '#ffffff' },
});
