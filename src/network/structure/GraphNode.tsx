import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours } from '#/ui/theme';
import type { NetworkTreeNode } from '#/wallet/networkTree';
import { networkStatus } from '../networkStatus';
import { nodeSize } from './graphLines';
import { NetworkAvatar } from './NetworkAvatar';
import { accentOf } from './qualifications';

type Props = {
  node: NetworkTreeNode;
  /** The middle of its width, and its top. */
  x: number;
  y: number;
  /** Whoever stands below shows. */
  isOpen: boolean;
  onPerson(id: string): void;
  onToggle(id: string): void;
};

/** Somebody in the graph: a tap shows or hides their people, a long press opens them. */
export function GraphNode({ node, x, y, isOpen, onPerson, onToggle }: Props) {
  const { t } = useAppPreferences();
  const { id, name, level, qualification, childCount, children } = node;
  const accent = accentOf(node);
  const isMember = level === 0;
  return (
    <View
      style={[
        styles.box,
        { left: x - nodeSize.width / 2, top: y },
        isMember ? { borderColor: accent } : { borderLeftColor: accent },
        childCount === 5 && styles.full,
      ]}
    >
      <Pressable
        accessibilityHint={t(
          isMember
            ? 'Tocca per espandere o comprimere'
            : 'Tocca per espandere, tieni premuto per aprire il dettaglio',
        )}
        accessibilityLabel={`${t('Nodo della rete')} ${name}`}
        accessibilityRole="button"
        onLongPress={isMember ? undefined : () => onPerson(id)}
        onPress={() => onToggle(id)}
        style={styles.person}
      >
        <View style={styles.head}>
          <NetworkAvatar accent={accent} node={node} />
          <Text numberOfLines={1} style={styles.name}>
            {firstName(name)}
          </Text>
        </View>
        <Text numberOfLines={1} style={[styles.standing, { color: accent }]}>
          {[qualification ? t(qualification).toUpperCase() : '—', ` · ${childCount ?? '—'}/5`]}
        </Text>
      </Pressable>
      <View style={styles.side}>
        <Activity status={node.status} />
        {children.length > 0 ? (
          <Pressable
            accessibilityLabel={`${t(isOpen ? 'Comprimi' : 'Espandi')} ${name}`}
            accessibilityRole="button"
            accessibilityState={{ expanded: isOpen }}
            hitSlop={8}
            onPress={() => onToggle(id)}
            style={styles.toggle}
          >
            <Text style={styles.sign}>{isOpen ? '−' : '+'}</Text>
          </Pressable>
        ) : null}
      </View>
    </View>
  );
}

const firstName = (name: string) => (name.split(' ')[0] ?? '').slice(0, 12);

function Activity({ status }: Pick<NetworkTreeNode, 'status'>) {
  return (
    <View
      accessibilityMessage={status ? networkStatus[status] : 'Attività non disponibile'}
      accessibilityRole="image"
      accessible
      style={[styles.dot, status === 'active' && styles.active]}
    />
  );
}

const styles = StyleSheet.create({
  box: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderLeftWidth: 3,
    borderRadius: 10,
    borderWidth: 1,
    flexDirection: 'row',
    position: 'absolute',
    ...nodeSize,
  },
  full: { boxShadow: '0 0 6px rgba(251, 191, 36, 0.45)' },
  person: { flex: 1, gap: 2, justifyContent: 'center', paddingLeft: 5 },
  head: { alignItems: 'center', flexDirection: 'row', gap: 5 },
  name: { color: colours.text, flex: 1, fontSize: 12, fontWeight: '700', lineHeight: 16 },
  standing: { fontSize: 9, fontWeight: '700', lineHeight: 12 },
  side: { alignItems: 'center', justifyContent: 'space-between', paddingVertical: 5, width: 22 },
  dot: { backgroundColor: '#676c78', borderRadius: 3, height: 6, width: 6 },
  active: { backgroundColor: '#23c483' },
  toggle: { alignItems: 'center', height: 24, justifyContent: 'center', width: 22 },
  sign: { color: colours.text, fontSize: 16, fontWeight: '700', lineHeight: 20 },
});
