import type { Random } from '../../../../testing/random';
import { type Spot, scatter, strew } from './scene';

const leaf = (colour: string) =>
  `<path d="M-13 0Q-4 -11 13 0Q-4 11 -13 0Z" fill="${colour}"/><path d="M-11 0H10" stroke="#fff5" stroke-width="1.2"/>`;
const disc = (radius: number, colour: string, edge = '#0002') =>
  `<circle r="${radius}" fill="${colour}" stroke="${edge}" stroke-width="1.5"/>`;
const blob = (colour: string) =>
  `<path d="M-17 -4C-16 -17 6 -18 14 -9S17 12 4 15S-18 9 -17 -4Z" fill="${colour}"/>`;
const strip = (colour: string, thick = 7) =>
  `<path d="M-16 3Q-5 -9 4 0T17 -3" fill="none" stroke="${colour}" stroke-width="${thick}" stroke-linecap="round"/>`;
const ribbon = (colour: string, fat: string) =>
  `<path d="M-24 -6Q-12 -18 0 -8T24 -8Q22 8 10 9T-12 12Q-27 8 -24 -6Z" fill="${colour}"/><path d="M-20 -3Q-8 -11 2 -2T20 -3M-16 6Q-4 0 8 5" fill="none" stroke="${fat}" stroke-width="2" opacity=".7"/>`;
const slice = (colour: string, edge: string) =>
  `<ellipse rx="15" ry="12" fill="${colour}" stroke="${edge}" stroke-width="3.5"/>`;
const ring = (colour: string, radius = 6, thick = 4) =>
  `<circle r="${radius}" fill="none" stroke="${colour}" stroke-width="${thick}"/>`;
const crumbs = (colour: string) =>
  `<g fill="${colour}"><circle cx="-6" cy="-2" r="3"/><circle cx="3" cy="4" r="3.6"/><circle cx="6" cy="-5" r="2.6"/></g>`;
const mushroom =
  '<path d="M-13 2C-13 -14 13 -14 13 2Q7 5 4 3V12H-4V3Q-7 5 -13 2Z" fill="#ead9c0" stroke="#a98a67" stroke-width="2"/>';
const shell =
  '<path d="M-13 6Q-12 -12 0 -12T13 6Q0 13 -13 6Z" fill="#3b3f4d"/><path d="M-9 5Q0 -6 9 5Q0 9 -9 5Z" fill="#f2a65e"/>';
const shrimp =
  '<path d="M-9 8A11 11 0 1 1 9 6" fill="none" stroke="#f58e6c" stroke-width="8" stroke-linecap="round"/><path d="M-9 0H-4M-4 -8L-2 -4M6 -7L3 -4" stroke="#fff9" stroke-width="1.6"/>';
const flake = '<path d="M-12 2L-4 -8L12 -4L5 7Z" fill="#f6e3a1" stroke="#d8bd6c"/>';
const egg =
  '<path d="M-34 4C-38 -22 -8 -36 12 -30S42 -6 32 14S-2 38 -18 30S-32 16 -34 4Z" fill="#fffdf6"/><circle r="15" fill="#f9a91c"/><circle cx="-5" cy="-5" r="4" fill="#fff9"/>';
const half = (colour: string) =>
  `<circle r="9" fill="${colour}"/><circle cx="-2" cy="-2" r="4" fill="#fff5"/>`;
const wedge = (colour: string, skin: string) =>
  `<path d="M-16 4Q0 -16 16 4Q0 12 -16 4Z" fill="${colour}"/><path d="M-16 4Q0 -16 16 4" fill="none" stroke="${skin}" stroke-width="3"/>`;

type Topping = [words: RegExp, count: number, drawing: string];

