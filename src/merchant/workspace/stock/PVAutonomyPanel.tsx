/*
 * Reads one store's autonomy report and draws from it the gauge, the figures, a recommended
 * purchase, the latest recharges and the monthly statement. One call brings the analyses for the
 * different windows, so the chips for window and horizon pick from the report at hand without
 * asking again. A changed balance, day or `asked` count triggers a new reading, and while that
 * runs the purchase button is held back. Buying itself stays with the caller: the panel passes a
 * number of points to onRecharge and sends no request for it.
 */
import { useState } from 'react';
import { localDay } from '#/core/formats/storeTime';
import { useNow } from '#/core/screen/useNow';
import { useReading } from '#/core/screen/useReading';
import { filled } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Card, Heading } from '#/ui/Card';
import { StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, smallPrint, space } from '#/ui/theme';
import { AutonomyFigures } from './AutonomyFigures';
import { AutonomyGauge } from './AutonomyGauge';
import { AUTONOMY_WINDOWS, type AutonomyWindow, RECHARGE_HORIZONS, type RechargeHorizon } from './autonomy';
import { type AutonomyReport, type Forecast, reportFrom } from './autonomyRecords';
import { DayChips } from './DayChips';
import { MonthlyStatement } from './MonthlyStatement';
import { methodName } from './statement';
import type { StockCall } from './stockClient';
import { date, money, points } from './stockFormats';

type Props = {
  merchantId: string;
  /** What the store has now: the forecast is made anew when that is another. */
  balance: string | number;
  /** How often somebody asked whether their payment has arrived. */
  asked: number;
  /**
   * Serves the forecast here and is handed on to MonthlyStatement for its own readings.
   */
  call: StockCall;
  /** A purchase may be asked for now. */
  canBuy: boolean;
  /**
   * Takes the raw recommended number, not the formatted text shown above the button.
   */
  onRecharge(points: number): void;
};

/** How long one store's points last, what to buy, and its monthly statement. */
export function PVAutonomyPanel({ merchantId, balance, asked, call, canBuy, onRecharge }: Props) {
  // Neither this nor `horizon` belongs in the list of triggers below: both are just keys into the
  // report, days into analyses and horizon into a forecast's recharge.
  const [days, setDays] = useState<AutonomyWindow>(30);
  const [horizon, setHorizon] = useState<RechargeHorizon>(60);
  // Held here and not in MonthlyStatement, it outlives the moments when a spinner or a failure
  // takes the card's place, and also the remount that the statement's key causes on a change of
  // store.
  const [isStatementOpen, setStatementOpen] = useState(false);
  // The clock is cut down to a day before it becomes a trigger. Passing the time itself would
  // start a new reading with each tick; this way the forecast is renewed when the day turns.
  const today = localDay(new Date(useNow()));
  const {
    value: report,
    failure,
    loading,
    read,
  } = useReading({
    about: [merchantId],
    again: [balance, today, asked],
    // The last one would recommend once more what has just been bought.
    afterFailure: 'drop',
    read: async (signal) => reportFrom(await call({ action: 'autonomy', merchantId }, signal)),
  });
  // Tested before the report, so a failure replaces the whole card, purchase button included, and
  // leaves just the retry.
  if (failure) {
    return (
      <Card>
        <Failure message="Autonomia non disponibile. Controlla la connessione e riprova." onRetry={read} />
      </Card>
    );
  }
  if (!report) return <Spinner accessibilityMessage="Caricamento" />;
  // With the initial choice this is analyses[30]; pressing another chip reads another entry of the
  // same report.
  const forecast = report.analyses[days];
  if (!forecast) return null;
  // A reading under way disables the purchase, because the amount on screen may still belong to
  // the earlier balance. The statement's month is the first seven characters of the report's own
  // day, year and month, and so follows the report rather than the phone's clock.
  return (
    <Card>
      <View>
        <Heading message="Autonomia punti" />
        <Text message="Media ultimi {days} giorni" style={smallPrint} values={{ days }} />
      </View>
      <DayChips chosen={days} days={AUTONOMY_WINDOWS} onChoose={setDays} spoken="Periodo {days} giorni" />
      <AutonomyGauge forecast={forecast} />
      <Reserves forecast={forecast} />
      <AutonomyFigures forecast={forecast} />
      <Recommendation
        canBuy={canBuy && !loading}
        forecast={forecast}
        horizon={horizon}
        onHorizon={setHorizon}
        onRecharge={onRecharge}
      />
      <LastRecharges report={report} />
      <MonthlyStatement
        balance={balance}
        call={call}
        isOpen={isStatementOpen}
        key={merchantId}
        merchantId={merchantId}
        note={report.invoices?.note}
        onToggle={() => setStatementOpen(!isStatementOpen)}
        thisMonth={report.today.slice(0, 7)}
      />
    </Card>
  );
}

