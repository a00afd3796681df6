/*
 * Shows a store's points month by month in a part that folds open, and offers the same statement
 * for export. MonthlyStatement holds the chosen month and the outcome of the last export, MonthRow
 * changes the month, and Month reads it and hands the checked reply to Movements, Recharges and
 * Exports. Nothing is read while the part is closed, because Month exists only when it is open.
 * The screen and both exports draw on one and the same reply, so they can't differ in their data.
 */
import { useState } from 'react';
import { monthNames } from '#/core/formats/monthNames';
import { useReading } from '#/core/screen/useReading';
import { useAppPreferences } from '#/ui/AppPreferences';
import { IconButton } from '#/ui/IconButton';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Exports } from '../Exports';
import { type PointsStatement, pointsStatement, statementCsv, statementHtml } from './statement';
import type { StockCall } from './stockClient';
import { date, money, points, shiftMonth, signed } from './stockFormats';
import { sound } from './stockRecords';

type Props = {
  merchantId: string;
  /** What the store has now: with another the month has moved on too. */
  balance: string | number;
  call: StockCall;
  /** The store's own month, "YYYY-MM": there is none after it. */
  thisMonth: string;
  /** Where the invoices are. */
  note?: string;
  /**
   * The parent owns this state: a press only calls onToggle, and nothing opens until the parent
   * passes a new isOpen.
   */
  isOpen: boolean;
  onToggle(): void;
};

/** What moved a store's points in a month: to read, for a spreadsheet and on paper. */
export function MonthlyStatement({ isOpen, onToggle, ...statement }: Props) {
  const { thisMonth } = statement;
  // thisMonth is only the starting point. The chosen month lives here and not in MonthRow, so it
  // survives closing and opening again, and it stays put should thisMonth move on later.
  const [month, setMonth] = useState(thisMonth);
  // Kept above Month for the same reason: closing the part removes Month and Exports, but not the
  // note about what became of an export.
  const [exported, setExported] = useState('');
  return (
    <View style={styles.part}>
      <Pressable
        accessibilityMessage="Rendiconto mensile"
        accessibilityRole="button"
        accessibilityState={{ expanded: isOpen }}
        onPress={onToggle}
        style={styles.head}
      >
        <Text message="Rendiconto mensile" style={styles.title} />
        <Text message={isOpen ? 'Chiudi' : 'Apri'} style={styles.toggle} />
      </Pressable>
      {isOpen ? (
        <>
          <MonthRow month={month} onMonth={setMonth} thisMonth={thisMonth} />
          <Month {...statement} exported={exported} month={month} onExported={setExported} />
        </>
      ) : null}
    </View>
  );
}

type MonthRowProps = { month: string; thisMonth: string; onMonth(month: string): void };

function MonthRow({ month, thisMonth, onMonth }: MonthRowProps) {
  const { t } = useAppPreferences();
  // Characters 5 and 6 of "YYYY-MM" are the month: "03" becomes 3, then index 2, the third name.
  // An index outside the list gives an empty name, and only the year is shown. The name is
  // translated before its first letter is made a capital.
  const name = t(monthNames[Number(month.slice(5, 7)) - 1] ?? '');
  // Months are compared as text, which works because the year comes first and the month has two
  // digits: "09" sorts before "10". The way forward ends at thisMonth; the way back has no limit
  // here.
  return (
    <View style={styles.months}>
      <IconButton
        icon="ChevronLeft"
        message="Mese precedente"
        onPress={() => onMonth(shiftMonth(month, -1))}
      />
      <Text style={styles.month}>
        {`${name.charAt(0).toUpperCase()}${name.slice(1)} ${month.slice(0, 4)}`}
      </Text>
      <IconButton
        disabled={month >= thisMonth}
        icon="ChevronRight"
        message="Mese successivo"
        onPress={() => onMonth(shiftMonth(month, 1))}
      />
    </View>
  );
}

type MonthProps = Pick<Props, 'merchantId' | 'balance' | 'call' | 'note'> & {
  month: string;
  exported: string;
  onExported(outcome: string): void;
};

