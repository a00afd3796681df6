import { numberFormatter } from '#/core/formats/formatter';

/** Null for what could not be read. */
type Figure = number | null;

type Lifecycle = {
  spent: Figure;
  stock: Figure;
  circulation: Figure;
  total: Figure;
  timeline: { date: string; sold: Figure; spent: Figure; circulation: Figure }[];
};

export type PlatformKpis = {
  updatedAt: string;
  /** Some of it could not be read. */
  incomplete: boolean;
  anomaly: boolean;
  realtime: { movements15m: Figure; ordersLastHour: Figure; movements2h: Figure };
  today: {
    revenue: Figure;
    revenueChange: Figure;
    registrations: Figure;
    registrationsChange: Figure;
    activations: Figure;
    activationsChange: Figure;
    commissions: Figure;
    commissionsChange: Figure;
    conversion: Figure;
    conversionChange: Figure;
    trend: { hour: number; value: Figure }[];
  };
  network: { activePv: Figure; walletsToday: Figure; averageOrder: Figure; averageOrderChange: Figure };
  trends: { nbPerHour: Figure; growth24h: Figure };
  lifecycle: Lifecycle | null;
};

export type ChartBar = { label: string; value: Figure };

/** Null for what the administrator may not read. */
export type PlatformCharts = {
  users: { age: ChartBar[] | null; cities: ChartBar[] | null };
  network: { growth: { date: string; cumulative: Figure }[] | null; status: ChartBar[] | null };
  finance: {
    flow: { date: string; movements: Figure; commissions: Figure; orders: Figure }[] | null;
    volumeByPv: ChartBar[] | null;
  };
  content: { stories: ChartBar[] | null; types: ChartBar[] | null };
};

export const upToCents = numberFormatter({ maximumFractionDigits: 2 });
export const whole = numberFormatter({ maximumFractionDigits: 0 });

/** How wide a bar is, in percent of the longest: even nothing shows a little. */
export function barWidths(data: readonly ChartBar[]): number[] {
  const values = data.map(({ value }) => value ?? 0);
  const most = Math.max(1, ...values);
  return values.map((value) => Math.max(2, (value / most) * 100));
}

/** How high the columns are, up to 60, and the value of the highest. */
export function columnHeights(values: readonly number[]): { most: number; heights: number[] } {
  const most = Math.max(1, ...values);
  return { most, heights: values.map((value) => Math.max(2, (value / most) * 60)) };
}
