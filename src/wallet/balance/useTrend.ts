import { useEffect, useState } from 'react';
import { balanceChange, noTrend, TREND_FADE_MS, type Trend } from './lastBalance';

/** The last change of the balance, for as long as it stays on screen. */
export function useTrend(actor: string, balance: bigint, ready: boolean): Trend {
  const [trend, setTrend] = useState(noTrend);

  useEffect(() => {
    if (!ready) return;
    let isCurrent = true;
    void balanceChange(actor, balance).then((change) => {
      if (isCurrent) setTrend(change);
    });
    return () => {
      isCurrent = false;
    };
  }, [actor, balance, ready]);

  useEffect(() => {
    if (trend.direction === 'same') return;
    const fade = setTimeout(() => setTrend(noTrend), TREND_FADE_MS);
    return () => clearTimeout(fade);
  }, [trend]);

  return trend;
}