/** What a dish's name and description put on it; what lies at the bottom first. */
const toppings: Topping[] = [
  [/mozzarella|fior di latte|provola|scamorza|formaggi|taleggio|fontina/, 13, blob('#fdf1d0')],
  [/gorgonzola/, 9, `${blob('#eef0e2')}${crumbs('#6e8fa3')}`],
  [/patate/, 10, slice('#f7d774', '#dba93f')],
  [/melanzane|parmigiana/, 8, slice('#cbb28a', '#4a2550')],
  [/zucchine|fiori di zucca/, 8, slice('#d8e6a6', '#4f8a39')],
  [/prosciutto cotto/, 8, ribbon('#f5a9a8', '#fff')],
  [/mortadella/, 7, `${ribbon('#f3a5a5', '#fbd7d3')}${crumbs('#fff6')}`],
  [/speck|pancetta|guanciale|lardo/, 8, ribbon('#b5423c', '#ffe3d6')],
  [/prosciutto crudo|crudo/, 7, ribbon('#cf5a4f', '#ffdccf')],
  [/bresaola/, 9, disc(15, '#8e2230', '#6d1722')],
  [/spianata|salame|’nduja|nduja/, 11, `${disc(14, '#c4372a', '#8f2018')}${crumbs('#ffc9a8aa')}`],
  [/salsiccia|polpettine|cotechino/, 11, disc(10, '#8a4b2b', '#5f2f18')],
  [/funghi|champignon/, 9, mushroom],
  [/porcini/, 8, mushroom.replace('#ead9c0', '#c99a62').replace('#a98a67', '#7a4d25')],
  [/peperoni/, 8, `${strip('#e03b2c')}<g transform="rotate(70)">${strip('#f6b521', 6)}</g>`],
  [/cipolla/, 8, `${ring('#a9508f', 11, 2.6)}${ring('#e5c1dc', 7, 2)}`],
  [/carciofi/, 7, wedge('#c9cf93', '#6f7d3c')],
  [/asparagi/, 7, strip('#6f9c3f', 8)],
  [/indivia/, 7, wedge('#eef0c4', '#b9c46a')],
  [/radicchio/, 9, wedge('#a02a50', '#f6dbe3')],
  [
    /friarielli|spinaci|broccoli|cicoria/,
    11,
    `${leaf('#2f6b2c')}<g transform="rotate(80)">${leaf('#3f7d35')}</g>`,
  ],
  [/salmone/, 8, ribbon('#f78f63', '#ffd7c2')],
  [/tonno/, 10, blob('#d9a58c')],
  [/acciughe/, 7, strip('#7c4f3a', 5)],
  [/cozze|vongole/, 7, shell],
  [/gamberi/, 7, shrimp],
  [/pomodorini gialli/, 9, half('#f7c325')],
  [/pomodorini|pizza del mese/, 9, half('#dd3325')],
  [/fichi/, 7, '<circle r="13" fill="#7b3b63"/><circle r="9" fill="#e8758a"/>'],
  [/pesche/, 7, wedge('#f9b45b', '#d9692f')],
  [/pere/, 7, wedge('#f6efc2', '#b9b650')],
  [/castagne/, 9, disc(9, '#9c6233', '#6b3d1a')],
  [/zucca/, 8, disc(10, '#ef8a2c', '#c9661a')],
  [/tartufo/, 8, disc(9, '#4b3b31', '#201712')],
  [/olive|taggiasche/, 11, ring('#2d2730')],
  [/aglio/, 12, '<path d="M-8 3Q0 -8 8 3Q0 6 -8 3Z" fill="#fff3d8" stroke="#dcc08f"/>'],
  [/capperi/, 12, disc(4, '#6f7f3a')],
  [/pistacchio/, 12, crumbs('#7fa43c')],
  [/noci|pinoli|mandorle/, 9, crumbs('#9a6a3a')],
  [/ricotta|stracchino|mascarpone/, 8, blob('#fffdf6')],
  [/bufala|burrata|stracciatella|pizza del mese/, 6, `<g transform="scale(1.3)">${blob('#fffef9')}</g>`],
  [/grana|parmigiano|pecorino/, 9, flake],
  [/rucola/, 12, `${leaf('#4c9a36')}<g transform="rotate(50) scale(.8)">${leaf('#5fae45')}</g>`],
  [/peperoncino|piccante/, 7, strip('#c3190f', 4)],
  [
    /origano|rosmarino|erba cipollina|prezzemolo|menta|salvia/,
    16,
    '<path d="M-6 0H6" stroke="#47702c" stroke-width="3"/>',
  ],
  [/basilico|pizza del mese/, 6, `<g transform="scale(1.25)">${leaf('#2f8a3b')}</g>`],
];

export function toppingsFor(about: string, random: Random, radius: number): string {
  const words = about.toLowerCase();
  const chosen = toppings.filter(([pattern]) => pattern.test(words));
  const layers = chosen.map(([, count, drawing]) => {
    const spots: Spot[] = scatter(random, Math.round(count * (radius / 118) ** 2), radius);
    return `<g filter="url(#low)">${strew(spots, drawing)}</g>`;
  });
  const centre = /\buov[oa]\b/.test(words)
    ? `<g filter="url(#low)" transform="translate(240 180)">${egg}</g>`
    : '';
  return layers.join('') + centre;
}
