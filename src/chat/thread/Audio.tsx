import { useStore } from '#/core/screen/store';
import { Pressable } from '#/ui/kit';
import { VoiceText } from './VoiceText';
import { heard, toggleVoice } from './voice';

type Props = {
  uri: string;
  /** In seconds, as the message says; without it the player tells once it knows. */
  duration?: number | null;
  onLongPress?(): void;
  delayLongPress: number;
};

/** A voice note, played and paused by a tap. */
export function Audio({ uri, duration, ...press }: Props) {
  const playing = useStore(heard, (now) => now.address === uri && now.playing);
  const played = useStore(heard, (now) => (now.address === uri ? now.duration : 0));
  return (
    <Pressable
      {...press}
      accessibilityMessage={playing ? 'Pausa nota vocale' : 'Riproduci nota vocale'}
      accessibilityRole="button"
      onPress={() => toggleVoice(uri)}
    >
      <VoiceText seconds={duration ?? played} sign={playing ? 'Ⅱ' : '▶'} />
    </Pressable>
  );
}
