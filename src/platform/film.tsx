import { useEventListener } from 'expo';
import { useVideoPlayer, VideoView } from 'expo-video';
import { useEffect } from 'react';
import type { ViewStyle } from 'react-native';

export type FilmProps = {
  address: string;
  /** It stands still while this is false, and goes on from there. */
  playing: boolean;
  onEnd(): void;
  style: ViewStyle;
};

/** Plays a film once, whole and without controls. */
export function Film({ address, playing, onEnd, style }: FilmProps) {
  const player = useVideoPlayer(address);
  useEffect(() => {
    if (playing) player.play();
    else player.pause();
  }, [player, playing]);
  useEventListener(player, 'playToEnd', onEnd);
  // The other kind of surface has a window of its own, which doesn't fade with this one.
  return (
    <VideoView
      contentFit="contain"
      nativeControls={false}
      player={player}
      style={style}
      surfaceType="textureView"
    />
  );
}