/** What keeps the forecast from being taken at its word. */
function Reserves({ forecast: { preliminary, historyDays, openDays, rising } }: { forecast: Forecast }) {
  // The two notes are independent and may both appear. The singular wording hangs on historyDays
  // alone: 1 day of history gives "giorno", 0 or 2 give "giorni", whatever the number of days with
  // sales.
  return (
    <>
      {preliminary ? (
        <Text
          message={
            historyDays === 1
              ? 'Storico insufficiente ({days} giorno, {open} con vendite): servono almeno 7 giorni e 3 giorni di vendite. Nessun valore è stato inventato.'
              : 'Storico insufficiente ({days} giorni, {open} con vendite): servono almeno 7 giorni e 3 giorni di vendite. Nessun valore è stato inventato.'
          }
          style={smallPrint}
          values={{ days: historyDays, open: openDays }}
        />
      ) : null}
      {rising ? (
        <Text message="Il consumo della settimana supera la media dei 90 giorni." style={styles.warning} />
      ) : null}
    </>
  );
}

/**
 * Picked from Props so that the purchase callback and its permission keep the panel's own types.
 */
type RecommendationProps = Pick<Props, 'canBuy' | 'onRecharge'> & {
  forecast: Forecast;
  horizon: RechargeHorizon;
  onHorizon(days: RechargeHorizon): void;
};

function Recommendation({ forecast, horizon, onHorizon, canBuy, onRecharge }: RecommendationProps) {
  // A horizon without an entry counts as 0, which disables the button and puts a text from
  // `unneeded` where the number would stand. With 1200 the screen shows the formatted figure and
  // the button passes on the plain 1200.
  const amount = forecast.recharge[horizon] ?? 0;
  const isStable = forecast.mode === 'stable';
  return (
    <View style={styles.part}>
      <Heading message="Ricarica consigliata" />
      <DayChips
        chosen={horizon}
        days={RECHARGE_HORIZONS}
        onChoose={onHorizon}
        spoken="Autonomia da garantire {days} giorni"
      />
      <Text message="Per garantire {days} giorni di autonomia" style={prose} values={{ days: horizon }} />
      <Text
        message={isStable || amount <= 0 ? unneeded[forecast.mode] : '{points} punti'}
        style={styles.amount}
        values={{ points: points(amount) }}
      />
      <Button
        accessibilityMessage="Acquista punti"
        disabled={!(amount > 0 && canBuy)}
        message="ACQUISTA PUNTI"
        onPress={() => onRecharge(amount)}
      />
      <Text
        message="Non compra nulla da solo: precompila la quantità nel modulo di ricarica qui sotto, dove confermi tu."
        style={smallPrint}
      />
    </View>
  );
}

/** What stands where no amount is recommended. */
const unneeded: Record<Forecast['mode'], string> = {
  stable: 'Nessuna ricarica necessaria',
  depleting: 'Già coperti dal saldo',
  empty: 'Ancora nessuna stima',
};

/**
 * Draws nothing, heading included, when there are no recharges. Otherwise it takes the first five
 * in the report's order, without sorting. The day is the first ten characters of the timestamp,
 * and the points are turned into a number before formatting.
 */
function LastRecharges({ report: { recharges } }: { report: AutonomyReport }) {
  const { t } = useAppPreferences();
  if (recharges.length === 0) return null;
  return (
    <View style={styles.part}>
      <Heading message="Ultime ricariche" />
      {recharges.slice(0, 5).map((recharge) => (
        <Text key={recharge.id} style={prose}>
          {filled(t('{date} · {points} pt · {amount} · {method}'), {
            date: date(recharge.at.slice(0, 10)),
            points: points(Number(recharge.points)),
            amount: money(recharge.totalMinor),
            method: t(methodName(recharge.method)),
          })}
        </Text>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  part: { gap: space.s, marginTop: space.s },
  warning: { color: colours.warning, fontSize: font.small, lineHeight: 19 },
  amount: { color: colours.text, fontSize: 24, fontWeight: '800' },
});