function Month({ merchantId, balance, call, month, note, exported, onExported }: MonthProps) {
  // Store and month say which statement this is. The balance is no part of the request: it is
  // there so that a change in the store's points has the same month read again.
  const {
    value: statement,
    failure,
    read,
  } = useReading({
    about: [merchantId, month],
    again: [balance],
    read: async (signal) => {
      const reply = await call({ action: 'autonomy_statement', merchantId, month }, signal);
      // The reply is checked against pointsStatement here, so the components below can use its
      // fields without looking again.
      return sound(pointsStatement, reply);
    },
  });
  // Failure is looked at before the statement, so a failed reading shows the way to try again and
  // not the spinner.
  if (failure) return <Failure message="Rendiconto non disponibile. Riprova." onRetry={read} />;
  if (!statement) return <Spinner accessibilityMessage="Caricamento" />;

  // The exports are passed as functions, so neither text is built just by drawing the month. The
  // title takes its month from the statement itself and so names what the export really holds.
  return (
    <>
      <Movements statement={statement} />
      <Recharges statement={statement} />
      {note ? <Text message={note} style={smallPrint} /> : null}
      <Exports
        csv={() => statementCsv(statement)}
        html={() => statementHtml(statement)}
        note={exported}
        onNote={onExported}
        shared="📊 Rendiconto CSV pronto."
        title={`Rendiconto punti ${statement.month}`}
      />
    </>
  );
}

/**
 * Nothing is added up here: both balances and all totals are shown as the service gave them, so
 * the closing balance isn't a check on the lines above it.
 */
function Movements({ statement }: { statement: PointsStatement }) {
  const { openingBalance, totals, closingBalance } = statement;
  const { purchased, issued, recovered, burned, decay, other } = totals;
  // Each message is both the text to translate and the key of its line, so no two may be alike.
  // Most signs are part of the message, as the direction is fixed; other movements can go either
  // way, so signed writes theirs, and the line is left out at 0.
  const lines: [message: string, value: string][] = [
    ['Saldo iniziale: {points} pt', points(openingBalance)],
    ['Acquistati: +{points} pt', points(purchased)],
    ['Erogati ai player: −{points} pt', points(issued)],
    ['Recuperati (65%): +{points} pt', points(recovered)],
    ['Bruciati (35% dei punti spesi): {points} pt', points(burned)],
    ['Decadimento stock: −{points} pt', points(decay)],
    ...(other ? [['Altri movimenti: {points} pt', signed(other)] as [string, string]] : []),
  ];
  return (
    <View style={styles.lines}>
      {lines.map(([message, value]) => (
        <Text key={message} message={message} style={prose} values={{ points: value }} />
      ))}
      <Text
        message="Saldo finale: {points} pt"
        style={styles.closing}
        values={{ points: points(closingBalance) }}
      />
    </View>
  );
}

/**
 * The first ten characters of at are its day, "YYYY-MM-DD", taken as they stand with no change of
 * time zone. Net, VAT and total each come from the reply, so the total isn't worked out from the
 * other two. The id is the key because two recharges may share day and amount.
 */
function Recharges({ statement: { recharges } }: { statement: PointsStatement }) {
  return (
    <View style={styles.lines}>
      <Text accessibilityRole="header" message="Ricariche del mese · costo in euro" style={styles.closing} />
      {recharges.length === 0 ? <Text message="Nessuna ricarica nel mese." style={prose} /> : null}
      {recharges.map((recharge) => (
        <Text
          key={recharge.id}
          message="{date} · {points} pt · netto {net} + IVA {vat} = {total}"
          style={prose}
          values={{
            date: date(recharge.at.slice(0, 10)),
            points: points(Number(recharge.points)),
            net: money(recharge.netMinor),
            vat: money(recharge.vatMinor),
            total: money(recharge.totalMinor),
          }}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  part: { gap: space.m, marginTop: space.s },
  head: { alignItems: 'center', flexDirection: 'row', justifyContent: 'space-between', minHeight: 44 },
  title: { color: colours.text, fontSize: font.title, fontWeight: '700' },
  toggle: { color: colours.accentText, fontSize: font.body, fontWeight: '700' },
  months: {
    alignItems: 'center',
    backgroundColor: colours.raised,
    borderRadius: radius.medium,
    flexDirection: 'row',
    justifyContent: 'space-between',
  },
  month: { color: colours.text, fontSize: font.body, fontWeight: '700' },
  lines: { gap: space.xs },
  closing: { color: colours.text, fontSize: font.body, fontWeight: '800', lineHeight: 22 },
});
