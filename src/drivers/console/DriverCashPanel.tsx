import { useRef, useState } from 'react';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { newChatKey } from '#/core/requests/requestKey';
import { useOneAction } from '#/core/screen/useOneAction';
import { useReading } from '#/core/screen/useReading';
import { filled, type Translate } from '#/i18n/filled';
import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { StyleSheet, View } from '#/ui/kit';
import { Text } from '#/ui/maps/FixedText';
import { backLevel, useNativeBack } from '#/ui/NativeBack';
import { Notice } from '#/ui/Notice';
import { SectionHead } from '#/ui/SectionHead';
import { ShellIcon } from '#/ui/ShellIcon';
import { Spinner } from '#/ui/Spinner';
import { tellElsewhere } from '#/ui/tellElsewhere';
import { colours, font, prose, radius, smallPrint, space } from '#/ui/theme';
import { Written } from '#/ui/Written';
import { driverEuro } from '../driverEuro';
import type { DriverLocationScope } from '../driverPositions';
import { num } from '../runs/deliveries';
import {
  type CashSettlement,
  cashError,
  cashSettle,
  cashSummary,
  type DriverCashBalance,
} from './driverCash';
import { RetryBox } from './RetryBox';

type Props = { scope: DriverLocationScope; merchantId: string; onClose(): void };

/** The cash that each driver brings back to the till. */
export function DriverCashPanel({ scope, merchantId, onClose }: Props) {
  useNativeBack(true, onClose, backLevel.panel);
  const { t } = useAppPreferences();
  const [note, setNote] = useState('');
  /** Sent without an answer: what was said of it holds until a reading shows that it has come in. */
  const [unsure, setUnsure] = useState<DriverCashBalance>();
  const [armed, arm] = useState<string>();
  const keys = useRef(new Map<string, string>());
  const { value, failure, loading, read, refresh, change } = useReading({
    about: [scope.origin, scope.actorId, merchantId],
    read: () => cashSummary(scope, merchantId),
    onReturn: 60_000,
  });
  const isFound = unsure && value && isClosed(unsure, balanceOf(value, unsure));

  async function latest(balance: DriverCashBalance) {
    const balances = await cashSummary(scope, merchantId);
    change(() => balances);
    return balanceOf(balances, balance);
  }

  /**
   * The till closes with all that the driver has, so what they have taken since must be seen first. The same cash goes
   * out under the same key: it is counted once, however often it is confirmed.
   */
  async function receive(balance: DriverCashBalance): Promise<CashSettlement> {
    const seen = asSeen(balance);
    const known = keys.current.get(seen);
    const now = await latest(balance);
    if (known && isClosed(balance, now)) return closed(balance, now);
    // A colleague was faster.
    if (!now || !num(now.collectedMinor)) return { settledCount: 0, settledMinor: '0' };
    if (asSeen(now) !== seen) throw new Error('AMOUNT_CHANGED');
    const requestKey = known ?? newChatKey();
    keys.current.set(seen, requestKey);
    try {
      return await cashSettle(scope, merchantId, balance.userId, requestKey);
    } catch (failure) {
      const after = mayBeDone(failure) ? await latest(balance).catch(() => balance) : balance;
      if (!isClosed(balance, after)) throw failure;
      return closed(balance, after);
    }
  }

  async function settle(balance: DriverCashBalance, leaving: AbortSignal) {
    const seen = asSeen(balance);
    arm(undefined);
    setNote('');
    setUnsure(undefined);
    try {
      setNote(settledText(await receive(balance), balance.name, t));
      keys.current.delete(seen);
      if (leaving.aborted) return;
      // Also when it can't be read again just now: the cash has been counted.
      change((known) => known.map((one) => (asSeen(one) === seen ? { ...one, collectedMinor: '0' } : one)));
      await refresh();
    } catch (problem) {
      setNote(cashError(problem));
      if (keys.current.has(seen)) setUnsure(balance);
      if (leaving.aborted) tellElsewhere(scope.getToken, t, 'Cassa contanti', cashError(problem));
    }
  }

  return (
    <View style={styles.screen}>
      <SectionHead icon="Wallet" onBack={onClose} title="Cassa contanti driver (oggi)" />
      {loading ? <Spinner accessibilityMessage="Caricamento" /> : null}
      {failure ? <RetryBox message={cashError(failure)} onRetry={read} /> : null}
      <Notice kind="info" message={failure || isFound ? '' : note} />
      {value?.length === 0 ? <Text message="Nessun contante da riportare in cassa." style={prose} /> : null}
      {value?.map((balance) => (
        <DriverCash
          balance={balance}
          isArmed={armed === asSeen(balance)}
          key={balance.userId}
          onArm={() => arm(asSeen(balance))}
          onSettle={(leaving) => settle(balance, leaving)}
        />
      ))}
    </View>
  );
}

