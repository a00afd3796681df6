import { firstName, standingOf } from '#/network/structure/GraphNode';
import { nodeSize } from '#/network/structure/graphLines';
import { StatusDot } from '#/network/structure/StatusDot';
import { useAppPreferences } from '#/ui/AppPreferences';
import { ActivityIndicator, Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours } from '#/ui/theme';
import { type GraphMember, graphColour } from './networkGraph';

type Props = {
  member: GraphMember;
  /** The middle of its width, and its top. */
  x: number;
  y: number;
  /** Whoever stands below shows, or is on the way. */
  isOpen: boolean;
  isLoading: boolean;
  onToggle(): void;
  onIsolate(): void;
};

/** A member in the console's graph. */
export function MemberBox({ member, x, y, isOpen, isLoading, onToggle, onIsolate }: Props) {
  const { t } = useAppPreferences();
  const { name, level, status, owner, childCount = 0 } = member;
  const colour = graphColour(member);
  const left = x - nodeSize.width / 2;
  const border = owner ? gold : level === 0 ? colour : colours.line;
  return (
    <>
      <Pressable
        accessibilityHint={t('Tocca per espandere, tieni premuto per isolare il ramo')}
        accessibilityLabel={`${t('Nodo')} ${name}`}
        accessibilityRole="button"
        accessibilityState={{ busy: isLoading, expanded: isOpen }}
        onLongPress={onIsolate}
        onPress={onToggle}
        style={[
          styles.box,
          {
            borderBottomColor: border,
            borderLeftColor: colour,
            borderRightColor: border,
            borderTopColor: border,
            left,
            top: y,
          },
        ]}
      >
        <Text numberOfLines={1} style={styles.name}>
          {firstName(name)}
        </Text>
        <Text numberOfLines={1} style={[styles.standing, { color: colour }]}>
          {standingOf(member, t)}
        </Text>
        <View style={styles.sign}>
          {isLoading ? (
            <ActivityIndicator size={12} />
          ) : childCount > 0 ? (
            <Text style={styles.signText}>{isOpen ? '−' : '+'}</Text>
          ) : null}
        </View>
      </Pressable>
      <StatusDot left={left + 113} status={status} top={y + 9} />
    </>
  );
}

const gold = '#fbbf24';

const styles = StyleSheet.create({
  box: {
    backgroundColor: colours.card,
    borderLeftWidth: 3,
    borderRadius: 10,
    borderWidth: 1,
    justifyContent: 'center',
    paddingLeft: 8,
    paddingRight: 24,
    position: 'absolute',
    ...nodeSize,
  },
  name: { color: colours.text, fontSize: 13, fontWeight: '700', lineHeight: 18 },
  standing: { fontSize: 10, fontWeight: '700', lineHeight: 14 },
  sign: {
    alignItems: 'center',
    bottom: 6,
    height: 22,
    justifyContent: 'center',
    position: 'absolute',
    right: 3,
    width: 22,
  },
  signText: { color: colours.text, fontSize: 16, fontWeight: '700', lineHeight: 20 },
});
