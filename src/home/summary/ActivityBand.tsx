import { LinearGradient } from 'expo-linear-gradient';
import { localeOf } from '#/core/formats/locale';
import type { HomeSummary } from '#/member/memberFormat';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { activityPresentation } from './memberDay';

type Props = { activity: HomeSummary['activity']; onShop(): void };

/** The month in which the member earns by the network, and the way to begin it anew. */
export function ActivityBand({ activity, onShop }: Props) {
  const locale = localeOf(useAppPreferences().preferences.language);
  const { title, detail, tone, ratio, width } = activityPresentation(activity, locale);
  const isFixed = activity.exempt || activity.suspended;
  return (
    <Pressable
      accessibilityMessage="Vai ai negozi per rinnovare l’attività"
      accessibilityRole="button"
      accessibilityState={{ disabled: isFixed }}
      accessibilityValue={{ text: `${title}. ${detail}` }}
      disabled={isFixed}
      onPress={onShop}
      style={styles.band}
    >
      <View style={[StyleSheet.absoluteFill, { backgroundColor: tone }]} />
      <LinearGradient
        colors={[tone, 'rgba(0,0,0,0.35)']}
        end={{ x: 1, y: 1 }}
        start={{ x: 0, y: 0 }}
        style={StyleSheet.absoluteFill}
      />
      <Text message={title} style={styles.title} />
      <Text style={styles.detail}>{detail}</Text>
      {isFixed ? null : (
        <View
          accessibilityMessage="Attività residua"
          accessibilityRole="progressbar"
          accessibilityValue={{ max: 100, min: 0, now: Math.round(ratio * 100) }}
          style={styles.track}
        >
          <View style={[styles.left, { width: `${width}%` }]} />
        </View>
      )}
    </Pressable>
  );
}

/** The tone can be as bright as yellow. */
const readable = {
  textShadowColor: 'rgba(0,0,0,0.45)',
  textShadowOffset: { height: 1, width: 0 },
  textShadowRadius: 2,
};

const styles = StyleSheet.create({
  // Black, so that the words stay white in the light theme too.
  band: { backgroundColor: '#000', borderRadius: 18, gap: 4, overflow: 'hidden', padding: 14 },
  title: { ...readable, color: '#fff', fontSize: 16, fontWeight: '800' },
  detail: { ...readable, color: '#fff', fontSize: 13, lineHeight: 18 },
  track: {
    backgroundColor: 'rgba(255,255,255,0.25)',
    borderRadius: 3,
    height: 6,
    marginTop: 4,
    overflow: 'hidden',
  },
  left: { backgroundColor: '#fff', height: 6 },
});
