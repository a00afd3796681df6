import { type ReactNode, useState } from 'react';
import { Pressable, StyleSheet, Text, View } from './kit';
import { ShellIcon } from './ShellIcon';
import { colours, font, radius, smallPrint, space } from './theme';

type Props = {
  message: string;
  values?: Record<string, string | number>;
  /** Stands under the title, open or closed. */
  hint?: string;
  children: ReactNode;
};

/** A line that opens and closes what stands under it; closed at first. */
export function Fold(props: Props) {
  const [isOpen, setOpen] = useState(false);
  return <HeldFold {...props} isOpen={isOpen} onPress={() => setOpen(!isOpen)} />;
}

type HeldProps = Props & {
  isOpen: boolean;
  onPress(): void;
  /** In place of the arrow. */
  sign?: ReactNode;
};

/** A fold that its screen opens and closes. */
export function HeldFold({ message, values, hint, isOpen, onPress, sign, children }: HeldProps) {
  return (
    <View style={styles.fold}>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={onPress}
        style={styles.line}
      >
        <View style={styles.words}>
          <Text message={message} style={styles.title} values={values} />
          {hint ? <Text message={hint} style={smallPrint} /> : null}
        </View>
        {sign ?? <ShellIcon color={colours.muted} name={isOpen ? 'ChevronUp' : 'ChevronDown'} size={20} />}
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
    paddingVertical: space.m,
  },
  words: { flexShrink: 1 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  content: { gap: space.m, padding: space.m, paddingTop: 0 },
});
