/** A value's part of a pie: its place among the values, its outline, and its whole percentage. */
export type PieSlice = { i: number; d: string; pct: number };

/** The pie that some values share, clockwise from the top; nothing when there is nothing to share. */
export function pieSlices(values: readonly number[], radius = 70, x = 80, y = 80): PieSlice[] {
  const sum = values.reduce((total, value) => total + value, 0);
  if (sum === 0) return [];
  let turned = 0;
  return values.map((value, i) => {
    const from = turned;
    turned += value;
    return { i, d: outline(from / sum, turned / sum, radius, x, y), pct: Math.round((value / sum) * 100) };
  });
}

/** From one part of the whole turn to another. */
function outline(from: number, to: number, radius: number, x: number, y: number): string {
  if (from === to) return '';
  if (to - from === 1) {
    // An arc that ends where it begins would be none.
    const half = (width: number) => `a${radius} ${radius} 0 1 0 ${width} 0`;
    return `M${x - radius} ${y}${half(2 * radius)}${half(-2 * radius)}Z`;
  }
  const edge = (turn: number) => {
    const angle = (turn - 0.25) * 2 * Math.PI;
    return `${(x + radius * Math.cos(angle)).toFixed(2)} ${(y + radius * Math.sin(angle)).toFixed(2)}`;
  };
  const isLarge = to - from > 0.5 ? 1 : 0;
  return `M${x} ${y}L${edge(from)}A${radius} ${radius} 0 ${isLarge} 1 ${edge(to)}Z`;
}
