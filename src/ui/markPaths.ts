/** The mark: five rows of five dots, in which the first letter of the name shines around the coin. */
const rows = ['zzzzz', '...z.', '..c..', '.z...', 'zzzzz'];

function dots(kind: string, radius: number): string {
  const dot = `a${radius} ${radius} 0 1 1 ${2 * radius} 0a${radius} ${radius} 0 1 1 ${-2 * radius} 0z`;
  const inRow = (row: string, y: number) =>
    [...row].map((cell, x) => (cell === kind ? `M${10 * x + 5 - radius} ${10 * y + 5}${dot}` : '')).join('');
  return rows.map(inRow).join('');
}

/** Shapes to be filled, on a grid of 50 by 50. */
export const markPaths = { letter: dots('z', 4.5), coin: dots('c', 4.5), rest: dots('.', 3) };

export const markColours = { letter: '#e11d48', coin: '#f5bf38' };
