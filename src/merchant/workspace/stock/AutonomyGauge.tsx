/*
 * Draws a forecast as a half circle of ticks with the reading in its middle and a badge for the
 * level below. gaugeReading supplies the number and unit, gaugeTicks the lines, and the level
 * decides the colour of both number and badge. One animated opacity is shared by these two, so
 * they pulse in step. The pulse runs only for the red level, and not when the person has asked for
 * reduced motion.
 */
import { useEffect, useState } from 'react';
import Svg, { Circle, Defs, Line, RadialGradient, Stop } from 'react-native-svg';
import { filled } from '#/i18n/filled';
import { useReducedMotion } from '#/platform/reducedMotion';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Animated, Easing, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';
import { unspoken } from '#/ui/unspoken';
import { levelColor, levelText } from './autonomy';
import type { Forecast } from './autonomyRecords';
import { gaugeReading, gaugeTicks } from './gauge';

/**
 * Stands in for a level's colour while the forecast has none; the badge then calls it preliminary.
 */
const unknownLevel = '#7c8597';

/** How many days a stock lasts, as a half circle that is lit up to them, and how urgent that is. */
export function AutonomyGauge({ forecast }: { forecast: Forecast }) {
  const { t } = useAppPreferences();
  const { mode, autonomyDays, level } = forecast;
  const { value, unit } = gaugeReading(forecast);
  const isStill = useReducedMotion();
  // Called on each render whatever the level, as hooks must be; the condition goes in as an
  // argument instead.
  const opacity = usePulse(level === 'red' && !isStill);
  const color = level ? levelColor[level] : unknownLevel;
  // To a screen reader the arc, the number and the ends of the scale are one image with one label,
  // so the parts inside are marked unspoken. The badge lies outside that image and its text is
  // still read.
  return (
    <View style={styles.gauge}>
      <View
        accessibilityLabel={filled(t('Autonomia: {value} {unit}'), { value, unit: t(unit) })}
        accessibilityRole="image"
        accessible
      >
        <Arc days={mode === 'stable' ? null : autonomyDays} />
        <View {...unspoken} style={styles.reading}>
          <Animated.View style={{ opacity }}>
            <Text style={[styles.value, { color }]}>{value}</Text>
          </Animated.View>
          <Text message={unit} style={styles.unit} />
        </View>
        <View {...unspoken} style={styles.ends}>
          <Text style={styles.end}>0</Text>
          <Text style={styles.end}>60+</Text>
        </View>
      </View>
      <Animated.View style={[styles.badge, { borderColor: color, opacity }]}>
        <Text
          message={level ? levelText[level] : 'Previsione preliminare'}
          style={[styles.level, { color }]}
        />
      </Animated.View>
    </View>
  );
}

/**
 * The ticks stand round the point 150, 150 and reach out to 132, which makes the half circle 264
 * wide, from 18 to 282 in a box of 300. The width of ends in the styles is that same 264: change
 * them together, or 0 and 60+ no longer stand under the ends of the arc. A stable stock comes in
 * as null, having no number of days to light up to. Each tick needs an x1 of its own, as that is
 * its key.
 */
function Arc({ days }: { days: number | null }) {
  return (
    <Svg {...unspoken} height={168} viewBox="0 0 300 168" width="100%">
      <Defs>
        <RadialGradient cx="50%" cy="50%" id="glow" r="50%">
          <Stop offset="0" stopColor="#8ec5ff" stopOpacity={0.16} />
          <Stop offset="1" stopColor="#8ec5ff" stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Circle cx={150} cy={150} fill="url(#glow)" r={146} />
      {gaugeTicks(60, 150, 150, 104, 132, days).map(({ color, active, ...ends }) => (
        <Line
          key={ends.x1}
          {...ends}
          opacity={active ? 1 : 0.2}
          stroke={color}
          strokeLinecap="round"
          strokeWidth={3.4}
        />
      ))}
    </Svg>
  );
}

/** An opacity that sinks and comes back without end while something is urgent. */
function usePulse(isUrgent: boolean): Animated.Value {
  // Created once and kept between renders; a new value each time would cut the views loose from
  // the running animation.
  const [opacity] = useState(() => new Animated.Value(1));
  useEffect(() => {
    if (!isUrgent) return;
    const to = (toValue: number) =>
      Animated.timing(opacity, {
        toValue,
        duration: 650,
        easing: Easing.inOut(Easing.quad),
        useNativeDriver: true,
      });
    // One round takes 1.3 seconds: 650 ms down to 0.35 and 650 ms back to 1. It has to end at 1,
    // where the next round begins, or the loop would jump.
    const pulse = Animated.loop(Animated.sequence([to(0.35), to(1)]));
    pulse.start();
    // Runs when the urgency ends or the gauge goes away. Stopping alone could leave number and
    // badge half faded, so the opacity is put back to 1 afterwards.
    return () => {
      pulse.stop();
      opacity.setValue(1);
    };
  }, [isUrgent, opacity]);
  return opacity;
}

const styles = StyleSheet.create({
  gauge: { alignItems: 'stretch', gap: space.m },
  reading: { alignItems: 'center', bottom: 18, left: 0, position: 'absolute', right: 0 },
  value: { fontSize: 52, fontWeight: '900', lineHeight: 58 },
  unit: { color: colours.muted, fontSize: font.tiny, fontWeight: '700', letterSpacing: 0.5 },
  // As wide as the half circle itself.
  ends: {
    alignSelf: 'center',
    flexDirection: 'row',
    justifyContent: 'space-between',
    maxWidth: '100%',
    width: 264,
  },
  end: { color: colours.muted, fontSize: font.small, fontWeight: '600' },
  badge: {
    alignSelf: 'center',
    borderRadius: radius.round,
    borderWidth: 1,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  level: { fontSize: font.small, fontWeight: '700', textAlign: 'center' },
});
