/*
 * Draws one shift as a card: who worked and when, the amount, the five stars, and buttons for the
 * details and for recording the payment. The row decides nothing about money or permission; it
 * reads the flags on the record and passes each press to its parent through callbacks. The one
 * thing it remembers is whether its details are open. Small functions below turn missing figures
 * into words or a dash, so that an unknown value is not taken for zero.
 */
import { useState } from 'react';
import { numberFormatter } from '#/core/formats/formatter';
import { money } from '#/core/formats/money';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Pressable, StyleSheet, Text, View } from '#/ui/kit';
import { colours } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { teamButtons, teamStyles } from '../teamStyles';
import { payrollDate, payrollMoney } from './payrollFormats';
import type { PayrollRow } from './payrollRecords';

/**
 * The parent's disabled shuts what would change something: the tick box, the stars and the payment
 * button. The details can be opened all the same. Stars given to onReview run from 1 to 5.
 */
type Props = {
  row: PayrollRow;
  locale: string;
  disabled: boolean;
  selected: boolean;
  onSelect(): void;
  onPay(): void;
  onReview(stars: number): void;
};

/** One closed shift, with what can be done about it. */
export function EmployeePayrollRow({ row, locale, disabled, selected, ...on }: Props) {
  // A shift that cannot be marked as paid has no tick box, but while unpaid it keeps its payment
  // button, greyed out. A missing amount and an incomplete shift are told separately, so both
  // warnings may stand together.
  const { t } = useAppPreferences();
  // Lives with this mounted row, so the details are closed again if the row is taken off the
  // screen and built anew.
  const [isOpen, setOpen] = useState(false);
  // An empty name falls back as well as a missing one. The result also goes into the spoken
  // labels, which tell apart buttons that look the same on every card.
  const name = row.displayName || t('Dipendente');
  return (
    <View style={[teamStyles.card, styles.row]}>
      <View style={teamStyles.person}>
        {row.paid || !row.canMarkPaid ? null : (
          <Pressable
            accessibilityLabel={`${t('Seleziona')} ${name}`}
            accessibilityRole="checkbox"
            accessibilityState={{ checked: selected, disabled }}
            disabled={disabled}
            onPress={on.onSelect}
            style={[styles.tick, disabled && teamStyles.disabled]}
          >
            <Text style={teamStyles.title}>{selected ? '☑' : '☐'}</Text>
          </Pressable>
        )}
        <Worker locale={locale} name={name} row={row} />
        <View style={styles.pay}>
          <Text style={teamStyles.name}>{payrollMoney(row.amountMinor, locale)}</Text>
          <Text
            message={row.paid ? 'Pagato' : 'Da pagare'}
            style={[teamStyles.detail, { color: row.paid ? colours.good : colours.accentText }]}
          />
        </View>
      </View>
      <Rating disabled={disabled || !row.canReview} name={name} onReview={on.onReview} row={row} />
      {row.amountMinor === null ? (
        <Text message="Compenso non disponibile. Non equivale a zero." style={teamStyles.warning} />
      ) : null}
      {row.blockedReason === 'PAYROLL_INVALID_SHIFT' ? (
        <Text message="Dati del turno incompleti: operazioni non disponibili." style={teamStyles.warning} />
      ) : null}
      {isOpen ? <Detail locale={locale} row={row} /> : null}
      <View style={teamStyles.row}>
        <Button
          accessibilityLabel={`${t('Dettaglio')} ${name}`}
          kind="secondary"
          look={teamButtons}
          message={isOpen ? 'Nascondi dettaglio' : 'Dettaglio'}
          onPress={() => setOpen(!isOpen)}
        />
        {row.paid ? null : (
          <Button
            accessibilityLabel={`${t('Segna pagato')} ${name}`}
            disabled={disabled || !row.canMarkPaid}
            kind="approve"
            look={teamButtons}
            message="Segna pagato"
            onPress={on.onPay}
          />
        )}
      </View>
    </View>
  );
}

function Worker({ row, locale, name }: Pick<Props, 'row' | 'locale'> & { name: string }) {
  const { t } = useAppPreferences();
  // Remarks that do not apply are empty strings and are filtered out before joining, so no
  // separator is left hanging. An imported shift of an inactive employee with a linked profile
  // gives "Importato · Profilo non attivo". Any source but the native one reads as imported.
  const about = [
    row.provenance === 'zefo_native' ? 'ZEFO' : t('Importato'),
    row.employeeActive ? '' : t('Profilo non attivo'),
    row.employee.profileId ? '' : t('Profilo storico non collegato'),
  ];
  return (
    <View style={styles.worker}>
      <Written style={teamStyles.name}>{name}</Written>
      <Text style={teamStyles.detail}>{payrollDate(row.clockIn, locale)}</Text>
      <Text style={teamStyles.small}>{about.filter(Boolean).join(' · ')}</Text>
    </View>
  );
}

type RatingProps = Pick<Props, 'row' | 'disabled' | 'onReview'> & { name: string };

/**
 * The stars are filled up to the saved rating, but only the one equal to it is announced as
 * selected: with 3 saved, three are drawn full and the third alone is selected. Pressing a star
 * reports it at once, and the drawing changes only when a new row comes in.
 */
