import { type ReactNode, useState } from 'react';
import { doneButUnread } from '#/core/requests/apiError';
import { cashRequestMessage } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { doneOrFound } from '#/core/requests/mayBeDone';
import { useJustAppeared } from '#/core/screen/useJustChanged';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { counted } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { Figures } from '#/ui/Figures';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { Notice } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { colours, font, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { driverEuro } from '../../driverEuro';
import { type DriverEarnings, kilometres } from '../../earnings/driverEarnings';
import { vehicleGlyph } from '../../storeDrivers';
import { RetryBox } from '../RetryBox';
import { inOrder, markPaid, payableOf, readDriverAccount } from './driverAccount';
import { PaidRun } from './PaidRun';

export type PaidDriver = {
  userId: string;
  name: string;
  vehicle?: string | null;
  /** Where their rate is seen and changed. */
  rate: ReactNode;
};

type Props = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  driver: PaidDriver;
  /** What the driver is owed, whenever that was read. */
  onTotal(unpaidMinor: string | number): void;
};

/** What one driver is owed and was paid, and each run that it comes of. */
export function DriverPayCard({ driver, onTotal, ...account }: Props) {
  const { userId, name, vehicle, rate } = driver;
  const { value, failure, loading, read, note, unread, marking, markAll } = useDriverAccount({
    ...account,
    userId,
    onTotal,
  });
  const isOwed = payableOf(value?.history ?? []).payable.length > 0;
  const isMarked = note === marked;
  // It holds only until the driver has brought something new, and a failure until nothing is left to pay.
  const isOver = isMarked ? isOwed : !isOwed;
  return (
    <View style={styles.card}>
      <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.name}>
        {[vehicleGlyph(vehicle), name].join(' ')}
      </Written>
      {rate}
      {loading && !value ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? (
        <RetryBox message={failure === unread ? doneButUnread : cashRequestMessage(failure)} onRetry={read} />
      ) : (
        <Notice kind={isMarked ? 'good' : 'error'} message={isOver ? '' : note} />
      )}
      {value ? <Account earnings={value} marking={marking} onMarkAll={markAll} /> : null}
    </View>
  );
}

const marked = 'Segnato come pagato';

type AccountOptions = Omit<Props, 'driver'> & { userId: string };

function useDriverAccount({ userId, onTotal, ...account }: AccountOptions) {
  const { t } = useAppPreferences();
  const { busy: marking, run } = useOneAction();
  const [note, setNote] = useState('');
  /** Why the account could not be read after it was marked. */
  const [unread, setUnread] = useState<unknown>();
  const scope = { ...account, driverUserId: userId };
  const { value, failure, loading, read, refresh } = useReading({
    about: [account.origin, account.actorId, account.merchantId, userId],
    async read(signal) {
      const earnings = await readDriverAccount(scope, signal);
      if (!signal.aborted) onTotal(earnings.all.unpaidMinor);
      return earnings;
    },
    onReturn: 60_000,
    whenSilent: 'tell',
  });

  const markAll = () =>
    run(async (leaving) => {
      setNote('');
      const { payable } = payableOf(value?.history ?? []);
      const outcome = await doneOrFound(
        markPaid(scope, payable),
        () => readDriverAccount(scope, leaving),
        ({ history }) => !payable.some(({ id }) => history.some((run) => run.id === id && !run.paid)),
      ).then(() => marked, cashRequestMessage);
      setNote(outcome);
      if (!leaving.aborted) {
        const ended = await refresh();
        setUnread(outcome === marked ? ended.failure : undefined);
      } else if (outcome !== marked) tellElsewhere(account.getToken, t, 'Pagamenti Driver', outcome);
    });

  return { value, failure, loading, read, marking, markAll, note, unread };
}

type AccountProps = { earnings: DriverEarnings; marking: boolean; onMarkAll(): void };

function Account({ earnings: { all, history }, marking, onMarkAll }: AccountProps) {
  const { t } = useAppPreferences();
  const [open, setOpen] = useState<string>();
  // It moves the drivers below it away from under a finger, and what is marked stays so.
  const isNew = useJustAppeared();
  const { payable, paidCount, meters, bonus } = payableOf(history);
  const unknown = String(all.unknownPayoutCount);
  return (
    <>
      <Figures
        figures={[
          {
            caption: 'Da pagare ({count})',
            values: { count: payable.length },
            value: driverEuro(all.unpaidMinor),
            colour: colours.danger,
          },
          {
            caption: 'Già pagato ({count})',
            values: { count: paidCount },
            value: driverEuro(all.paidMinor),
            colour: colours.good,
          },
        ]}
        ground="box"
        isFixed
      />
      {meters > 0 ? (
        <Text
          message="{km} km da pagare (andata e ritorno)"
          style={smallPrint}
          values={{ km: kilometres(meters) }}
        />
      ) : null}
      {unknown === '0' ? null : (
        <Written maxFontSizeMultiplier={1} style={styles.unknown}>
          {counted(t, '{count} compensi da riconciliare, esclusi dagli importi noti.', Number(unknown))}
        </Written>
      )}
      {bonus > 0 ? (
        <View style={styles.bonus}>
          <Text message="Bonus velocità pronto" style={styles.bonusText} />
          <Text style={styles.bonusText}>{`+${bonus} NB`}</Text>
        </View>
      ) : null}
      {payable.length > 0 ? (
        <Button
          busy={marking}
          disabled={isNew}
          icon="CheckCircle"
          message="Segna tutto come pagato"
          onPress={onMarkAll}
        />
      ) : null}
      {history.length > 0 ? <Text message="CONTO PER CONSEGNA" style={styles.label} /> : null}
      {inOrder(history).map((run) => (
        <PaidRun
          isOpen={open === run.id}
          key={run.id}
          onPress={() => setOpen(open === run.id ? undefined : run.id)}
          run={run}
        />
      ))}
    </>
  );
}

const styles = StyleSheet.create({
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.m, padding: space.m },
  name: { color: colours.text, fontSize: font.strong, fontWeight: '800' },
  unknown: { color: colours.warning, fontSize: font.small, lineHeight: 19 },
  bonus: { flexDirection: 'row', justifyContent: 'space-between' },
  bonusText: { color: colours.gold, fontSize: font.body, fontWeight: '700' },
  label: { color: colours.muted, fontSize: font.tiny, fontWeight: '800', letterSpacing: 0.8 },
});