const balanceOf = (balances: DriverCashBalance[], { userId }: DriverCashBalance) =>
  balances.find((balance) => balance.userId === userId);

/** A driver's cash as it was read: what is asked and sent about it counts for no other amount. */
const asSeen = ({ userId, collectedMinor, settledTodayMinor }: DriverCashBalance) =>
  [userId, collectedMinor, settledTodayMinor].join(' ');

/** What has come in today since the driver's cash was read as it was before. */
const broughtSince = (before: DriverCashBalance, now?: DriverCashBalance) =>
  (num(now?.settledTodayMinor) ?? 0) - (num(before.settledTodayMinor) ?? 0);

/** Whether the driver has brought that cash since: they hold less, or more has come in today. */
function isClosed(before: DriverCashBalance, now?: DriverCashBalance): boolean {
  const held = num(now?.collectedMinor) ?? 0;
  return held < (num(before.collectedMinor) ?? 0) || broughtSince(before, now) > 0;
}

/** With what they took until the last moment. After midnight, today's sum begins anew. */
function closed(before: DriverCashBalance, now?: DriverCashBalance): CashSettlement {
  const brought = broughtSince(before, now);
  return { settledCount: 1, settledMinor: String(brought > 0 ? brought : before.collectedMinor) };
}

function settledText({ settledCount, settledMinor }: CashSettlement, name: string, t: Translate): string {
  if (!settledCount) return 'Nessun contante da chiudere.';
  return filled(t('Cassa chiusa — {amount} da {name}.'), { amount: driverEuro(settledMinor), name });
}

type CashProps = {
  balance: DriverCashBalance;
  /** One press asks, the next one means it. */
  isArmed: boolean;
  onArm(): void;
  onSettle(leaving: AbortSignal): Promise<void>;
};

function DriverCash({ balance, isArmed, onArm, onSettle }: CashProps) {
  const { t } = useAppPreferences();
  const { busy, run } = useOneAction();
  const { name, pendingMinor, collectedMinor, settledTodayMinor } = balance;
  const amount = driverEuro(collectedMinor);
  return (
    <View style={styles.card}>
      <View style={styles.head}>
        <ShellIcon color={colours.muted} name="Bike" size={20} />
        <Written maxFontSizeMultiplier={1} numberOfLines={1} style={styles.name}>
          {name ?? ''}
        </Written>
        {num(pendingMinor) ? (
          <Text
            message="da incassare {amount}"
            style={smallPrint}
            values={{ amount: driverEuro(pendingMinor) }}
          />
        ) : null}
      </View>
      <Text message="Da riportare in cassa" style={smallPrint} />
      <Text style={styles.amount}>{amount}</Text>
      {num(settledTodayMinor) ? (
        <Text
          message="✓ {amount} già rientrati"
          style={styles.settled}
          values={{ amount: driverEuro(settledTodayMinor) }}
        />
      ) : null}
      <Button
        busy={busy}
        disabled={!num(collectedMinor)}
        kind={isArmed ? 'danger' : 'main'}
        message={isArmed ? filled(t('Conferma: ricevuti {amount}'), { amount }) : 'Ricevuto'}
        onPress={isArmed ? () => void run(onSettle) : onArm}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  screen: { gap: space.m },
  card: { backgroundColor: colours.card, borderRadius: radius.large, gap: space.xs, padding: space.l },
  head: { alignItems: 'center', flexDirection: 'row', gap: space.s, marginBottom: space.xs },
  name: { color: colours.text, flex: 1, fontSize: font.strong, fontWeight: '800' },
  amount: { color: colours.text, fontSize: font.hero, fontWeight: '800' },
  settled: { color: colours.good, fontSize: font.body, fontWeight: '600', marginBottom: space.xs },
});
