import type { ReactNode } from 'react';
import { Gradient } from '#/platform/gradient';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, space } from '#/ui/theme';
import type { ThreadMessage } from '../threadRules';
import type { MessageRowProps } from './MessageRow';
import { MessageText } from './MessageText';
import { LONG_PRESS_MS, NetworkChatMedia } from './NetworkChatMedia';
import { Quote } from './Quote';

type Props = MessageRowProps & {
  /** Opens the message's menu, if it has one. */
  onLongPress?(): void;
};

export function Bubble(props: Props) {
  const { m, highlighted, onLongPress } = props;
  const { t } = useAppPreferences();
  const isColoured = m.mine && !m.deleted;
  const style = [
    styles.bubble,
    isColoured && styles.coloured,
    hasPhoto(m) && styles.photo,
    m.mentionsMe && !m.deleted && styles.mention,
    highlighted && styles.highlighted,
  ];
  const content = (
    <>
      {isColoured ? <Gradient from="#7c3aed" to="#4f46e5" /> : null}
      {m.deleted ? <Label icon="Ban" message="Messaggio eliminato" /> : <Content {...props} />}
    </>
  );
  if (!onLongPress) return <View style={style}>{content}</View>;
  return (
    <Pressable
      // A photo has its own press, and opens the same menu.
      accessible={!hasPhoto(m)}
      accessibilityHint={t('Tieni premuto per le azioni')}
      accessibilityRole={hasPhoto(m) ? undefined : 'button'}
      delayLongPress={LONG_PRESS_MS}
      onLongPress={onLongPress}
      style={style}
    >
      {content}
    </Pressable>
  );
}

const hasSource = ({ mediaUrl, attachmentId }: ThreadMessage) => Boolean(mediaUrl || attachmentId);
const hasPhoto = (m: ThreadMessage) => m.mediaType === 'image' && !m.deleted && hasSource(m);

function Content({ m, canMenu, act, origin, getToken, onLongPress }: Props): ReactNode {
  const isShown = (m.mediaType === 'image' || m.mediaType === 'audio') && hasSource(m);
  return (
    <>
      {m.mentionsMe ? <Text message="@ Ti ha menzionato" style={styles.badge} /> : null}
      {m.forwarded ? <Label icon="Forward" message="Inoltrato" /> : null}
      {m.replyTo ? (
        <Quote mine={m.mine} onPress={(id) => act.current.onFocus(id)} quoted={m.replyTo} />
      ) : null}
      {isShown ? (
        <NetworkChatMedia
          gallery={() => act.current.photos()}
          getToken={getToken}
          message={m}
          onLongPress={onLongPress}
          origin={origin}
        />
      ) : null}
      {m.mediaType && !isShown ? (
        <Text message="Allegato non disponibile nell’archivio." style={styles.label} />
      ) : null}
      {m.content ? (
        <MessageText mine={m.mine} onLongPress={onLongPress} selectable={!canMenu} text={m.content} />
      ) : null}
    </>
  );
}

function Label({ icon, message }: { icon: string; message: string }) {
  return (
    <View style={styles.line}>
      <ShellIcon color={colours.muted} name={icon} size={14} />
      <Text message={message} style={styles.label} />
    </View>
  );
}

const styles = StyleSheet.create({
  bubble: {
    backgroundColor: colours.card,
    borderRadius: 18,
    gap: space.xs,
    maxWidth: '100%',
    overflow: 'hidden',
    paddingHorizontal: 13,
    paddingVertical: 9,
  },
  coloured: { backgroundColor: '#5b3fe0' },
  photo: { paddingHorizontal: 4, paddingVertical: 4 },
  mention: { borderColor: '#22d3ee', borderWidth: 1.5 },
  // A border would make it higher, and the list would lose its way to it.
  highlighted: { outlineColor: '#22d3ee', outlineStyle: 'solid', outlineWidth: 2 },
  badge: { color: '#22d3ee', fontSize: font.small, fontWeight: '700' },
  line: { alignItems: 'center', flexDirection: 'row', gap: 6 },
  label: { color: colours.muted, fontSize: font.small, fontStyle: 'italic' },
});
