import { useEffect, useEffectEvent, useRef, useState } from 'react';
import type { GetToken } from '#/core/requests/exchange';
import { useLatest } from '#/core/screen/useLatest';
import { useNow } from '#/core/screen/useNow';
import { type ScrollPlace, SteadyScroll, type SteadyScrollHandle } from '#/platform/steadyScroll';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { prose, space } from '#/ui/theme';
import { type ChatRow, chatPhotos, chatRows, type ThreadMessage } from '../threadRules';
import { type Head, ListHead, OlderButton, SystemNote } from './ListHeads';
import { type MessageActs, MessageRow } from './MessageRow';
import { opening, useDrawnRows } from './useDrawnRows';
import { type Focus, useFocus } from './useFocus';
import { useLanding, useReveal } from './useLanding';
import { closeVoice } from './voice';
import { type Watch, watched } from './watch';

type Props = Omit<MessageActs, 'photos'> & {
  /** The oldest first; those on their way stand at the end. */
  items: ThreadMessage[];
  /** Shown for whoever has no picture of their own. */
  headerAvatar?: string | null;
  /** The other one of a conversation between two. */
  peerMemberId: string | null;
  origin: string;
  getToken: GetToken;
  hasMore: boolean;
  busy: boolean;
  onMore(): void;
  /** The first message that was unread when the conversation opened. */
  unreadFrom: string | null;
  /** A message to bring into view; a new time asks for the same one again. */
  focusId: Focus | null;
};

/** The messages of a conversation. What somebody looks at keeps its place, whatever comes in around it. */
export function NetworkChatMessages(props: Props) {
  const { items, unreadFrom, focusId, hasMore, busy, onMore, onMenu, onReact, onFocus } = props;
  const { heads, rows } = useRows(items, unreadFrom);
  const scroller = useRef<SteadyScrollHandle>(null);
  const drawing = useDrawnRows(rows);
  const { drawn } = drawing;
  const landing = useLanding(scroller);
  const { revealed, settling } = useReveal();
  /** The message that was touched last, or looked for: it keeps its place while it is in sight. */
  const [held, hold] = useState('');
  const highlighted = useFocus(focusId, {
    scroller,
    drawing,
    onLeave(id, later) {
      landing.leave(later);
      hold(id);
    },
  });
  const act = useLatest<MessageActs>({ onFocus, onMenu, onReact, photos: () => chatPhotos(items) });
  const watch = useLatest<Watch>({ measured: drawing.measured, touched: hold });
  useEffect(() => closeVoice, []);

  const last = items.at(-1);
  const arrived = useEffectEvent(() => {
    if (!last || !(landing.isFollowing() || last.mine)) return;
    drawing.drawEnd();
    landing.land();
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: when another message is the last, and only then
  useEffect(() => arrived(), [last?.id]);

  function dragged() {
    landing.leave();
    drawing.settle(null);
  }
  function scrolled(place: ScrollPlace) {
    drawing.follow(place);
    const top = held ? drawing.offsetOf(held) : 0;
    if (top === null || top > place.offset + place.height) hold('');
  }
  function rested(place: ScrollPlace) {
    drawing.rest(place);
    landing.rest(place);
  }
  function resized() {
    settling();
    if (landing.isFollowing()) landing.land();
  }

  const steady = landing.follows ? drawn.length - 1 : drawn.findIndex(({ key }) => key === held);
  const { headerAvatar, peerMemberId, origin, getToken } = props;
  const common = {
    act,
    canMenu: !!onMenu,
    canReact: !!onReact,
    getToken,
    headerAvatar,
    origin,
    peerMemberId,
    watch,
  };
  return (
    <SteadyScroll
      contentStyle={styles.content}
      handle={scroller}
      onDrag={dragged}
      onRest={rested}
      onScroll={scrolled}
      onSize={resized}
      // What stands above the messages comes first, and keeps none of them in its place.
      steadyFrom={1 + Math.max(0, steady)}
      style={[styles.list, !revealed && styles.hidden]}
    >
      <View {...watched(watch, opening)}>
        {hasMore ? <OlderButton busy={busy} onPress={onMore} /> : null}
        {items.length === 0 ? <Text message="Nessun messaggio." style={styles.empty} /> : null}
        <View style={{ height: drawing.above }} />
        {drawn[0] === rows[0]
          ? heads.map((head) => <ListHead head={head} key={head.key} watch={watch} />)
          : null}
      </View>
      {drawn.map((row) => {
        if (row.kind !== 'message') return <ListHead head={row} key={row.key} watch={watch} />;
        const { key, message, first } = row;
        if (message.mediaType === 'system') return <SystemNote key={key} message={message} watch={watch} />;
        return (
          <MessageRow {...common} first={first} highlighted={key === highlighted} key={key} m={message} />
        );
      })}
      <View collapsable={false} style={{ height: drawing.below }} />
    </SteadyScroll>
  );
}

/** The heads of the first message stand apart: older messages may take them away. */
function useRows(items: ThreadMessage[], unreadFrom: string | null): { heads: Head[]; rows: ChatRow[] } {
  const { t } = useAppPreferences();
  const now = useNow();
  const all = chatRows(items, unreadFrom, now, t);
  const first = all.findIndex(({ kind }) => kind === 'message');
  return { heads: all.slice(0, first) as Head[], rows: all.slice(Math.max(0, first)) };
}

const styles = StyleSheet.create({
  list: { flex: 1 },
  hidden: { opacity: 0 },
  content: { paddingVertical: space.s },
  empty: { ...prose, padding: space.xl, textAlign: 'center' },
});
