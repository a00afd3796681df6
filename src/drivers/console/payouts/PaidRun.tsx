import type { ComponentProps } from 'react';
import { dateFormatter } from '#/core/formats/formatter';
import { shopTimeZone } from '#/core/formats/storeTime';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { ShellIcon } from '#/ui/ShellIcon';
import { colours, font, radius, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { driverEuro } from '../../driverEuro';
import { type EarningsRun, kilometres } from '../../earnings/driverEarnings';
import { RunFact } from '../../earnings/RunFact';
import { awardedOf, delayOf, pendingBonus } from './driverAccount';

const day = dateFormatter({ timeZone: shopTimeZone, day: '2-digit', month: '2-digit' });
const time = dateFormatter({ timeZone: shopTimeZone, hour: '2-digit', minute: '2-digit' });

/** A moment as a formatter writes it, or "N/D" for what is none. */
function written(format: (at: number) => string, instant?: string | null): string {
  const at = Date.parse(instant ?? '');
  return Number.isNaN(at) ? 'N/D' : format(at);
}

const green = '#4ade80';
const red = colours.danger;
const grey = '#94a3b8';

type Props = { run: EarningsRun; isOpen: boolean; onPress(): void };

/** One run: what its driver gets for it, and on a press how it went. */
export function PaidRun({ run, isOpen, onPress }: Props) {
  const { id, receiptReference, deliveredAt, payoutMinor, paid } = run;
  const colour = paid ? green : red;
  const reference = `#${receiptReference || id.slice(-5)}`;
  return (
    <View
      style={[styles.run, { backgroundColor: paid ? 'rgba(34, 197, 94, 0.08)' : 'rgba(239, 68, 68, 0.08)' }]}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={onPress}
        style={styles.head}
      >
        <ShellIcon color={colour} name={paid ? 'CheckCircle' : 'Clock'} size={18} />
        <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.name}>
          {reference}
        </Written>
        <Text style={styles.day}>{written(day, deliveredAt)}</Text>
        <Text
          message={payoutMinor == null ? 'Da riconciliare' : driverEuro(payoutMinor)}
          style={[styles.pay, { color: colour }]}
        />
        <Text style={styles.arrow}>⌄</Text>
      </Pressable>
      {isOpen ? <Details run={run} /> : null}
    </View>
  );
}

function Details({ run }: { run: EarningsRun }) {
  const { payoutMinor, oneWayMeters, startedAt, deliveredAt, minutes, estimatedMinutes } = run;
  const lasting = (duration?: number | null) => (duration == null ? 'N/D' : `${duration} min`);
  return (
    <View style={styles.cells}>
      <Fact label="Da pagare" value={payoutMinor == null ? 'N/D' : driverEuro(payoutMinor)} />
      <Fact label="Km A/R" value={oneWayMeters == null ? 'N/D' : `${kilometres(2 * oneWayMeters)} km`} />
      <Fact label="Inizio viaggio" value={written(time, startedAt)} />
      <Fact label="Corsa chiusa" value={written(time, deliveredAt)} />
      <Fact label="Tempo reale" value={lasting(minutes)} />
      <Fact label="Tempo previsto" value={lasting(estimatedMinutes)} />
      <Difference delay={delayOf(run)} />
      <SpeedBonus run={run} />
    </View>
  );
}

function Difference({ delay }: { delay: number | null }) {
  const { t } = useAppPreferences();
  const cell = { label: 'Differenza' };
  if (delay === null) return <Fact {...cell} colour={grey} value="N/D" />;
  if (delay > 0) return <Fact {...cell} colour={red} value={`+${delay} min`} />;
  const early = delay === 0 ? t('In orario') : filled(t('{minutes} min prima'), { minutes: -delay });
  return <Fact {...cell} colour={green} value={early} />;
}

function SpeedBonus({ run }: { run: EarningsRun }) {
  const { t } = useAppPreferences();
  const awarded = awardedOf(run);
  const pending = pendingBonus(run);
  const isKnown = delayOf(run) !== null && run.speedBonusPoints != null;
  const value =
    awarded > 0
      ? filled(t('+{points} NB accreditati'), { points: awarded })
      : pending > 0
        ? filled(t('+{points} NB al pagamento'), { points: pending })
        : t(isKnown ? 'Nessun bonus' : 'Non calcolabile');
  return <Fact colour={awarded > 0 || pending > 0 ? '#f59e0b' : grey} label="Bonus velocità" value={value} />;
}

const Fact = (fact: ComponentProps<typeof RunFact>) => <RunFact capitals {...fact} />;

const styles = StyleSheet.create({
  run: { borderRadius: radius.small },
  head: {
    alignItems: 'center',
    flexDirection: 'row',
    gap: space.s,
    minHeight: 48,
    paddingHorizontal: space.m,
  },
  name: { color: colours.text, flex: 1, fontSize: font.body, fontWeight: '700' },
  day: { color: colours.muted, fontSize: font.small },
  pay: { fontSize: font.body, fontWeight: '800' },
  arrow: { color: colours.muted, fontSize: font.strong },
  cells: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, padding: space.m, paddingTop: 0 },
});
