/*
 * Lists a store's drivers with their figures for a chosen period, and puts a report of kilometres
 * below. The period chips set one piece of state, which the reading takes as a reason to ask
 * again. The rows are drawn in the order in which they arrive, each as a card that turns absent
 * figures into a zero, a dash or an empty name. The report gets the scope and the store but not
 * the period.
 */
import { useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { SectionHead } from '#/ui/SectionHead';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { driverEuro } from '../driverEuro';
import {
  type DriverLocationScope,
  type DriverRankingRow,
  driverRanking,
  locationError,
} from '../driverPositions';
import { kilometres } from '../earnings/driverEarnings';
import { num } from '../runs/deliveries';
import { DriverKmReport } from './DriverKmReport';
import { PeriodChips } from './PeriodChips';
import { RetryBox } from './RetryBox';

type Props = { scope: DriverLocationScope; merchantId: string; onClose(): void };

/** A store's drivers by what they did today or this week, and the kilometres of their runs. */
export function DriverRankingPanel({ scope, merchantId, onClose }: Props) {
  useNativeBack(true, onClose, backLevel.panel);
  // These two values are the same ones offered to the chips below; another period has to be added
  // in both places.
  const [period, setPeriod] = useState<'today' | '7d'>('today');
  // The period stands under again and not under about, which names the account and the store:
  // another period is a new question about the same store, not a change of whose figures these
  // are.
  const { value, failure, loading, read } = useReading({
    about: [scope.origin, scope.actorId, merchantId],
    again: [period],
    afterFailure: 'dropOther',
    onReturn: 60_000,
    read: () => driverRanking(scope, merchantId, period),
  });
  // That no driver is approved is said when an answer has come, nothing is loading and nothing
  // failed; otherwise an empty page could be taken for an empty store. The kilometre report stands
  // outside these conditions, so it stays within reach when the ranking itself cannot be read.
  return (
    <View style={styles.screen}>
      <SectionHead onBack={onClose} title="Classifica driver" />
      <PeriodChips chosen={period} onChoose={setPeriod} periods={['today', '7d']} />
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <RetryBox message={locationError(failure)} onRetry={read} /> : null}
      {!loading && !failure && value?.length === 0 ? (
        <Text message="Nessun driver approvato." style={prose} />
      ) : null}
      {value?.map((row) => (
        <RankedDriver key={row.userId} row={row} />
      ))}
      <DriverKmReport merchantId={merchantId} scope={scope} />
    </View>
  );
}

/**
 * Missing figures are told in two ways. Earnings and deliveries fall back to 0, as a sum or a
 * count may well be nothing, while an average has no meaning without data and becomes a dash. The
 * check for avgMinutes covers null and undefined but lets 0 through, so 0 reads '0 min'. A rate of
 * 2.46 per hour is written '2.5'.
 */
function RankedDriver({ row }: { row: DriverRankingRow }) {
  const { t } = useAppPreferences();
  // The avatar's initial is taken by spreading the name, which splits it by code point: an emoji
  // in first place stays whole, where name[0] would give half of it. A null or empty name gives
  // '?'.
  const { name, quickest, online, meters, earningsMinor, deliveries, avgMinutes, perHour } = row;
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <View style={styles.avatar}>
          <Written maxFontSizeMultiplier={1} style={styles.initial}>
            {[...(name ?? '')][0] ?? '?'}
          </Written>
        </View>
        <View style={styles.words}>
          <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.name}>
            {name ?? ''}
          </Written>
          {quickest ? <Text message="Più veloce" style={styles.quickest} /> : null}
          <Written maxFontSizeMultiplier={1} style={smallPrint}>
            {[t(online ? 'online' : 'offline'), `${kilometres(meters)} km`].join(' · ')}
          </Written>
        </View>
        <Text style={styles.money}>{driverEuro(earningsMinor ?? 0)}</Text>
      </View>
      <View style={styles.figures}>
        <Figure label="Consegne" value={String(deliveries ?? 0)} />
        <Figure label="Tempo medio" value={avgMinutes == null ? '—' : `${avgMinutes} min`} />
        <Figure label="Consegne/ora" value={num(perHour)?.toFixed(1) ?? '—'} />
      </View>
    </View>
  );
}

/**
 * The label is an untranslated message and is translated here, while the value comes ready to
 * show. Marking the box accessible makes a screen reader speak both as one item, so a number is
 * not read without its meaning.
 */
function Figure({ label, value }: { label: string; value: string }) {
  const { t } = useAppPreferences();
  return (
    <View accessible style={styles.figure}>
      <Written maxFontSizeMultiplier={1} style={styles.label}>
        {/* A narrow phone breaks the line between the words, and not within one. */}
        {t(label).replace('/', '/\u200b')}
      </Written>
      <Text style={styles.value}>{value}</Text>
    </View>
  );
}

/**
 * Without as const the weight and the transform would widen to plain strings, which the text style
 * types do not accept once spread.
 */
const capitals = { fontSize: font.tiny, fontWeight: '800', textTransform: 'uppercase' } as const;

/**
 * The spread of capitals comes first in label, so the size of 10 written after it wins over the
 * tiny font; the other way round it would be lost. The avatar's radius of 22 is half its side of
 * 44, which makes it a circle.
 */
const styles = StyleSheet.create({
  screen: { gap: space.m },
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.m },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m },
  avatar: {
    alignItems: 'center',
    backgroundColor: colours.accent,
    borderRadius: 22,
    height: 44,
    justifyContent: 'center',
    width: 44,
  },
  initial: { color: '#fff', fontSize: font.title, fontWeight: '800' },
  words: { alignItems: 'flex-start', flex: 1, gap: 2 },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  quickest: {
    ...capitals,
    backgroundColor: '#15803d',
    borderRadius: 6,
    color: '#fff',
    overflow: 'hidden',
    paddingHorizontal: 6,
    paddingVertical: 2,
  },
  money: { color: colours.good, fontSize: font.title, fontWeight: '800' },
  figures: { flexDirection: 'row', gap: space.xs },
  figure: {
    backgroundColor: colours.raised,
    borderRadius: radius.small,
    flex: 1,
    gap: 2,
    paddingHorizontal: space.xs,
    paddingVertical: space.s,
  },
  label: { ...capitals, color: colours.muted, fontSize: 10, textAlign: 'center' },
  value: { color: colours.text, fontSize: font.body, fontWeight: '700', textAlign: 'center' },
});
