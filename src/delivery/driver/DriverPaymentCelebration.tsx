import { useEffect, useEffectEvent } from 'react';
import { decimalEuros } from '#/core/formats/money';
import { useJustAppeared } from '#/core/screen/useJustChanged';
import { Button } from '#/ui/Button';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Sheet } from '#/ui/Sheet';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, prose, radius, space } from '#/ui/theme';
import { Confetti } from './Confetti';

type Props = {
  /** How many deliveries were paid. */
  count: number;
  /** For all of them, in cents. */
  totalMinor: number;
  onClose(): void;
};

/**
 * Tells a driver that the store has paid. It goes by itself after a while, and moves none of the runs below a
 * finger.
 */
export function DriverPaymentCelebration({ count, totalMinor, onClose }: Props) {
  // It comes unasked, and no finger that was on its way to something else may close it unread.
  const isNew = useJustAppeared();
  const close = useEffectEvent(onClose);
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new sum stays long enough to be read
  useEffect(() => {
    const timer = setTimeout(() => close(), 12_000);
    return () => clearTimeout(timer);
  }, [count]);

  const amount = `€${decimalEuros(totalMinor)}`;
  const values = { amount, count };
  return (
    <Sheet onClose={() => isNew || onClose()}>
      <View accessibilityLiveRegion="polite" style={styles.notice}>
        <Confetti />
        <View style={styles.banner}>
          <ShellIcon color="#fff" name="CheckCircle" size={26} />
          <View style={styles.words}>
            <Text message="Pagamento ricevuto" style={styles.bannerTitle} />
            <Text
              message={count === 1 ? '{amount} · 1 consegna' : '{amount} · {count} consegne'}
              style={styles.bannerText}
              values={values}
            />
          </View>
        </View>
        <View style={styles.card}>
          <View style={styles.head}>
            <View style={styles.tile}>
              <ShellIcon color="#fff" name="Tasti veloci" size={22} />
            </View>
            <View style={styles.words}>
              <Text message="✅ Pagamento ricevuto" style={styles.title} />
              <View style={styles.pill}>
                <Text message="ALTA PRIORITÀ" style={styles.pillText} />
              </View>
            </View>
          </View>
          <Text
            message={
              count === 1
                ? 'Hai ricevuto {amount} per 1 consegna.'
                : 'Hai ricevuto {amount} per {count} consegne.'
            }
            style={prose}
            values={values}
          />
          <Button disabled={isNew} message="OK" onPress={onClose} />
        </View>
      </View>
    </Sheet>
  );
}

const orange = '#c2410c';

const styles = StyleSheet.create({
  notice: { gap: space.m },
  banner: {
    alignItems: 'center',
    backgroundColor: '#15803d',
    borderRadius: radius.large,
    flexDirection: 'row',
    gap: space.m,
    padding: space.l,
  },
  words: { flex: 1, gap: 3 },
  bannerTitle: { color: '#fff', fontSize: font.strong, fontWeight: '900' },
  bannerText: { color: '#fff', fontSize: font.body, fontWeight: '600' },
  card: {
    backgroundColor: colours.card,
    borderColor: '#f97316',
    borderRadius: radius.large,
    borderWidth: 1.5,
    gap: space.m,
    padding: space.l,
  },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  tile: {
    alignItems: 'center',
    backgroundColor: orange,
    borderRadius: radius.round,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  title: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  pill: {
    alignSelf: 'flex-start',
    backgroundColor: orange,
    borderRadius: radius.round,
    paddingHorizontal: 8,
    paddingVertical: 2,
  },
  pillText: { color: '#fff', fontSize: font.tiny, fontWeight: '900' },
});
