import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { AppState } from 'react-native';
import { appLocale } from '#/core/formats/locale';
import { onMoneyPush } from '#/core/pushes/foregroundPushes';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { earningKinds } from '#/wallet/movementSums';
import { nbValue, sumOf } from '#/wallet/points';
import { readWalletPulse, type WalletPulse } from '#/wallet/walletService';
import { playChaChing } from '../chaChing';
import { noPulse, type PulseSignal } from './LivePulseBox';
import {
  freshMovementIds,
  isEarningMovement,
  levelsOfCommissions,
  moveDirection,
  PULSE_INTERVAL_MS,
  type Readings,
  readingsBefore,
  readingsOf,
  shouldPoll,
} from './pulse';
import { useLevelLights } from './useLevelLights';

/** What has just been earned, and on which of the two boxes it shows. */
export type Gain = { text: string; side: 'commission' | 'cashback' };

const gainMs = 2_400;

type Signals = Record<keyof Readings, PulseSignal>;
const atRest: Signals = { total: noPulse, commission: noPulse, cashback: noPulse };

/** When the answer on screen came, and how late it is now. As long as answers come, it is this one. */
type Age = { readAt: number; now: number };
const fresh: Age = { readAt: 0, now: 0 };

/** Today's earnings, kept up to date; whatever comes in is shown, lit and heard. */
export function usePulse(origin: string, getToken: GetToken, initial?: WalletPulse) {
  const [signals, setSignals] = useState(atRest);
  const [gain, setGain] = useState<Gain | null>(null);
  const [age, setAge] = useState(fresh);
  const [openedAt] = useState(Date.now);
  const lastSuccess = useRef(initial ? openedAt : 0);
  const { lights, light } = useLevelLights();

  const { value, failure, refresh } = useReading<WalletPulse>({
    about: [origin, getToken],
    initial,
    read: async (signal, before) => {
      const answer = await readWalletPulse(origin, getToken, signal);
      if (!signal.aborted) {
        lastSuccess.current = Date.now();
        setAge(fresh);
        if (before) announce(before, answer);
      }
      return answer;
    },
    onReturn: PULSE_INTERVAL_MS - 500,
    on: (again) =>
      onMoneyPush((level) => {
        if (level) light([level]);
        again();
      }),
    whenSilent: 'tell',
  });

  function announce(before: WalletPulse, answer: WalletPulse) {
    setSignals((last) => moved(last, readingsBefore(before, answer), readingsOf(answer)));

    const { items } = answer.wallet;
    const fresh = new Set(freshMovementIds(new Set(before.wallet.items.map(({ id }) => id)), items));
    const earned = items.filter(
      (movement) => fresh.has(movement.id) && isEarningMovement(movement, earningKinds),
    );
    if (earned.length === 0) return;
    const levels = levelsOfCommissions(earned);
    const sum = sumOf(earned.map(({ points }) => BigInt(points)));
    setGain({ text: nbValue(sum, appLocale()), side: levels.length > 0 ? 'commission' : 'cashback' });
    playChaChing(levels);
    light(levels);
  }

  const tick = useEffectEvent(() => {
    const now = Date.now();
    if (now - lastSuccess.current >= 60_000) setAge({ readAt: lastSuccess.current, now });
    if (shouldPoll(AppState.currentState, lastSuccess.current)) void refresh();
  });
  useEffect(() => {
    const timer = setInterval(() => tick(), PULSE_INTERVAL_MS);
    return () => clearInterval(timer);
  }, []);

  useEffect(() => {
    if (!gain) return;
    const timer = setTimeout(() => setGain(null), gainMs);
    return () => clearTimeout(timer);
  }, [gain]);

  return { pulse: value, failure, signals, gain, lights, age };
}

/** A figure that stood still keeps its signal. */
function moved(signals: Signals, before: Readings, after: Readings): Signals {
  const changed = { ...signals };
  let hasMoved = false;
  for (const figure of ['total', 'commission', 'cashback'] as const) {
    const tone = moveDirection(before[figure], after[figure]);
    if (!tone) continue;
    changed[figure] = { tone, seq: signals[figure].seq + 1 };
    hasMoved = true;
  }
  return hasMoved ? changed : signals;
}
