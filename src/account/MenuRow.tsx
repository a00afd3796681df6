import type { ReactNode } from 'react';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';

/** Rows that belong together, on one ground, with lines between them. */
export function MenuGroup({ children }: { children: ReactNode }) {
  return (
    <View style={styles.group}>
      <View style={styles.rows}>{children}</View>
    </View>
  );
}

type Props = {
  icon: string;
  title: string;
  subtitle?: string;
  /** Already in the language in force: for a text with a number in it. */
  written?: string;
  status?: string;
  /** The row opens and closes what follows it. */
  expanded?: boolean;
  /** For what is rarely wanted. */
  quiet?: boolean;
  onPress(): void;
};

/** A way to somewhere: what it is, and what the person finds there. */
export function MenuRow({
  icon,
  title,
  subtitle = '',
  written,
  status = '',
  expanded,
  quiet,
  onPress,
}: Props) {
  const { t } = useAppPreferences();
  return (
    <Pressable
      accessibilityMessage={title}
      accessibilityRole="button"
      accessibilityState={expanded === undefined ? undefined : { expanded }}
      accessibilityValue={{ text: [t(subtitle), written, t(status)].filter(Boolean).join(', ') }}
      onPress={onPress}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    >
      <View style={styles.tile}>
        <ShellIcon color={quiet ? colours.muted : colours.accentText} name={icon} size={20} />
      </View>
      <View style={styles.content}>
        <View style={styles.words}>
          <Text message={title} numberOfLines={2} style={[styles.title, quiet && styles.quietTitle]} />
          {subtitle ? <Text message={subtitle} style={styles.subtitle} /> : null}
          {written ? (
            <Text numberOfLines={2} style={styles.subtitle}>
              {written}
            </Text>
          ) : null}
        </View>
        {status ? (
          <View style={styles.status}>
            <Text message={status} numberOfLines={1} style={styles.statusText} />
          </View>
        ) : null}
      </View>
      <View style={expanded && styles.turned}>
        <ShellIcon color={colours.muted} name="ChevronRight" size={18} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  group: { backgroundColor: colours.card, borderRadius: radius.large, overflow: 'hidden' },
  // The first row's line is cut off by the group's edge.
  rows: { marginTop: -1 },
  row: {
    alignItems: 'center',
    borderTopColor: colours.line,
    borderTopWidth: 1,
    flexDirection: 'row',
    gap: space.m,
    minHeight: 64,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  pressed: { opacity: 0.7 },
  tile: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    height: 38,
    justifyContent: 'center',
    width: 38,
  },
  /** A long status stands below the words. */
  content: {
    alignItems: 'center',
    columnGap: space.m,
    flex: 1,
    flexDirection: 'row',
    flexWrap: 'wrap',
    rowGap: space.xs,
  },
  words: { flexBasis: 120, flexGrow: 1, flexShrink: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  quietTitle: { color: colours.muted, fontWeight: '600' },
  subtitle: { color: colours.muted, fontSize: font.small },
  status: {
    backgroundColor: colours.goodGround,
    borderRadius: radius.round,
    flexShrink: 1,
    paddingHorizontal: space.m,
    paddingVertical: space.xs,
  },
  statusText: { color: colours.good, fontSize: font.tiny, fontWeight: '700' },
  turned: { transform: [{ rotate: '90deg' }] },
});
