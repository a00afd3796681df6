/*
 * Joins the touch handlers of photoTouches to a view that fills its parent, and the transform they
 * drive to the image inside it.
 */
import { useState } from 'react';
import { useLatest } from '#/core/screen/useLatest';
import { mapFrameStyle } from '#/platform/mapFrame';
import { Animated, StyleSheet, View } from '#/ui/kit';
import { photoTouches } from './zoom';

type Props = {
  uri: string;
  /** 1 for the next photo, -1 for the one before. */
  onSwipe?(direction: 1 | -1): void;
};

/** A whole photo that two fingers enlarge. */
export function ZoomImage({ uri, onSwipe }: Props) {
  // The handlers are made once, so without this they would go on calling the first render's
  // onSwipe.
  const latest = useLatest(onSwipe);
  // Made once per mount; onLayout writes the measured layout into this same size object, without a
  // redraw.
  const [{ handlers, size, transform }] = useState(() =>
    photoTouches((direction) => latest.current?.(direction)),
  );
  return (
    <View
      {...handlers}
      onLayout={({ nativeEvent }) => Object.assign(size, nativeEvent.layout)}
      style={[StyleSheet.absoluteFill, mapFrameStyle]}
    >
      <Animated.Image
        fadeDuration={0}
        resizeMode="contain"
        source={{ uri }}
        style={[StyleSheet.absoluteFill, { transform }]}
      />
    </View>
  );
}
