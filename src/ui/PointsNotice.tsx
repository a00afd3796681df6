import { useState } from 'react';
import { useReducedMotion } from '#/platform/reducedMotion';
import { Sliding } from '#/platform/sliding';
import { StyleSheet, Text, View } from './kit';

export const POINTS_NOTICE =
  'NB sono punti fedeltà, non denaro: il valore in euro indica solo la corrispondenza. I punti non si prelevano e non si convertono in contanti.';

const msPerPoint = 22;

/** One line that goes past without end, wherever points are shown with a value in euros; or all of it at rest. */
export function PointsNotice() {
  const [track, setTrack] = useState(0);
  const [sentence, setSentence] = useState(0);
  const isStill = useReducedMotion();
  if (isStill) return <Text message={POINTS_NOTICE} style={[styles.notice, styles.sentence]} />;
  return (
    <View accessibilityMessage={POINTS_NOTICE} accessibilityRole="text" accessible style={styles.notice}>
      <Text message="Punti fedeltà, non denaro" numberOfLines={1} style={styles.badge} />
      <View onLayout={({ nativeEvent }) => setTrack(nativeEvent.layout.width)} style={styles.track}>
        {/* From past the right edge to past the left one, always at the same pace. */}
        <Sliding
          duration={(sentence + track) * msPerPoint}
          from={track}
          style={styles.strip}
          to={track && sentence ? -sentence : track}
        >
          <Text
            message={POINTS_NOTICE}
            numberOfLines={1}
            onLayout={({ nativeEvent }) => setSentence(Math.ceil(nativeEvent.layout.width))}
            style={styles.sentence}
          />
        </Sliding>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: {
    alignItems: 'center',
    backgroundColor: '#171c26',
    borderColor: '#2a3240',
    borderRadius: 12,
    borderWidth: 1,
    flexDirection: 'row',
    gap: 10,
    overflow: 'hidden',
    paddingHorizontal: 12,
    paddingVertical: 8,
  },
  badge: { color: '#22d3ee', flexShrink: 0, fontSize: 11, fontWeight: '800' },
  track: { flex: 1, height: 20, overflow: 'hidden' },
  // Wide enough that no language's sentence wraps.
  strip: { flexDirection: 'row', left: 0, position: 'absolute', top: 2, width: 2400 },
  sentence: { color: '#9aa3b2', fontSize: 12 },
});
