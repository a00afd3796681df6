/*
 * Sums up a driver's or a whole store's earnings above the list of runs: today's amount with what
 * it is made of, then the unpaid and the weekly amounts. Managers also see whose earnings these
 * are, and a warning appears when some payouts are unknown. The sentences with a number go through
 * `Counted`, which hands the translated wording and the count to `counted`. The amounts are shown
 * as the reply gives them; nothing is added up here.
 */
import { decimalEuros } from '#/core/formats/money';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Figures } from '#/ui/Figures';
import { StyleSheet, type TextProps, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { driverEuro } from '../driverEuro';
import { type DriverEarnings, kilometres } from './driverEarnings';

/** Whose earnings they are, and what today, this week and the unpaid runs come to. */
export function EarningsTotals({ earnings }: { earnings: DriverEarnings }) {
  const { canManage, driverUserId, activeDeliveries, today, week, all } = earnings;
  // The count may come as 0 or as '0'; made a text, both compare equal to '0' and hide the
  // warning.
  const unknown = String(all.unknownPayoutCount);
  // Without `driverUserId` the wording has no {driver} in it, so the empty value passed for it is
  // never shown.
  return (
    <>
      {canManage ? (
        <Counted
          count={activeDeliveries}
          message={
            driverUserId
              ? 'Account ZEFO: {driver} · {count} consegne attive'
              : 'Tutti i driver del PV · {count} consegne attive'
          }
          style={smallPrint}
          values={{ driver: driverUserId ?? '' }}
        />
      ) : null}
      <View style={styles.day}>
        <Text message="Guadagno di oggi" style={styles.dayLabel} />
        <Text style={styles.dayAmount}>{driverEuro(today.earningsMinor)}</Text>
        <PayLine earnings={earnings} />
      </View>
      <Figures
        figures={[
          { caption: 'Da ricevere', value: driverEuro(all.unpaidMinor), colour: colours.danger },
          { caption: 'Questa settimana', value: driverEuro(week.earningsMinor) },
        ]}
        isFixed
      />
      {unknown === '0' ? null : (
        <Counted
          count={unknown}
          message="{count} compensi da riconciliare, esclusi dagli importi noti."
          style={styles.warning}
        />
      )}
    </>
  );
}

type CountedProps = Pick<TextProps, 'style' | 'values'> & { message: string; count: string | number };

/**
 * Takes the count as digits too and makes it a number before the wording is chosen.
 */
function Counted({ message, count, values, style }: CountedProps) {
  const { t } = useAppPreferences();
  return (
    <Written maxFontSizeMultiplier={1} style={style}>
      {counted(t, message, Number(count), values)}
    </Written>
  );
}

/** What today's earnings come of. */
function PayLine({ earnings: { payMode, rateMinor, today } }: { earnings: DriverEarnings }) {
  const isByWay = payMode === 'per_km';
  // Without a rate only the deliveries are told; with one, the wording follows what is paid for,
  // the way or each delivery.
  const message =
    rateMinor == null
      ? '{count} consegne'
      : isByWay
        ? '{km} km A/R × €{rate}/km'
        : '{count} consegne × €{rate}';
  // `roundTripMeters` already covers both ways and must not be doubled: 12400 reads 12.4. The rate
  // of 0 only fills a gap, as the wording for a missing rate doesn't mention it.
  const values = {
    km: kilometres(today.roundTripMeters),
    rate: decimalEuros(rateMinor ?? 0),
  };
  return <Counted count={today.deliveries} message={message} style={styles.dayLabel} values={values} />;
}

const styles = StyleSheet.create({
  day: {
    alignItems: 'center',
    backgroundColor: '#9f1239',
    borderRadius: radius.large,
    gap: 2,
    padding: space.l,
  },
  dayLabel: { color: '#ffe4e6', fontSize: font.body, fontWeight: '600', textAlign: 'center' },
  dayAmount: { color: '#fff', fontSize: 36, fontWeight: '900' },
  warning: { color: colours.warning, fontSize: font.small, lineHeight: 19 },
});
