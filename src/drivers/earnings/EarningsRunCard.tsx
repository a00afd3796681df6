/*
 * Draws a delivered run as a card: a head that can be pressed and, while the card is open, a grid
 * of facts below it. The card keeps no state of its own, so the parent says through `isOpen`
 * whether it is open and changes that in answer to `onPress`. `Details` is mounted only while the
 * card is open and turns the run's nullable figures into short texts, leaving out a fact or
 * marking it as unknown.
 */
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Pressable, StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { driverEuro } from '../driverEuro';
import { num } from '../runs/deliveries';
import { deliveryTime, type EarningsRun, kilometres } from './driverEarnings';
import { RunFact } from './RunFact';

/**
 * `onPress` is not told which run was pressed, so the parent has to bind it to the run.
 */
type Props = { run: EarningsRun; isOpen: boolean; showsDriver: boolean; onPress(): void };

/** One delivered run and what it earned, and on a tap how it went. */
export function EarningsRunCard({ run, isOpen, showsDriver, onPress }: Props) {
  // The title takes the first of address, receipt reference and the id's first eight characters
  // that isn't empty; `||` passes over an empty text as well as null.
  const { id, address, receiptReference, deliveredAt, payoutMinor, paid } = run;
  return (
    <View style={styles.room}>
      <View style={[styles.card, isOpen && styles.open]}>
        <Pressable
          accessibilityRole="button"
          accessibilityState={{ expanded: isOpen }}
          onPress={onPress}
          style={styles.head}
        >
          <View style={styles.words}>
            <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.title}>
              {address || receiptReference || `#${id.slice(0, 8)}`}
            </Written>
            <Written maxFontSizeMultiplier={1} style={smallPrint}>
              {deliveryTime(deliveredAt)}
            </Written>
          </View>
          <View style={styles.pay}>
            <Text style={styles.amount}>{driverEuro(payoutMinor)}</Text>
            <Text message={paid ? 'Pagato' : 'Da pagare'} style={[styles.state, paid && styles.paid]} />
          </View>
        </Pressable>
        {isOpen ? <Details run={run} showsDriver={showsDriver} /> : null}
      </View>
    </View>
  );
}

function Details({ run, showsDriver }: Pick<Props, 'run' | 'showsDriver'>) {
  const { t } = useAppPreferences();
  const { oneWayMeters, minutes, estimatedMinutes, speedBonusPoints, receiptReference, driverUserId } = run;
  // Compared with null, so that a run of 0 minutes still counts as timed.
  const isTimed = minutes != null && estimatedMinutes != null;
  // The run holds one way only, and A/R is there and back: 1750 m one way become 3500 m and read
  // 3.5 km.
  const distance =
    oneWayMeters == null ? 'N/D' : filled(t('{km} km A/R'), { km: kilometres(2 * oneWayMeters) });
  // The points may come as digits or as a number, so they are made a number for the comparison,
  // while the cell writes them as they came. Without `speedBonusPoints` the whole cell is left
  // out, awarded points included.
  const awarded = num(run.awardedPoints) ?? 0;
  return (
    <View style={styles.cells}>
      <RunFact label="Distanza" value={distance} />
      <RunFact label="Tempo" value={isTimed ? `${minutes}/${estimatedMinutes} min` : '—'} />
      {isTimed && estimatedMinutes > 0 ? <Difference minutes={minutes - estimatedMinutes} /> : null}
      {speedBonusPoints == null ? null : (
        <RunFact
          label="Punteggio"
          value={`${speedBonusPoints}/100${awarded > 0 ? ` · +${run.awardedPoints} NB` : ''}`}
        />
      )}
      {receiptReference ? <RunFact label="Ticket" value={receiptReference} /> : null}
      {showsDriver ? <RunFact label="Account ZEFO" value={driverUserId ?? t('Non assegnato')} /> : null}
    </View>
  );
}

/**
 * Gets actual less estimated minutes: 25 against 20 gives +5 on the accent ground, 18 against 20
 * gives -2 on the good one. A run exactly on time counts as good and has no sign.
 */
function Difference({ minutes }: { minutes: number }) {
  const isLate = minutes > 0;
  return (
    <RunFact
      ground={isLate ? colours.accentGround : colours.goodGround}
      label="Differenza"
      value={`${isLate ? '+' : ''}${minutes} min`}
    />
  );
}

/**
 * `open` changes the border's colour and not its width, so the head doesn't shift when the card
 * opens.
 */
const styles = StyleSheet.create({
  /** A long list measures its entries with the room between them. */
  room: { paddingBottom: space.s },
  card: {
    backgroundColor: colours.card,
    borderColor: colours.line,
    borderRadius: radius.medium,
    borderWidth: 1,
  },
  open: { borderColor: colours.accent },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.m, padding: space.m },
  words: { flex: 1, gap: 2 },
  title: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  pay: { alignItems: 'flex-end', gap: 2 },
  amount: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  state: { color: colours.danger, fontSize: font.small, fontWeight: '700' },
  paid: { color: '#4ade80' },
  cells: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s, padding: space.m, paddingTop: 0 },
});
