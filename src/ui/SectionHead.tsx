import { type ReactNode, useContext } from 'react';
import { Heading } from './Card';
import { Pressable, StyleSheet, Text, View } from './kit';
import { backLevel, useLeaving } from './NativeBack';
import { PlaceName } from './PlaceName';
import { ShellIcon } from './ShellIcon';
import { TextLink } from './TextLink';
import { colours, font, space } from './theme';

type Props = {
  title?: string;
  icon?: string;
  /** The part of the work that it belongs to, in capitals. */
  area?: string;
  onBack?(): void;
  /** Reads anew what stands below. */
  onRead?(): void;
  /** It is being read, and can't be asked for again: told in these words, if there are any. */
  busy?: boolean | string;
  /** The last reading failed. */
  failed?: boolean;
  /** What else stands on the line. */
  children?: ReactNode;
};

/**
 * The name of a page or a card, with the way back and the way to read it anew. A place that bears that name has the
 * first two already.
 */
export function SectionHead({ area, onRead, busy = false, failed = false, children, ...name }: Props) {
  const isNamed = useContext(PlaceName) === name.title && name.title !== undefined;
  const { title, icon, onBack }: Pick<Props, 'title' | 'icon' | 'onBack'> = isNamed ? {} : name;
  if (isNamed && !area && !onRead && !children) return null;
  return (
    <View style={styles.head}>
      {onBack ? <Back onPress={onBack} /> : null}
      {icon ? <ShellIcon color={colours.brand} name={icon} /> : null}
      {area || title ? (
        <View style={styles.title}>
          {area ? <Text message={area} style={styles.area} /> : null}
          {title ? <Heading message={title} /> : null}
        </View>
      ) : null}
      {children}
      {onRead ? (
        <View style={styles.end}>
          <TextLink
            disabled={!!busy}
            message={typeof busy === 'string' ? busy : failed ? 'Riprova' : 'Aggiorna'}
            onPress={onRead}
          />
        </View>
      ) : null}
    </View>
  );
}

function Back({ onPress }: { onPress(): void }) {
  // A form beneath its summary waits on the shell's level: this arrow only brings it back.
  const leaving = useLeaving(backLevel.hub);
  const press = () => leaving(onPress);
  return (
    <Pressable accessibilityMessage="Indietro" accessibilityRole="button" onPress={press} style={styles.back}>
      <Text style={styles.mark}>‹</Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  /** Its size is for the finger: the arrow stands at the margin, and the line is no higher than its words. */
  back: {
    height: 44,
    justifyContent: 'center',
    margin: -space.s,
    marginRight: -space.m,
    paddingLeft: space.s,
    width: 44,
  },
  mark: { color: colours.text, fontSize: 34, lineHeight: 38 },
  title: { flex: 1 },
  area: { color: colours.accentText, fontSize: font.tiny, fontWeight: '800', letterSpacing: 0.8 },
  end: { marginLeft: 'auto' },
});
