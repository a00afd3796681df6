import { useRef, useState } from 'react';
import { playReactionPop } from '#/core/pushes/chatSounds';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours } from '#/ui/theme';
import { burstParticles } from './burst';
import { type Burst, StoryReactionBurst } from './StoryReactionBurst';
import {
  nextReaction,
  STORY_REACTION_EMOJI,
  STORY_REACTION_LABEL,
  STORY_REACTIONS,
  type StoryReaction,
} from './stories';

type Props = {
  mine: StoryReaction | null;
  /** What went wrong with the last choice; "" for nothing. */
  error: string;
  onChoose(reaction: StoryReaction): void;
  /** What the system's bar covers below. */
  inset: number;
};

const size = 46;
const gap = 8;
const rowWidth = STORY_REACTIONS.length * (size + gap) - gap;
const mostBursts = 8;

/** The six reactions to a story. */
export function StoryReactionBar({ mine, error, onChoose, inset }: Props) {
  const [width, setWidth] = useState(0);
  const { bursts, launch, land } = useBursts(width);

  function choose(reaction: StoryReaction) {
    if (nextReaction(mine, reaction)) {
      launch(reaction);
      playReactionPop();
    }
    onChoose(reaction);
  }

  return (
    <View
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
      style={[styles.bar, { bottom: 28 + inset }]}
    >
      {error ? <Text accessibilityRole="alert" message={error} style={styles.error} /> : null}
      <View style={styles.row}>
        {STORY_REACTIONS.map((reaction) => (
          <Pressable
            accessibilityMessage={STORY_REACTION_LABEL[reaction]}
            accessibilityRole="button"
            accessibilityState={{ selected: reaction === mine }}
            key={reaction}
            onPress={() => choose(reaction)}
            style={[styles.button, grounds[reaction], reaction === mine && styles.mine]}
          >
            {reaction === 'heart' ? (
              <ShellIcon color="#fff" name="Heart" size={24} />
            ) : (
              <Text style={styles.emoji}>{STORY_REACTION_EMOJI[reaction]}</Text>
            )}
          </Pressable>
        ))}
      </View>
      <StoryReactionBurst bursts={bursts} onDone={land} />
    </View>
  );
}

/** The emoji in the air over a bar of this width. */
function useBursts(width: number) {
  const [bursts, setBursts] = useState<Burst[]>([]);
  const launched = useRef(0);
  const flying = useRef(new Map<number, number>());

  function launch(reaction: StoryReaction) {
    launched.current += 1;
    const key = launched.current;
    const button = STORY_REACTIONS.indexOf(reaction) * (size + gap) + size / 2;
    const particles = burstParticles(reaction, key * 7919, width);
    flying.current.set(key, particles.length);
    const burst = {
      key,
      emoji: STORY_REACTION_EMOJI[reaction],
      originX: (width - rowWidth) / 2 + button,
      particles,
    };
    setBursts((before) => [...before.slice(1 - mostBursts), burst]);
  }

  function land(key: number) {
    const left = (flying.current.get(key) ?? 1) - 1;
    flying.current.set(key, left);
    if (left > 0) return;
    flying.current.delete(key);
    setBursts((before) => before.filter((burst) => burst.key !== key));
  }

  return { bursts, launch, land };
}

const onPhoto = { backgroundColor: 'rgba(0,0,0,0.45)' };
const grounds: Record<StoryReaction, { backgroundColor: string }> = {
  heart: { backgroundColor: colours.brand },
  like: { backgroundColor: '#1d6fe8' },
  laugh: onPhoto,
  care: onPhoto,
  wow: onPhoto,
  sad: onPhoto,
};

const styles = StyleSheet.create({
  bar: { alignItems: 'center', gap: 7, left: 0, pointerEvents: 'box-none', position: 'absolute', right: 0 },
  error: {
    backgroundColor: 'rgba(0,0,0,0.75)',
    borderRadius: 10,
    color: '#fff',
    fontSize: 13,
    lineHeight: 17,
    overflow: 'hidden',
    paddingHorizontal: 12,
    paddingVertical: 4,
  },
  row: { flexDirection: 'row', gap, pointerEvents: 'box-none' },
  button: {
    alignItems: 'center',
    borderColor: 'transparent',
    borderRadius: size / 2,
    borderWidth: 2,
    height: size,
    justifyContent: 'center',
    width: size,
  },
  mine: { borderColor: '#fff', transform: [{ scale: 1.18 }] },
  emoji: { color: '#fff', fontSize: 23, lineHeight: 30 },
});
