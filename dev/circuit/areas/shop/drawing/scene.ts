import type { Random } from '../../../../testing/random';

export const width = 480;
export const height = 360;

export type Ground = 'wood' | 'marble' | 'slate' | 'linen' | 'mint' | 'rose' | 'sky' | 'sand';

const grounds: Record<Ground, [light: string, dark: string]> = {
  wood: ['#b9814f', '#8a5a33'],
  marble: ['#f4f2ef', '#dcd8d2'],
  slate: ['#4c5563', '#2c3340'],
  linen: ['#efe4d2', '#d9c8ae'],
  mint: ['#d3ede0', '#a9d6c1'],
  rose: ['#fbdfe0', '#f0bcc2'],
  sky: ['#d8e9f7', '#a9cbe6'],
  sand: ['#fbeac6', '#f0cf92'],
};

/** A picture on its table, lit from the upper left. */
export function scene(ground: Ground, drawing: string): string {
  const [light, dark] = grounds[ground];
  const boards = [60, 150, 240, 330]
    .map(
      (y) => `<path d="M0 ${y}Q240 ${y + 5} 480 ${y - 2}" stroke="#5b371c" stroke-width="2" opacity=".4"/>`,
    )
    .join('');
  return `<style>body{margin:0}</style>
<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" style="display:block">
<defs>
<radialGradient id="ground" cx=".3" cy=".2" r="1"><stop offset="0" stop-color="${light}"/><stop offset="1" stop-color="${dark}"/></radialGradient>
<radialGradient id="china" cx=".4" cy=".35" r=".7"><stop offset="0" stop-color="#fff"/><stop offset="1" stop-color="#e3e3e6"/></radialGradient>
<radialGradient id="crust" cx=".45" cy=".4" r=".6"><stop offset=".7" stop-color="#e9b468"/><stop offset=".9" stop-color="#d99a4a"/><stop offset="1" stop-color="#a9672b"/></radialGradient>
<linearGradient id="glass" x2="1"><stop offset="0" stop-color="#fff" stop-opacity=".55"/><stop offset=".3" stop-color="#fff" stop-opacity=".05"/><stop offset="1" stop-color="#fff" stop-opacity=".25"/></linearGradient>
<filter id="drop" x="-20%" y="-20%" width="140%" height="150%"><feDropShadow dx="5" dy="10" stdDeviation="8" flood-opacity=".35"/></filter>
<filter id="low" x="-20%" y="-20%" width="140%" height="150%"><feDropShadow dx="1" dy="2.5" stdDeviation="1.6" flood-opacity=".35"/></filter>
</defs>
<rect width="${width}" height="${height}" fill="url(#ground)"/>${ground === 'wood' ? boards : ''}
${drawing}</svg>`;
}

export type Spot = { x: number; y: number; turn: number; size: number };

/** Places all over a disc, apart from each other, each a little different. */
export function scatter(random: Random, count: number, radius: number, x = 240, y = 180): Spot[] {
  const start = random() * 7;
  return Array.from({ length: count }, (_, place) => {
    const distance = radius * Math.sqrt((place + 0.6) / count);
    const angle = start + place * 2.39996 + (random() - 0.5) * 0.4;
    return {
      x: x + distance * Math.cos(angle),
      y: y + distance * Math.sin(angle),
      turn: random() * 360,
      size: 0.85 + random() * 0.35,
    };
  });
}

/** The same small drawing, made around its own middle, at every place. */
export function strew(spots: Spot[], drawing: string): string {
  return spots
    .map(
      ({ x, y, turn, size }) =>
        `<g transform="translate(${x.toFixed(1)} ${y.toFixed(1)}) rotate(${turn.toFixed()}) scale(${size.toFixed(2)})">${drawing}</g>`,
    )
    .join('');
}

export function plate(radius = 150, y = 180): string {
  return `<g filter="url(#drop)"><circle cx="240" cy="${y}" r="${radius}" fill="url(#china)"/></g>
<circle cx="240" cy="${y}" r="${radius * 0.76}" fill="none" stroke="#c9cad1" stroke-width="2" opacity=".7"/>`;
}
