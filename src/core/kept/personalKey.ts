/** The key of what one account keeps for an area of its own. */
export function personalKey(area: string, origin: string, accountId: string): string {
  const scope = `${origin}.${accountId}`.replace(/[^\w.-]/g, '_');
  return `zefo.${area}.${scope.slice(0, 200)}`;
}
