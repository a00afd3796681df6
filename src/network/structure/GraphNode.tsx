import type { Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours } from '#/ui/theme';
import type { NetworkTreeNode } from '#/wallet/networkTree';
import { nodeSize } from './graphLines';
import { NetworkAvatar } from './NetworkAvatar';
import { accentOf } from './qualifications';
import { StatusDot } from './StatusDot';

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
  const { id, name, level, childCount, status, children } = node;
  const accent = accentOf(node);
  const isMember = level === 0;
  const left = x - nodeSize.width / 2;
  return (
    <>
      <Pressable
        accessibilityHint={t(
          isMember
            ? 'Tocca per espandere o comprimere'
            : 'Tocca per espandere, tieni premuto per aprire il dettaglio',
        )}
        accessibilityLabel={`${t('Nodo della rete')} ${name}`}
        accessibilityRole="button"
        accessibilityValue={{ text: standingOf(node, t).join('') }}
        onLongPress={isMember ? undefined : () => onPerson(id)}
        onPress={() => onToggle(id)}
        style={[
          styles.box,
          { left, top: y },
          isMember ? { borderColor: accent } : { borderLeftColor: accent },
          childCount === 5 && styles.full,
        ]}
      >
        <NetworkAvatar accent={accent} node={node} />
        <Text numberOfLines={1} style={styles.name}>
          {firstName(name)}
        </Text>
        <Text numberOfLines={1} style={[styles.standing, { color: accent }]}>
          {standingOf(node, t)}
        </Text>
      </Pressable>
      <StatusDot left={left + 113} status={status} top={y + 7} />
      {children.length > 0 ? (
        <Pressable
          accessibilityLabel={`${t(isOpen ? 'Comprimi' : 'Espandi')} ${name}`}
          accessibilityRole="button"
          accessibilityState={{ expanded: isOpen }}
          hitSlop={8}
          onPress={() => onToggle(id)}
          style={[styles.toggle, { left: left + 104, top: y + 26 }]}
        >
          <Text style={styles.sign}>{isOpen ? '−' : '+'}</Text>
        </Pressable>
      ) : null}
    </>
  );
}

export const firstName = (name: string) => (name.split(' ')[0] ?? '').slice(0, 12);

/** The qualification, and how many of the five places below are taken. */
export const standingOf = ({ qualification, childCount }: NetworkTreeNode, t: Translate) => [
  qualification ? t(qualification).toUpperCase() : '—',
  ` · ${childCount ?? '—'}/5`,
];

const styles = StyleSheet.create({
  box: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderLeftWidth: 3,
    borderRadius: 10,
    borderWidth: 1,
    paddingLeft: 5,
    paddingTop: 5,
    position: 'absolute',
    ...nodeSize,
  },
  full: { boxShadow: '0 0 6px rgba(251, 191, 36, 0.45)' },
  name: {
    color: colours.text,
    fontSize: 12,
    fontWeight: '700',
    left: 38,
    lineHeight: 16,
    position: 'absolute',
    right: 18,
    top: 11,
  },
  standing: { fontSize: 9, fontWeight: '700', lineHeight: 12, marginTop: 3 },
  toggle: { alignItems: 'center', height: 24, justifyContent: 'center', position: 'absolute', width: 24 },
  sign: { color: colours.text, fontSize: 16, fontWeight: '700', lineHeight: 20 },
});
