import type { HomeSummary } from '#/member/memberFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Animated, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { nbValue } from '#/wallet/points';
import { nb } from '../homeColours';
import { levelCells } from './pulse';

type Props = {
  levels?: HomeSummary['today']['levels'];
  locale: string;
  /** How brightly each level is lit. */
  lights: Animated.Value[];
  onNetwork?: () => void;
};

/** What each level of the network earned today. */
export function LevelCells({ levels, locale, lights, onNetwork }: Props) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.row}>
      {levelCells(levels).map(({ level, points, earned }, i) => (
        <Pressable
          accessibilityMessage="Apri Rete"
          accessibilityRole="button"
          accessibilityValue={{ text: `${t(names[i] ?? '')} ${nbValue(points, locale)}` }}
          key={level}
          onPress={onNetwork}
          style={styles.cell}
        >
          <Animated.View style={[styles.light, { opacity: lights[i] }]} />
          <Text message={names[i]} numberOfLines={1} style={[styles.name, earned && styles.earned]} />
          <Text
            adjustsFontSizeToFit
            minimumFontScale={0.65}
            numberOfLines={1}
            style={[styles.value, !earned && styles.nothing]}
          >
            {nbValue(points, locale).replace(/\u00a0€$/, '')}
          </Text>
        </Pressable>
      ))}
    </View>
  );
}

const names = ['LIV 1', 'LIV 2', 'LIV 3', 'LIV 4', 'LIV 5'];

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 6 },
  cell: {
    alignItems: 'center',
    backgroundColor: '#11141a',
    borderColor: nb.border,
    borderRadius: 12,
    borderWidth: 1,
    flex: 1,
    gap: 2,
    justifyContent: 'center',
    minHeight: 48,
    overflow: 'hidden',
    paddingHorizontal: 4,
  },
  light: {
    backgroundColor: 'rgba(35,196,131,0.26)',
    borderColor: '#23c483',
    borderRadius: 12,
    borderWidth: 1.5,
    bottom: 0,
    left: 0,
    pointerEvents: 'none',
    position: 'absolute',
    right: 0,
    top: 0,
  },
  name: { color: nb.muted, fontSize: 10, fontWeight: '800' },
  earned: { color: '#23c483' },
  value: { color: nb.fg, fontSize: 14, fontVariant: ['tabular-nums'], fontWeight: '800' },
  nothing: { color: nb.muted },
});
