import { StyleSheet, View } from '#/ui/kit';
import { Written } from '#/ui/Written';
import { nb } from '../homeColours';
import type { HomeAd } from './ads';

type Props = { ad: HomeAd; ads: readonly HomeAd[] };

/**
 * What an ad says. The others' words lie beside it, out of sight: it always has the room of the longest, and what
 * stands below stays in its place from ad to ad.
 */
export function AdWords({ ad, ads }: Props) {
  return (
    <View style={styles.row}>
      <Words ad={ad} />
      {ads.map((other, place) => (
        <View
          accessibilityElementsHidden
          aria-hidden
          importantForAccessibility="no-hide-descendants"
          // biome-ignore lint/suspicious/noArrayIndexKey: two ads may be of one campaign
          key={place}
          style={styles.whole}
        >
          <Words ad={other} />
        </View>
      ))}
    </View>
  );
}

function Words({ ad: { title, description } }: { ad: HomeAd }) {
  return (
    <View style={styles.words}>
      <Written numberOfLines={2} style={styles.title}>
        {title}
      </Written>
      {description ? (
        <Written numberOfLines={3} style={styles.description}>
          {description}
        </Written>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', overflow: 'hidden' },
  whole: { flexShrink: 0, width: '100%' },
  words: { flexShrink: 0, gap: 4, width: '100%' },
  title: { color: nb.fg, fontSize: 17, fontWeight: '800', lineHeight: 22 },
  description: { color: nb.muted, fontSize: 14, lineHeight: 18 },
});
