const hour = 3_600_000;

/** How old a story is, in parts that a `Text` puts into the app's language. */
export function storyAge(createdAt: string, now = Date.now()): string[] {
  const hours = Math.floor((now - Date.parse(createdAt)) / hour);
  return hours >= 1 ? [`${hours}`, 'h fa'] : ['Adesso'];
}

/** The first third of the screen leads back, the rest on. */
export function tapZone(x: number, width: number): 'previous' | 'next' {
  return width > 0 && x < width / 3 ? 'previous' : 'next';
}
