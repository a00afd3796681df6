import { useEffect } from 'react';
import { useStore } from '#/core/screen/store';
import { ActivityIndicator, Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours, font, radius, space } from '#/ui/theme';
import { isBusy } from './panel/panel';
import { useShop } from './panel/useShop';

/**
 * How it goes, over the top of the page: seen wherever the page is scrolled to, and nothing moves under a
 * finger when it comes or goes.
 */
export function ShopToast() {
  const { panel } = useShop();
  const busy = useStore(panel, isBusy);
  const notice = useStore(panel, (now) => now.notice);
  const error = useStore(panel, (now) => now.error);
  const toastAt = useStore(panel, (now) => now.toastAt);
  const top = useStore(panel, ({ page, toastTop }) => (page === 'queue' ? toastTop : 0));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the next order may be confirmed in the same words
  useEffect(() => {
    if (!notice) return;
    const timer = setTimeout(() => panel.change({ notice: '' }), noticeTime);
    return () => clearTimeout(timer);
  }, [panel, notice, toastAt]);
  return (
    <View pointerEvents="box-none" style={[styles.over, { top: top + space.s }]}>
      {busy ? (
        <View style={styles.busy}>
          <ActivityIndicator accessibilityMessage="Caricamento" />
        </View>
      ) : null}
      {notice ? (
        <Pressable accessible={false} onPress={() => panel.change({ notice: '' })} style={styles.notice}>
          <Text accessibilityLiveRegion="polite" message={notice} style={styles.text} />
        </Pressable>
      ) : null}
      {error ? (
        <Pressable accessible={false} onPress={() => panel.change({ error: '' })} style={styles.error}>
          <Text accessibilityRole="alert" message={error} style={styles.text} />
        </Pressable>
      ) : null}
    </View>
  );
}

/** Good news lies over the next order's buttons, or over the menu that somebody has gone on to. */
const noticeTime = 6_000;

const word = {
  borderRadius: radius.medium,
  borderWidth: 1,
  elevation: 6,
  padding: space.m,
  width: '100%',
} as const;

const styles = StyleSheet.create({
  over: {
    alignItems: 'center',
    gap: space.s,
    left: space.l,
    position: 'absolute',
    right: space.l,
    zIndex: 1,
  },
  busy: { backgroundColor: colours.raised, borderRadius: radius.round, elevation: 6, padding: space.s },
  notice: { ...word, backgroundColor: colours.goodGround, borderColor: colours.good },
  error: { ...word, backgroundColor: colours.accentGround, borderColor: colours.accent },
  text: { color: colours.text, fontSize: font.body, lineHeight: 21 },
});
