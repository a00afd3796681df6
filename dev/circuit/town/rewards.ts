/** The points that a shift's stars are worth, from one star to five. */
export const starPoints = [5, 10, 20, 40, 100];

/** What a shift's stars bring to its worker's wallet. */
export function starEntry(stars: number, storeName: string) {
  const description = `Premio turno · ${stars} ${stars === 1 ? 'stella' : 'stelle'}`;
  const points = BigInt(starPoints[stars - 1] as number);
  return { kind: 'cashback', points, merchantName: storeName, description };
}
