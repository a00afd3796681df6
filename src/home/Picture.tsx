import { type ReactNode, useState } from 'react';
import type { ImageStyle } from 'react-native';
import { Image } from '#/ui/kit';

type Props = { address: string | null | undefined; style: ImageStyle; children: ReactNode };

/** A store's picture, or what stands in its place when there is none, or its address answers no more. */
export function Picture({ address, style, children }: Props) {
  const [failed, setFailed] = useState<string>();
  if (!address || address === failed) return children;
  return (
    <Image fadeDuration={0} onError={() => setFailed(address)} source={{ uri: address }} style={style} />
  );
}
