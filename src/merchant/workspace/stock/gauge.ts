import { type AutonomyAnalysis, levelColor, levelFor } from './autonomy';

/** The days at the right end of the gauge. */
export const SCALE_DAYS = 60;

export type GaugeReading = { value: string; unit: string };

export function gaugeReading({
  preliminary,
  mode,
  autonomyDays,
}: Pick<AutonomyAnalysis, 'preliminary' | 'mode' | 'autonomyDays'>): GaugeReading {
  const days = String(Math.floor(autonomyDays ?? 0));
  if (preliminary && mode === 'depleting') return { value: days, unit: 'GIORNI (PRELIMINARE)' };
  if (preliminary && mode === 'stable') return { value: '—', unit: 'STORICO INSUFFICIENTE' };
  if (mode === 'empty') return { value: '0', unit: 'GIORNI DI AUTONOMIA' };
  if (mode === 'stable') return { value: '∞', unit: 'AUTONOMIA STABILE' };
  return { value: days, unit: 'GIORNI DI AUTONOMIA' };
}

/** A line of the half circle; `active` while the stock lasts as long as it stands for. */
export type GaugeTick = { x1: number; y1: number; x2: number; y2: number; color: string; active: boolean };

/** From left to right. Without an end in days every tick is lit. */
export function gaugeTicks(
  count: number,
  cx: number,
  cy: number,
  inner: number,
  outer: number,
  days: number | null,
): GaugeTick[] {
  const lit = days === null ? SCALE_DAYS : Math.min(SCALE_DAYS, Math.max(0, days));
  return Array.from({ length: count }, (_, i) => {
    const part = i / (count - 1);
    const angle = Math.PI * (1 - part);
    const [x, y] = [Math.cos(angle), Math.sin(angle)];
    return {
      x1: cx + inner * x,
      y1: cy - inner * y,
      x2: cx + outer * x,
      y2: cy - outer * y,
      color: levelColor[levelFor(part * SCALE_DAYS)],
      active: part * SCALE_DAYS <= lit,
    };
  });
}
