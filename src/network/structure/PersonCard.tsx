import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import type { NetworkTreeNode } from '#/wallet/networkTree';
import { networkStatus } from '../networkStatus';
import { NetworkAvatar } from './NetworkAvatar';
import { accentOf } from './qualifications';

type Props = {
  node: NetworkTreeNode;
  /** Whoever stands below shows. */
  isOpen: boolean;
  note?: string;
  onPerson(id: string): void;
  onToggle(id: string): void;
};

/** Somebody in the tree. */
export function PersonCard({ node, isOpen, note, onPerson, onToggle }: Props) {
  const { t } = useAppPreferences();
  const { id, name, level, children } = node;
  const accent = accentOf(node);
  return (
    <View style={[styles.card, { borderLeftColor: accent }]}>
      {level === 0 ? (
        <View style={styles.head}>
          <Head accent={accent} node={node} />
        </View>
      ) : (
        <Pressable
          accessibilityLabel={`${t('Apri')} ${name}, L${level}`}
          accessibilityRole="button"
          accessibilityValue={{ text: t(node.qualification ?? unqualified) }}
          onPress={() => onPerson(id)}
          style={styles.head}
        >
          <Head accent={accent} node={node} />
        </Pressable>
      )}
      <View style={styles.foot}>
        <Facts node={node} />
        {children.length > 0 ? (
          <Pressable
            accessibilityLabel={`${t(isOpen ? 'Comprimi' : 'Espandi')} ${name}`}
            accessibilityRole="button"
            accessibilityState={{ expanded: isOpen }}
            hitSlop={4}
            onPress={() => onToggle(id)}
            style={styles.toggle}
          >
            <Text message={isOpen ? '− Comprimi' : '+ Espandi'} style={styles.link} />
          </Pressable>
        ) : null}
      </View>
      {note ? <Text message={note} numberOfLines={1} style={styles.note} /> : null}
    </View>
  );
}

const unqualified = 'Qualifica non disponibile';

function Head({ node, accent }: { node: NetworkTreeNode; accent: string }) {
  const { name, level, qualification = unqualified } = node;
  return (
    <>
      <NetworkAvatar accent={accent} node={node} />
      <View style={styles.who}>
        <Written numberOfLines={2} style={styles.name}>
          {name}
        </Written>
        <Text message={qualification} numberOfLines={1} style={[styles.qualification, { color: accent }]} />
      </View>
      <Text style={styles.level}>{`L${level}`}</Text>
    </>
  );
}

/** How many of the five places are taken, whether the person is active, and how many stand below in all. */
function Facts({ node: { childCount, status, branchCount = '—' } }: { node: NetworkTreeNode }) {
  return (
    <Text numberOfLines={2} style={styles.facts}>
      {childCount === undefined ? 'Occupazione non disponibile' : occupancy(childCount)}
      {childCount === undefined ? ' · ' : ` ${childCount}/5 · `}
      <Text
        message={status ? networkStatus[status] : 'Attività non disponibile'}
        style={status === 'active' && styles.active}
      />
      {` · ${branchCount}`}
      {' nel ramo'}
    </Text>
  );
}

function occupancy(childCount: number): string {
  if (childCount === 5) return 'Pieno';
  return childCount === 0 ? 'Vuoto' : 'Parziale';
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: colours.card,
    borderLeftWidth: 3,
    borderRadius: radius.small,
    flex: 1,
    paddingHorizontal: space.m,
    paddingVertical: space.s,
  },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, height: 56 },
  who: { flex: 1 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700', lineHeight: 19 },
  qualification: { fontSize: 12, fontWeight: '700', lineHeight: 16 },
  level: {
    backgroundColor: colours.raised,
    borderRadius: radius.round,
    color: colours.text,
    fontSize: 12,
    fontWeight: '700',
    overflow: 'hidden',
    paddingHorizontal: space.s,
    paddingVertical: 3,
  },
  facts: { color: colours.muted, flex: 1, fontSize: 12, lineHeight: 17 },
  active: { color: colours.good },
  foot: { alignItems: 'center', flexDirection: 'row', gap: space.m, height: 36 },
  note: { color: colours.muted, fontSize: 12, lineHeight: 20 },
  toggle: { height: 36, justifyContent: 'center' },
  link: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
});
