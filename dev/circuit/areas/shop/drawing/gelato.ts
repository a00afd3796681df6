/*
 * Draws a cup of ice cream with three balls in two shades. A flavour's entry gives the colours,
 * the garnish and the ground; gelato paints the balls, strews the garnish over them and sets the
 * cup in front. Callers ask isGelato first, since gelato takes the name to be known.
 */
import type { Random } from '../../../../testing/random';
import { scatter, scene, strew } from './scene';

type Flavour = [scoop: string, second: string, garnish: string, ground: Parameters<typeof scene>[0]];

const chips = (colour: string) => `<rect x="-6" y="-2.5" width="12" height="5" rx="1.5" fill="${colour}"/>`;
/**
 * Like the chips, drawn around the origin, so that it can be repeated at scattered points.
 */
const dot = (colour: string, radius = 5) => `<circle r="${radius}" fill="${colour}"/>`;
const leaf = '<path d="M-14 0Q0 -13 14 0Q0 13 -14 0Z" fill="#3f9a48"/>';

/** Two scoops and what is strewn over them. */
const flavours: Record<string, Flavour> = {
  'Fior di latte': ['#fdfaf3', '#f6efe0', '', 'sky'],
  'Crema all’uovo': ['#fbe29a', '#f7d67c', dot('#e8b53f', 3), 'linen'],
  'Cioccolato fondente': ['#4a2618', '#5d3120', chips('#2a130b'), 'rose'],
  'Nocciola del Piemonte': ['#c79563', '#b98252', dot('#8a5428', 6), 'sand'],
  'Pistacchio di Bronte': ['#b6c46f', '#a5b55a', dot('#6f8a2f', 5), 'rose'],
  Stracciatella: ['#fdf8ec', '#f7f0df', chips('#3b1f14'), 'mint'],
  'Caffè della casa': ['#a87248', '#95623b', dot('#3c1f10', 5), 'marble'],
  'Caramello salato': ['#e0a052', '#cf8a3a', chips('#a55a17'), 'slate'],
  Speculoos: ['#cf9a63', '#bd8650', chips('#8a4f21'), 'linen'],
  'Zabaione al Marsala': ['#f6cf6d', '#efbd4e', dot('#c9822b', 4), 'slate'],
  'Limone di Sorrento': ['#fdf3a8', '#fbeb84', dot('#f3cf21', 4), 'mint'],
  'Fragola di Wépion': ['#f0627a', '#e84b67', dot('#fbd0d6', 3), 'sky'],
  Lampone: ['#d02b5e', '#bd1d50', dot('#8f123a', 6), 'sand'],
  Mango: ['#fbb33a', '#f7a01d', chips('#ffd98a'), 'sky'],
  'Pera e zenzero': ['#eef0c0', '#e3e7a4', chips('#d9b45a'), 'rose'],
  'Frutto della passione': ['#f9c440', '#f4b224', dot('#3b2a24', 4), 'mint'],
};

/**
 * Looks at own keys only, so a name such as toString is not taken for a flavour.
 */
export const isGelato = (name: string) => Object.hasOwn(flavours, name);

export function gelato(name: string, random: Random): string {
  // The cast hides a missing entry from the compiler; an unknown name would throw here.
  const [scoop, second, garnish, ground] = flavours[name] as Flavour;
  const ball = (x: number, y: number, radius: number, colour: string) =>
    `<circle cx="${x}" cy="${y}" r="${radius}" fill="${colour}" filter="url(#low)"/><path d="M${x - radius * 0.62} ${y - radius * 0.3}A${radius * 0.7} ${radius * 0.7} 0 0 1 ${x} ${y - radius * 0.68}" fill="none" stroke="#fff" stroke-width="9" stroke-linecap="round" opacity=".4"/>`;
  // Fruit flavours are told by their names and get a leaf; the others get a wafer.
  const isSorbet = /Limone|Fragola|Lampone|Mango|Pera|passione/.test(name);
  // The order of painting matters. The cup comes last and hides the lower part of the balls, which
  // reach down to 150 + 66 = 216 while its rim starts at 160. A flavour without garnish skips the
  // scattering and so takes no random numbers. The near-white scoop of Fior di latte gets a blue
  // band on the cup, where others use their second shade.
  return scene(
    ground,
    `${ball(184, 150, 66, second)}${ball(296, 150, 66, second)}${ball(240, 108, 72, scoop)}
${garnish && strew(scatter(random, 15, 62, 240, 112), garnish)}${garnish && strew(scatter(random, 5, 36, 176, 150), garnish)}${garnish && strew(scatter(random, 5, 36, 304, 150), garnish)}
${isSorbet ? `<g transform="translate(252 46) rotate(-28) scale(1.5)" filter="url(#low)">${leaf}</g>` : '<g transform="translate(296 66) rotate(24)" filter="url(#low)"><rect x="-13" y="-56" width="26" height="86" rx="4" fill="#e2ae62"/><path d="M-13 -34H13M-13 -12H13M-13 10H13M0 -56V30" stroke="#b97f38" stroke-width="2"/></g>'}
<path d="M104 168H376L348 322Q346 334 334 334H146Q134 334 132 322Z" fill="#fff" filter="url(#drop)"/>
<path d="M109 196H371L362 246H118Z" fill="${scoop === '#fdfaf3' ? '#9fc6e6' : second}"/><path d="M98 160H382Q388 160 388 168T382 176H98Q92 176 92 168T98 160Z" fill="#f6f6f8" filter="url(#low)"/>`,
  );
}
