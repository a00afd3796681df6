/** One character of an amount; a digit turns, everything else stands still. */
type CounterCell = { ch: string; digit: number | null };

export function counterCells(text: string): CounterCell[] {
  return [...text].map((ch) => ({ ch, digit: /\d/.test(ch) ? Number(ch) : null }));
}

/** Where each digit begins to turn: at the one that stood so many places from the right before. */
export function startDigits(previous: readonly CounterCell[], cells: readonly CounterCell[]): number[] {
  return cells.map(({ digit }, i) => {
    const before = previous[previous.length - (cells.length - i)];
    return digit === null ? 0 : (before?.digit ?? 0);
  });
}

/** Digits farther left turn longer. */
export function rollMs(fromRight: number): number {
  return 700 + Math.min(fromRight, 7) * 110;
}
