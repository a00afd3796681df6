/*
 * Draws a pressable line with a chevron and puts the children under it while it is open.
 */
import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';

type Props = { message: string; values?: Record<string, string | number>; children: ReactNode };

/** A line that opens and closes what stands under it; closed at first. */
export function Fold({ message, values, children }: Props) {
  // Kept here alone: the parent can neither read nor set it, and a remounted fold starts closed
  // again.
  const [isOpen, setOpen] = useState(false);
  // Closing unmounts the children instead of hiding them. Whatever they hold in local state is
  // lost, and their effects run anew at the next opening, so anything that must survive belongs in
  // the parent.
  return (
    <View style={styles.fold}>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setOpen(!isOpen)}
        style={styles.line}
      >
        <Text message={message} style={styles.title} values={values} />
        <ShellIcon color={colours.muted} name={isOpen ? 'ChevronUp' : 'ChevronDown'} size={20} />
      </Pressable>
      {isOpen ? <View style={styles.content}>{children}</View> : null}
    </View>
  );
}

const styles = StyleSheet.create({
  fold: { backgroundColor: colours.card, borderRadius: radius.medium },
  line: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: space.m,
    justifyContent: 'space-between',
    minHeight: 48,
    paddingHorizontal: space.l,
  },
  title: { color: colours.text, flexShrink: 1, fontSize: font.body, fontWeight: '700' },
  content: { gap: space.m, padding: space.m, paddingTop: 0 },
});
