import { localeOf } from '#/core/formats/locale';
import { apiMessage } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { Beating } from '#/platform/beating';
import { useReducedMotion } from '#/platform/reducedMotion';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, Text, View } from '#/ui/kit';
import { nbValue } from '#/wallet/points';
import type { WalletPulse } from '#/wallet/walletService';
import { nb } from '../homeColours';
import { walletStory } from '../summary/memberDay';
import { GainChip } from './GainChip';
import { LevelCells } from './LevelCells';
import { LivePulseBox, type PulseSignal } from './LivePulseBox';
import { creditsLabel, readingsOf, relativeTime } from './pulse';
import { RollingAmount } from './RollingAmount';
import { type Gain, usePulse } from './usePulse';

type Props = {
  origin: string;
  getToken: GetToken;
  /** What was read already. */
  initial?: WalletPulse;
  onWallet?: () => void;
  onNetwork?: () => void;
};

/** What the member has, and what came in today: it moves as soon as somebody in the network orders. */
export function LivePulse({ origin, getToken, initial, onWallet, onNetwork }: Props) {
  const { pulse, failure, signals, gain, lights, age } = usePulse(origin, getToken, initial);
  const locale = localeOf(useAppPreferences().preferences.language);
  const isStill = useReducedMotion();
  const readings = pulse && readingsOf(pulse);
  const amount = (points?: string | null) => (points == null ? null : nbValue(points, locale));
  return (
    <View accessibilityLabel="Live" style={styles.card}>
      <View style={styles.head}>
        {isStill ? <View style={styles.dot} /> : <Beating style={styles.dot} />}
        <Text message="LIVE · OGGI" style={styles.live} />
        {failure ? (
          <Text
            accessibilityRole="alert"
            message={apiMessage(failure)}
            numberOfLines={2}
            style={styles.age}
          />
        ) : (
          <Text style={styles.age}>
            {pulse ? relativeTime(new Date(age.readAt).toISOString(), age.now, locale) : '…'}
          </Text>
        )}
      </View>
      <LivePulseBox
        innerStyle={styles.total}
        label="Apri Wallet"
        onPress={onWallet}
        outerStyle={styles.box}
        signal={signals.total}
        value={amount(readings?.total) ?? undefined}
      >
        {(color) => (
          <Figure
            caption="TOTALE"
            color={color}
            none={pulse && '—'}
            sizes={totalSizes}
            value={amount(readings?.total)}
          />
        )}
      </LivePulseBox>
      <View style={styles.pair}>
        <EarnedToday
          caption="COMMISSIONI"
          gain={gain?.side === 'commission' ? gain : null}
          onPress={onWallet}
          signal={signals.commission}
          value={amount(readings && (readings.commission ?? '0'))}
        />
        <EarnedToday
          caption="CASHBACK"
          gain={gain?.side === 'cashback' ? gain : null}
          onPress={onWallet}
          signal={signals.cashback}
          value={amount(readings?.cashback)}
        />
      </View>
      <Text message="DA DOVE ARRIVANO" style={styles.caption} />
      <LevelCells
        levels={pulse?.me.home?.today.levels}
        lights={lights}
        locale={locale}
        onNetwork={onNetwork}
      />
      <Text numberOfLines={2} style={styles.story}>
        {pulse ? storyOf(pulse, locale) : ''}
      </Text>
    </View>
  );
}

function storyOf({ me: { home }, wallet }: WalletPulse, locale: string): string[] {
  const story = walletStory(home, locale, wallet);
  const today = home?.today;
  if (!today || BigInt(today.points) === 0n) return [story];
  return [`${today.count} ${creditsLabel(today.count, locale)} · `, story];
}

type EarnedProps = {
  caption: string;
  value: string | null;
  signal: PulseSignal;
  gain: Gain | null;
  onPress?: () => void;
};

function EarnedToday({ caption, value, signal, gain, onPress }: EarnedProps) {
  const { t } = useAppPreferences();
  return (
    <View style={styles.half}>
      <LivePulseBox
        innerStyle={styles.earned}
        label="Apri Wallet"
        onPress={onPress}
        outerStyle={styles.box}
        signal={signal}
        value={value === null ? undefined : `${t(caption)} ${value}`}
      >
        {(color) => <Figure caption={caption} color={color} sizes={earnedSizes} value={value} />}
      </LivePulseBox>
      {gain ? <GainChip gain={gain} /> : null}
    </View>
  );
}

/** The size of an amount of up to 9, up to 11, and more characters. */
type Sizes = readonly [number, number, number];
const totalSizes: Sizes = [46, 38, 32];
const earnedSizes: Sizes = [28, 24, 20];

/** A fortune gets smaller still, to stay in its box. */
function sizeFor(text: string, [usual, long, longest]: Sizes): number {
  if (text.length <= 9) return usual;
  if (text.length <= 11) return long;
  return Math.min(longest, Math.floor((longest * 15) / text.length));
}

type FigureProps = {
  caption: string;
  value: string | null;
  /** Stands in its place: whoever has no wallet yet isn't waiting for it. */
  none?: string;
  sizes: Sizes;
  color?: string;
};

function Figure({ caption, value, none = '…', sizes, color = nb.fg }: FigureProps) {
  return (
    <>
      <Text message={caption} style={styles.caption} />
      <View style={[styles.figure, { height: Math.round(sizes[0] * 1.18) }]}>
        {value === null ? (
          <Text style={styles.unknown}>{none}</Text>
        ) : (
          <RollingAmount color={color} size={sizeFor(value, sizes)} text={value} />
        )}
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  card: {
    backgroundColor: nb.card,
    borderColor: nb.border,
    borderRadius: 20,
    borderWidth: 1,
    gap: 10,
    padding: 14,
    paddingBottom: 4,
  },
  // Two lines high: a failure has something to say.
  head: { alignItems: 'center', flexDirection: 'row', gap: 8, height: 30 },
  dot: { backgroundColor: '#23c483', borderRadius: 4, height: 8, width: 8 },
  live: { color: nb.fg, fontSize: 12, fontWeight: '900', letterSpacing: 1 },
  age: { color: nb.muted, flex: 1, fontSize: 11, lineHeight: 15, textAlign: 'right' },
  box: { backgroundColor: '#11141a', borderColor: nb.border, borderRadius: 16, borderWidth: 1 },
  total: { alignItems: 'center', gap: 2, padding: 12 },
  pair: { flexDirection: 'row', gap: 10 },
  half: { flex: 1 },
  earned: { alignItems: 'center', gap: 2, paddingHorizontal: 6, paddingVertical: 10 },
  caption: { color: nb.muted, fontSize: 11, fontWeight: '800', letterSpacing: 0.8 },
  figure: { justifyContent: 'center' },
  unknown: { color: nb.muted, fontSize: 24 },
  story: { color: nb.muted, fontSize: 13, height: 40, lineHeight: 18 },
});
