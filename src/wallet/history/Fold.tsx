import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, space } from '#/ui/theme';

type Props = { title: string; caption: ReactNode; children: ReactNode };

/** A title that opens and closes what stands under it; closed at first. */
export function Fold({ title, caption, children }: Props) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <Pressable
        accessibilityMessage={title}
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={() => setOpen(!isOpen)}
        style={styles.switch}
      >
        <View style={styles.titles}>
          <Text message={title} style={styles.title} />
          <Text style={styles.caption}>{caption}</Text>
        </View>
        <ShellIcon color={colours.muted} name={isOpen ? 'ChevronUp' : 'ChevronDown'} size={20} />
      </Pressable>
      {isOpen ? children : null}
    </>
  );
}

const styles = StyleSheet.create({
  switch: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 44 },
  titles: { flex: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  caption: { color: colours.muted, fontSize: font.small },
});