function Rating({ row, name, disabled, onReview }: RatingProps) {
  const { t } = useAppPreferences();
  const saved = row.payrollReview.stars;
  // The wording for a shift without a rating, replaced below when there is one.
  let standing = row.paid
    ? t('Nessuna valutazione PV salvata')
    : t('In attesa della tua valutazione · scegli le stelle');
  // Null means not rated. With 4 saved on an unpaid shift the line reads "4/5 stelle · valutazione
  // PV salvata, modificabile fino al pagamento"; once paid, it ends in "bloccata".
  if (saved !== null) {
    const lasting = row.paid
      ? 'valutazione PV salvata, bloccata'
      : 'valutazione PV salvata, modificabile fino al pagamento';
    standing = `${saved}/5 ${t('stelle')} · ${t(lasting)}`;
  }
  return (
    <View>
      <Text message="Valutazione del turno · PV" style={teamStyles.sectionTitle} />
      <View style={styles.stars}>
        {[1, 2, 3, 4, 5].map((star) => (
          <Pressable
            accessibilityLabel={`${t('Valuta')} ${name} ${star}/5`}
            accessibilityRole="button"
            accessibilityState={{ disabled, selected: star === saved }}
            disabled={disabled}
            key={star}
            onPress={() => onReview(star)}
            style={[styles.star, disabled && teamStyles.disabled]}
          >
            <Text style={styles.starText}>{star <= (saved ?? 0) ? '★' : '☆'}</Text>
          </Pressable>
        ))}
      </View>
      <Text style={teamStyles.small}>{standing}</Text>
      <PastReward reward={row.reward} />
    </View>
  );
}

/**
 * Stars and points may be missing independently. With both missing nothing is drawn; with 4 stars
 * and no points it says "4/5 stelle · NB non registrati". Zero points are a known value and read
 * "+0 NB".
 */
function PastReward({ reward: { stars, points } }: Pick<PayrollRow, 'reward'>) {
  const { t } = useAppPreferences();
  if (stars === null && points === null) return null;
  const rated = stars === null ? t('stelle non registrate') : `${stars}/5 ${t('stelle')}`;
  const granted = points === null ? t('NB non registrati') : `+${points} NB`;
  const reward = `${rated} · ${granted}`;
  return <Text message="Premio NB storico: {reward}" style={teamStyles.small} values={{ reward }} />;
}

const shortNumber = numberFormatter({ maximumFractionDigits: 2 });

/** Rounded first: 479.998 minutes are 8 hours, and not 7 hours and 60 minutes. */
function hours(exact: number): string {
  // Hours and remaining minutes are both taken from the one rounded figure, so they cannot
  // disagree. 125.5 minutes give 2 hours and 5.5 minutes.
  const minutes = Math.round(exact * 100) / 100;
  return `${Math.floor(minutes / 60)}h ${shortNumber(minutes % 60)}m`;
}

/** What an hour came to; nobody knows it where the time or the amount is missing. */
function rate({ durationMinutes, amountMinor }: PayrollRow): string {
  // Number(null) is 0, so a missing duration fails the test for more than zero, which also
  // prevents a division by zero. A missing amount would turn into a real 0 in the same way, hence
  // its own test for null. Amounts too large to be exact as a number give a dash too. For 4000
  // cents over 480 minutes, money receives 4000 × 60 / 480 = 500.
  const minutes = Number(durationMinutes);
  const cents = Number(amountMinor);
  const isKnown = minutes > 0 && amountMinor !== null && Number.isSafeInteger(cents);
  return isKnown ? `${money((cents * 60) / minutes)}/h` : '—';
}

function Detail({ row, locale }: Pick<Props, 'row' | 'locale'>) {
  const { t } = useAppPreferences();
  const { durationMinutes, plannedClockIn, paymentOrigin } = row;
  const date = (instant: string | null) => payrollDate(instant, locale);
  // Read only for paid shifts; whatever is not marked as coming from the source counts as recorded
  // here.
  const recorded = paymentOrigin === 'source' ? 'Registrazione importata' : 'Registrazione ZEFO';
  // Lines that do not apply are null and fall out in the filter. The cast holds because every
  // other entry is written as a name and a value, and the names differ, since they serve as keys.
  // A duration of zero shows as "0h 0m" while the rate beside it is a dash.
  const lines = [
    ['Entrata / uscita', `${date(row.clockIn)} / ${date(row.clockOut)}`],
    plannedClockIn ? ['Entrata pianificata', date(plannedClockIn)] : null,
    ['Ore lavorate', durationMinutes === null ? '—' : hours(Number(durationMinutes))],
    ['Tariffa media del turno', rate(row)],
    row.paid ? ['Pagamento registrato', `${date(row.paidAt)} · ${t(recorded)}`] : null,
  ].filter((line) => line !== null) as [string, string][];
  return (
    <View style={styles.detail}>
      {lines.map(([name, value]) => (
        <View key={name}>
          <Text message={name} style={teamStyles.detail} />
          <Text style={teamStyles.text}>{value}</Text>
        </View>
      ))}
    </View>
  );
}

/**
 * Each star has a 44 by 44 area to press around a glyph of 26. The negative margin takes back the
 * empty space before the first one, so the stars line up roughly with the text.
 */
const styles = StyleSheet.create({
  row: { marginBottom: 12 },
  tick: { alignItems: 'center', justifyContent: 'center', minHeight: 44, minWidth: 32 },
  worker: { flex: 1, gap: 2 },
  pay: { alignItems: 'flex-end', gap: 2 },
  stars: { flexDirection: 'row', marginLeft: -10 },
  star: { alignItems: 'center', height: 44, justifyContent: 'center', width: 44 },
  starText: { color: colours.gold, fontSize: 26 },
  detail: { gap: 8 },
});
