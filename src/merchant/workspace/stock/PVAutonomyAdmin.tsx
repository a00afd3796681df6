/*
 * Draws a circuit-wide ranking of stores by how long their points last: counts by level, expected
 * demand by horizon and a short list of rows to tap. The chosen window is the one piece of state
 * held here; it goes into the `autonomy_admin` call, and a change of it makes the reading run
 * again. The reply passes through rankingFrom before it reaches the screen, and the parts below
 * read from that one result. A tap travels from Row through Rows to the caller's onOpen with the
 * store's id.
 */
import { useState } from 'react';
import { useReading } from '#/core/screen/useReading';
import { filled, type Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Card, Heading } from '#/ui/Card';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { LongList } from '#/ui/LongList';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { AUTONOMY_WINDOWS, type AutonomyWindow, DEMAND_HORIZONS, levelColor } from './autonomy';
import { type AutonomyRankingRow, rankingFrom } from './autonomyRecords';
import { DayChips } from './DayChips';
import type { StockCall } from './stockClient';
import { points } from './stockFormats';

type Props = { call: StockCall; onOpen(merchantId: string): void };

/**
 * Pairs a level's key with the range of days printed under its count, in drawing order. The key
 * finds both the colour in levelColor and the number in ranking.levels, so it must match the keys
 * of both. By these labels 3 days is still red and 4 is already orange.
 */
const levels = [
  ['red', '0–3 g'],
  ['orange', '4–15 g'],
  ['yellow', '16–30 g'],
  ['green', '>30 g'],
] as const;

/**
 * Upper bound on the rows handed to the list: of 30 ranked stores the first 25 are drawn, of 10
 * all are.
 */
const shownRows = 25;
/**
 * Dot colour for a row that came without a level, which levelColor could not be asked for.
 */
const noLevel = '#4a5367';

/** All stores of the circuit, by how soon their points run out. */
export function PVAutonomyAdmin({ call, onOpen }: Props) {
  // This is part of the request, so choosing another window costs a new call. PVAutonomyPanel
  // differs here: its report already holds the windows and a choice there stays on the phone.
  const [days, setDays] = useState<AutonomyWindow>(30);
  const {
    value: ranking,
    failure,
    read,
  } = useReading({
    again: [days],
    afterFailure: 'dropOther',
    onReturn: 60_000,
    // rankingFrom runs inside the read, so an exception it throws on an odd reply rejects the same
    // promise as a failed call would. The signal is passed on so that the call can be aborted
    // along with the reading.
    read: async (signal) => rankingFrom(await call({ action: 'autonomy_admin', days }, signal)),
  });
  // Ranking and failure are tested apart, not as either-or: with both present the notice stands
  // above the figures, and the spinner needs both to be absent. Levels or horizons missing from
  // the ranking are drawn as 0 and don't leave a hole in the row of boxes.
  return (
    <Card title="Autonomia di tutti i PV">
      <DayChips chosen={days} days={AUTONOMY_WINDOWS} onChoose={setDays} spoken="Periodo {days} giorni" />
      {ranking || failure ? null : <Spinner accessibilityMessage="Caricamento" />}
      {failure ? <Failure message="Elenco autonomia non disponibile. Riprova." onRetry={read} /> : null}
      {ranking ? (
        <>
          <View style={styles.boxes}>
            {levels.map(([level, label]) => (
              <View key={level} style={[styles.box, { borderColor: levelColor[level] }]}>
                <Text style={[styles.count, { color: levelColor[level] }]}>{ranking.levels[level] ?? 0}</Text>
                <Text
                  adjustsFontSizeToFit
                  message={label}
                  minimumFontScale={0.7}
                  numberOfLines={1}
                  style={styles.label}
                />
              </View>
            ))}
          </View>
          <Text
            message="{stores} PV attivi · {preliminary} con storico insufficiente (esclusi dalle previsioni)"
            style={smallPrint}
            values={{ stores: ranking.merchants, preliminary: ranking.preliminary }}
          />
          <Heading message="Domanda prevista di nuovi punti" />
          <View style={styles.boxes}>
            {DEMAND_HORIZONS.map((horizon) => (
              <View key={horizon} style={styles.demand}>
                <Text message="{days} giorni" style={styles.label} values={{ days: horizon }} />
                <Text
                  adjustsFontSizeToFit
                  message="{points} pt"
                  minimumFontScale={0.7}
                  numberOfLines={1}
                  style={styles.points}
                  values={{ points: points(ranking.demand[horizon] ?? 0) }}
                />
              </View>
            ))}
          </View>
          <Text
            message="Punti che i PV dovranno acquistare per non esaurire la scorta, in base al consumo netto degli ultimi {days} giorni."
            style={smallPrint}
            values={{ days: ranking.windowDays }}
          />
          <Heading message="PV più vicini all’esaurimento" />
          <Rows onOpen={onOpen} rows={ranking.rows} />
          {ranking.truncated ? (
            <Text message="Mostrati i primi 200 PV, ordinati per urgenza." style={smallPrint} />
          ) : null}
        </>
      ) : null}
    </Card>
  );
}

