/**
 * Draws a store's front as a page with one SVG of 480 by 320. The category selects a list of
 * colour sets, and the store's place in the row picks one of them as well as the light and the
 * side of the door. Nothing is random, so the same name, category and place give the same picture.
 */
const looks: Record<string, [wall: string, awning: string, sign: string][]> = {
  pizzeria: [
    ['#e8b98f', '#c0322b', '#fff3dc'],
    ['#d8c3a5', '#1f7a4d', '#fff'],
    ['#c98b6b', '#b3261e', '#ffe6b8'],
  ],
  ristorante: [
    ['#8e9aa8', '#1f3a52', '#f3d9a0'],
    ['#b5a08c', '#5a1f2c', '#fbe7c8'],
    ['#a9b6a0', '#2f4a34', '#fff5d9'],
  ],
  gelateria: [
    ['#f7d4dc', '#e86f8f', '#fff'],
    ['#cfe9e4', '#2f9d92', '#fff'],
    ['#fbe6b5', '#f2994a', '#fff'],
  ],
  bar: [
    ['#a87f63', '#3b241a', '#ffd98a'],
    ['#9fb3c4', '#243b55', '#fff'],
    ['#cbb7a0', '#7a4a21', '#fff1d6'],
  ],
  pasticceria: [
    ['#f2dcea', '#a8477f', '#fff'],
    ['#e9e1f6', '#6b4fa0', '#fff'],
    ['#fbe9dc', '#c4674a', '#fff'],
  ],
};

/** A store from across the street, under its name. */
export function front(name: string, category: string, place: number): string {
  const kinds = looks[category] ?? [];
  // An unknown category has no sets; the remainder by zero is NaN, which finds nothing, and the
  // fallback colours apply.
  const [wall, awning, sign] = kinds[place % kinds.length] ?? ['#a87f63', '#3b241a', '#ffd98a'];
  // The first two of every five stores are shown in the evening, with warm panes and a dark ground
  // that shines through the lower wall.
  const isLit = place % 5 < 2;
  // Odd places have the door on the left. The window takes the other side, 16 from the door either
  // way: 70 + 92 + 16 = 178, and 60 + 242 + 16 = 318.
  const door = place % 2 ? 70 : 318;
  const glass = door === 70 ? 178 : 60;
  const stripes = Array.from({ length: 11 }, (_, stripe) => {
    // Neighbours round the same edge, so no gap opens: the first stripe runs from 40 to 76, the
    // second from 76 to 113.
    const [from, to] = [40 + (stripe * 400) / 11, 40 + ((stripe + 1) * 400) / 11].map(Math.round);
    return `<path d="M${from} 128H${to}V174Q${((from ?? 0) + (to ?? 0)) / 2} 194 ${from} 174Z" fill="${stripe % 2 ? '#fff' : awning}"/>`;
  });
  // Up to 18 letters keep the full 34; a name of 31 shrinks to 20 to fit the awning.
  const size = Math.min(34, 620 / name.length);
  return `<style>body{margin:0}</style><svg xmlns="http://www.w3.org/2000/svg" width="480" height="320" style="display:block">
<defs><linearGradient id="wall" y2="1"><stop offset="0" stop-color="${wall}"/><stop offset="1" stop-color="${wall}" stop-opacity=".82"/></linearGradient>
<linearGradient id="pane" x2="1" y2="1"><stop offset="0" stop-color="${isLit ? '#ffe9ad' : '#dcecf5'}"/><stop offset="1" stop-color="${isLit ? '#f3b65a' : '#8fb2c6'}"/></linearGradient></defs>
<rect width="480" height="320" fill="${isLit ? '#26344a' : '#fff'}"/><rect width="480" height="284" fill="url(#wall)"/>
<g stroke="#0001" stroke-width="2"><path d="M0 30H480M0 60H480M0 250H480M60 0V30M180 0V30M300 0V30M420 0V30M120 30V60M360 30V60"/></g>
<rect x="40" y="62" width="400" height="66" rx="6" fill="${awning}"/>
<text x="240" y="${95 + size / 3}" text-anchor="middle" font-family="Georgia, serif" font-weight="700" font-size="${size.toFixed()}" fill="${sign}">${name}</text>
<rect x="${glass}" y="160" width="242" height="98" rx="4" fill="url(#pane)" stroke="#3a2a22" stroke-width="6"/><path d="M${glass + 121} 160V258" stroke="#3a2a22" stroke-width="5"/>
<path d="M${glass + 16} 240L${glass + 70} 172H${glass + 96}L${glass + 42} 240Z" fill="#fff" opacity=".35"/>
<rect x="${door}" y="160" width="92" height="124" rx="4" fill="${awning}" stroke="#3a2a22" stroke-width="5"/><rect x="${door + 14}" y="174" width="64" height="64" rx="3" fill="url(#pane)"/><circle cx="${door + 78}" cy="250" r="5" fill="#f1c96b"/>
<g>${stripes.join('')}</g><rect y="284" width="480" height="36" fill="#9a9aa3"/><path d="M0 286H480" stroke="#777" stroke-width="4"/>
${[glass + 20, glass + 210].map((x) => `<rect x="${x - 16}" y="262" width="32" height="26" rx="4" fill="#8a4f2e"/><circle cx="${x}" cy="248" r="19" fill="#3f7d3a"/><circle cx="${x - 10}" cy="256" r="12" fill="#4f9447"/>`).join('')}
</svg>`;
}
