/** What stands in place of a rank: an icon for the first three. */
export function rankIcon(rank: number): 'Crown' | 'Medal' | 'number' {
  if (rank === 1) return 'Crown';
  return rank <= 3 ? 'Medal' : 'number';
}

/** Which mark a row has at its edge. */
export function rankBorder(rank: number): 'first' | 'second' | 'third' | 'none' {
  return (['first', 'second', 'third'] as const)[rank - 1] ?? 'none';
}
