import { useEffect, useRef } from 'react';
import type { FilmProps } from './film';

export function Film({ address, playing, onEnd, style }: FilmProps) {
  const film = useRef<HTMLVideoElement>(null);
  useEffect(() => {
    if (!playing) return film.current?.pause();
    // Closed or silenced before it could start, it has nothing to say.
    film.current?.play().catch(() => {});
  }, [playing]);
  return (
    // biome-ignore lint/a11y/useMediaCaption: the stores' films come without any
    <video
      onEnded={onEnd}
      playsInline
      ref={film}
      src={address}
      style={{ ...(style as object), objectFit: 'contain' }}
    />
  );
}
