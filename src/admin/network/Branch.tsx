/*
 * Draws a member of the tree as a card and, below it, the members underneath, by calling itself
 * with a depth one greater. It keeps no state: which branches are open, loading or being traced
 * stands in `genealogy`, which is handed on unchanged to each level. A press in Row calls `toggle`
 * or `trace` there, and the tree follows once that object changes.
 */
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { TextLink } from '#/ui/TextLink';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { GenealogyNode } from './genealogy';
import type { Genealogy } from './useGenealogy';

type Props = { member: GenealogyNode; depth: number; genealogy: Genealogy };

/** While nobody below shows, about. */
export const rootHeight = 130;

/**
 * The margin grows by this for each level down to `deepest`: depth 3 gives 42, and depth 6 or more
 * gives 84.
 */
const indent = 14;
/** A narrow screen has no room for more steps to the right. */
const deepest = 6;

/** A member and, once unfolded, everybody below. */
export function Branch({ member, depth, genealogy }: Props) {
  const { memberId } = member;
  const isOpen = genealogy.open.includes(memberId);
  // Undefined while the branch is closed, and also when it is open but its members aren't in the
  // map yet. In both cases only the row itself is drawn.
  const below = isOpen ? genealogy.below.get(memberId) : undefined;
  return (
    <>
      <Row depth={depth} genealogy={genealogy} isOpen={isOpen} member={member} />
      {below?.map((child) => (
        <Branch depth={depth + 1} genealogy={genealogy} key={child.memberId} member={child} />
      ))}
    </>
  );
}

/**
 * `children` is a number that comes with the member, not the loaded list. So the arrow and the
 * press are there before anything below is loaded, and a member with 0 gets neither.
 */
function Row({ member, depth, genealogy, isOpen }: Props & { isOpen: boolean }) {
  const { memberId, name, email, active, isAdmin, isOwner, children, slot } = member;
  // An active administrator who isn't an owner gets "●", the name and " · Admin"; somebody who is
  // both gets both words, in this order.
  const title = `${active ? '●' : '○'} ${name}${isAdmin ? ' · Admin' : ''}${isOwner ? ' · Owner' : ''}`;
  // Later styles win: `root` replaces the border colour of `row` at depth 0 only, and the margin
  // is worked out for each row.
  return (
    <View style={[styles.row, depth === 0 && styles.root, { marginLeft: Math.min(depth, deepest) * indent }]}>
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={children > 0 ? () => genealogy.toggle(memberId) : undefined}
        style={styles.member}
      >
        <View style={styles.words}>
          <Written style={styles.name}>{title}</Written>
          <Written style={smallPrint}>{email}</Written>
          <Text
            message={slot ? '{count}/5 figli · slot {slot}' : '{count}/5 figli'}
            style={smallPrint}
            values={{ count: children, slot: slot ?? '' }}
          />
        </View>
        {genealogy.loading.includes(memberId) ? (
          <ActivityIndicator accessibilityMessage="Caricamento" />
        ) : children > 0 ? (
          <Text style={styles.arrow}>{isOpen ? '▾' : '▸'}</Text>
        ) : null}
      </Pressable>
      <TextLink
        disabled={genealogy.isTracing}
        message="Traccia percorso"
        onPress={() => genealogy.trace(memberId)}
      />
    </View>
  );
}

/**
 * `words` takes up the free width, which pushes the arrow or the loading sign to the right edge.
 */
const styles = StyleSheet.create({
  row: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
    marginBottom: space.m,
    paddingHorizontal: space.m,
    paddingTop: space.m,
  },
  root: { borderColor: colours.accent },
  member: { alignItems: 'center', flexDirection: 'row', gap: space.s },
  words: { flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  arrow: { color: colours.accentText, fontSize: font.title },
});
