/*
 * Draws worked hours as an SVG line chart with one label under each point. Each day's hours become
 * a point scaled against the largest day, and one string of points serves both the stroked line
 * and the filled ground.
 */
import Svg, { Line, Path } from 'react-native-svg';
import { StyleSheet, Text, View } from '#/ui/kit';
import { colours, font } from '#/ui/theme';
import { unspoken } from '#/ui/unspoken';
import { hoursLabel, type WorkspaceStats } from './workspaceStats';

const tone = colours.brand;
const base = 136;
const height = 112;

/** The hours of the last days as a line, with the ground below it filled. */
export function Area({ days }: Pick<WorkspaceStats, 'days'>) {
  // The floor of 1 keeps the division below sound when all days are at zero or the list is empty.
  const most = Math.max(1, ...days.map(({ hours }) => hours));
  // Seven days span x 20 to 280. With a largest day of 8 hours, a day of 4 lands at y = 136 - 0.5
  // * 112 = 80.
  const line = days
    .map(({ hours }, i) => `${20 + (i * 260) / 6},${base - (hours / most) * height}`)
    .join(' ');
  return (
    <View>
      <Svg {...unspoken} height={160} preserveAspectRatio="none" viewBox="0 0 300 160" width="100%">
        {[0, 1, 2, 3].map((k) => {
          // Guides fall at y 24, 61.3, 98.7 and 136, from the largest day down to zero.
          const y = base - height + (k * height) / 3;
          return (
            <Line
              key={k}
              stroke="#6b7280"
              strokeDasharray="3 4"
              strokeWidth={0.5}
              x1={20}
              x2={280}
              y1={y}
              y2={y}
            />
          );
        })}
        <Path d={`M${line} 280,${base} 20,${base}Z`} fill={`${tone}33`} />
        <Path d={`M${line}`} fill="none" stroke={tone} strokeWidth={2} />
      </Svg>
      <View style={styles.days}>
        {days.map(({ label, hours }, i) => (
          <Text
            accessibilityLabel={`${label} ${hoursLabel(hours)}`}
            // biome-ignore lint/suspicious/noArrayIndexKey: the days always stand in this order
            key={i}
            numberOfLines={1}
            style={styles.day}
          >
            {label}
          </Text>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  days: { flexDirection: 'row' },
  day: { color: colours.muted, flex: 1, fontSize: font.tiny, textAlign: 'center' },
});