/**
 * Trusts the order in which the rows arrive and does no sorting, so the cut keeps the most urgent
 * stores just as long as the ranking comes sorted. The spread makes new objects that carry
 * merchantId once more as `id`, and the ranking itself stays unchanged.
 */
function Rows({ rows, onOpen }: { rows: AutonomyRankingRow[]; onOpen(merchantId: string): void }) {
  const items = rows.slice(0, shownRows).map((row) => ({ ...row, id: row.merchantId }));
  // The row height of 56 equals minHeight in styles.row; change the two together, or the list
  // reckons with another height than the rows take.
  return (
    <LongList items={items} rowHeight={56}>
      {(row) => <Row key={row.id} onOpen={onOpen} row={row} />}
    </LongList>
  );
}

function Row({ row, onOpen }: { row: AutonomyRankingRow; onOpen(merchantId: string): void }) {
  const { t } = useAppPreferences();
  const { merchantId, name, stock, level } = row;
  // Built once for two uses: the second visible line, and the value a screen reader speaks after
  // the button's label. That keeps sight and speech from drifting apart.
  const standing = filled(t('{points} pt · {state}'), { points: points(stock), state: stateOf(row, t) });
  return (
    <Pressable
      accessibilityLabel={filled(t('Apri {name}'), { name })}
      accessibilityRole="button"
      accessibilityValue={{ text: standing }}
      onPress={() => onOpen(merchantId)}
      style={styles.row}
    >
      <View style={[styles.dot, { backgroundColor: level ? levelColor[level] : noLevel }]} />
      <View style={styles.store}>
        <Written numberOfLines={1} style={styles.name}>
          {name}
        </Written>
        <Written style={prose}>{standing}</Written>
      </View>
    </Pressable>
  );
}

/**
 * The order of the cases matters. A preliminary row says so whatever its mode, and the modes
 * without a countdown are dealt with before the days are read.
 */
function stateOf({ preliminary, mode, autonomyDays }: AutonomyRankingRow, t: Translate): string {
  if (preliminary) return t('previsione preliminare');
  if (mode === 'stable') return t('autonomia stabile');
  if (mode === 'empty') return t('saldo esaurito');
  // Rounded down, so a part of a day is not promised: 6.9 becomes 6, and 0.4 becomes 0. A missing
  // number of days also reads as 0.
  return filled(t('circa {days} giorni'), { days: Math.floor(autonomyDays ?? 0) });
}

/**
 * Two demand boxes at 45% fit on one line while the gap takes less than the remaining tenth; a
 * third wraps, and flexGrow lets it fill its line.
 */
const styles = StyleSheet.create({
  boxes: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  box: {
    alignItems: 'center',
    borderRadius: radius.medium,
    borderWidth: 1,
    flex: 1,
    paddingHorizontal: space.xs,
    paddingVertical: space.s,
  },
  count: { fontSize: font.title, fontWeight: '800' },
  label: { color: colours.muted, fontSize: font.small, fontWeight: '600' },
  demand: {
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    flexBasis: '45%',
    flexGrow: 1,
    padding: space.m,
  },
  points: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  row: { alignItems: 'center', flexDirection: 'row', gap: space.m, minHeight: 56 },
  dot: { borderRadius: 5, height: 10, width: 10 },
  store: { flex: 1 },
  name: { color: colours.text, fontSize: font.body, fontWeight: '700' },
});
