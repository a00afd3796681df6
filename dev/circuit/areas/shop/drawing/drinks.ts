/*
 * Draws drinks as SVG text. Each entry of drinks sets a bottle, a tumbler or a cup on the ground
 * of a scene, and is a function, so that nothing is drawn before it is asked for. The vessels
 * return fragments that point to filters and gradients by id, such as drop and glass, without
 * defining them, so they only look right inside a scene. The keys must equal the menu's names to
 * the letter, typographic apostrophes included. No chance is involved: a drink looks the same each
 * time.
 */
import { scene } from './scene';

type Bottle = {
  body: string;
  label: string;
  /**
   * Colours both the disc on the label and the two lines along its edges.
   */
  mark?: string;
  cap?: string;
  /**
   * The colour of the drink, not of the glass. Left out, no glass is drawn and the bottle moves to
   * the middle.
   */
  glass?: string;
  /**
   * Also decides the glass beside the bottle: long brings a wine glass, short a beer glass.
   */
  neck?: 'long' | 'short';
};

/** A bottle, with a glass of what is in it when that is worth seeing. */
export function bottle({
  body,
  label,
  mark = '#fff',
  cap = '#c0392b',
  glass,
  neck = 'short',
}: Bottle): string {
  // Both outlines are drawn around x = 0 and end at y = 148, so bottles of either kind stand on
  // the same line.
  const shape =
    neck === 'long'
      ? 'M-15 -150H15V-74C15 -44 42 -40 42 -6V138Q42 148 32 148H-32Q-42 148 -42 138V-6C-42 -40 -15 -44 -15 -74Z'
      : 'M-15 -128H15V-96C15 -66 40 -62 40 -28V138Q40 148 30 148H-30Q-40 148 -40 138V-28C-40 -62 -15 -66 -15 -96Z';
  // The cap starts a little above the rim, -158 over -150 or -138 over -128, and its height of 22
  // covers the opening.
  const top = neck === 'long' ? -158 : -138;
  const beside = glass ? (neck === 'long' ? wineGlass(glass) : beerGlass(glass)) : '';
  // With a glass the bottle shifts left from 240 to 186. A long-necked one then ends at 186 + 42 =
  // 228 and its glass begins at 312 - 44 = 268, leaving 40 between them. The outline is painted a
  // second time with the sheen, after the label, so that the label shines too.
  return `${beside}<g transform="translate(${glass ? 186 : 240} 186)"><path d="${shape}" fill="${body}" filter="url(#drop)"/>
<rect x="-40" y="10" width="80" height="74" fill="${label}"/><circle cy="47" r="21" fill="${mark}"/><path d="M-40 18H40M-40 76H40" stroke="${mark}" stroke-width="2"/>
<path d="${shape}" fill="url(#glass)"/><rect x="-18" y="${top}" width="36" height="22" rx="5" fill="${cap}"/></g>`;
}

/**
 * The beer fills the whole outline and the froth is a pale band over its top, from -84 to -58. The
 * band narrows to 40 so that it stays within the slanting sides.
 */
const beerGlass = (beer: string) =>
  `<g transform="translate(310 208)"><path d="M-42 -84H42L34 112Q34 120 26 120H-26Q-34 120 -34 112Z" fill="${beer}" filter="url(#drop)"/><path d="M-42 -84H42L40 -58H-40Z" fill="#fff" opacity=".85"/><path d="M-42 -84H42L34 112Q34 120 26 120H-26Q-34 120 -34 112Z" fill="url(#glass)"/></g>`;

/**
 * Painted from back to front: stem and foot, bowl, wine, sheen. The wine starts at -36 while the
 * rim is at -92, so the glass is only partly full.
 */
const wineGlass = (wine: string) =>
  `<g transform="translate(312 208)"><path d="M-4 30H4V112H38Q38 122 0 122T-38 112H-4Z" fill="#ffffffb0" filter="url(#drop)"/><path d="M-36 -92H36Q58 30 0 34Q-58 30 -36 -92Z" fill="#ffffff70"/><path d="M-44 -36H44Q42 28 0 30Q-42 28 -44 -36Z" fill="${wine}"/><path d="M-36 -92H36Q58 30 0 34Q-58 30 -36 -92Z" fill="url(#glass)"/></g>`;

/** A tumbler with ice and something on its rim. */
export function tumbler(drink: string, garnish: string, foam = ''): string {
  // The drink begins 36 below the rim. Whatever is passed as foam lies over the drink but under
  // the ice and the sheen; Latte macchiato uses it for its coffee and milk layers. The garnish
  // comes last, moved to the right rim, so it must be drawn around its own origin.
  return `<g transform="translate(240 190)"><path d="M-72 -118H72L58 122Q57 134 46 134H-46Q-57 134 -58 122Z" fill="#ffffff66" filter="url(#drop)"/>
<path d="M-68 -82H68L57 120Q56 128 46 128H-46Q-56 128 -57 120Z" fill="${drink}"/>${foam}
<g fill="#fff" opacity=".45"><rect x="-44" y="-70" width="40" height="36" rx="7" transform="rotate(-12 -24 -52)"/><rect x="4" y="-58" width="38" height="36" rx="7" transform="rotate(14 23 -40)"/></g>
<path d="M-72 -118H72L58 122Q57 134 46 134H-46Q-57 134 -58 122Z" fill="url(#glass)"/><g transform="translate(62 -112)">${garnish}</g></g>`;
}

/**
 * Six segments stand 60 degrees apart. Their outer curve has its control point at 27 but peaks at
 * 24, so it stays inside the pale disc of radius 26.
 */
export const citrus = (peel: string, flesh: string) =>
  `<circle r="31" fill="${peel}"/><circle r="26" fill="#fff6dd"/><g fill="${flesh}">${[
    0, 60, 120, 180, 240, 300,
  ]
    .map((turn) => `<path d="M0 -3L-10 -21Q0 -27 10 -21Z" transform="rotate(${turn})"/>`)
    .join('')}</g>`;

/** A cup from above, on its saucer. */
export function cup(coffee: string, art = '', size = 1): string {
  // The art is placed around the middle of the cup, over coffee of radius 70, and has to stay
  // within that. The size scales saucer, spoon and art together: 0.86 makes the saucer's radius of
  // 132 about 114.
  return `<g transform="translate(240 184) scale(${size})"><circle r="132" fill="url(#china)" filter="url(#drop)"/><circle r="92" fill="none" stroke="#cfd0d6" stroke-width="2"/>
<path d="M70 -14H118Q134 -14 134 0T118 14H70Z" fill="#f3f3f5" filter="url(#low)"/><circle r="82" fill="#fff" filter="url(#low)"/><circle r="70" fill="${coffee}"/>${art}
<path d="M-50 -36A62 62 0 0 1 -8 -60" fill="none" stroke="#fff" stroke-width="6" stroke-linecap="round" opacity=".5"/>
<g transform="translate(-98 74) rotate(-38)"><rect x="-4" y="-6" width="76" height="7" rx="3.5" fill="#b9bcc6"/><ellipse cx="-12" cy="-3" rx="16" ry="10" fill="#c9ccd5"/></g></g>`;
}

const heart = '<path d="M0 34C-56 -4 -30 -42 0 -16C30 -42 56 -4 0 34Z" fill="#f5e3c8"/>';
const cream =
  '<path d="M-40 6C-44 -34 -4 -46 12 -32S50 -4 34 20S-34 38 -40 6Z" fill="#fffaf0"/><path d="M-18 0Q0 -24 18 0T2 18" fill="none" stroke="#e8dcc7" stroke-width="5"/>';

/** Every drink of the menus. */
export const drinks: Record<string, () => string> = {
  'Acqua naturale 50 cl': () =>
    scene('sky', bottle({ body: '#8fc7e8', label: '#eef8ff', mark: '#3c8dc4', cap: '#2f6ea8' })),
  'Acqua frizzante 50 cl': () =>
    scene('mint', bottle({ body: '#8fdcc7', label: '#effcf7', mark: '#1f9d7c', cap: '#157a5f' })),
  Cola: () => scene('rose', tumbler('#4a1f12', citrus('#f1c40f', '#f9e27c'))),
  'Aranciata 33 cl': () => scene('sand', tumbler('#f7901e', citrus('#ee7d11', '#fbb04c'))),
  'Chinotto 27,5 cl': () =>
    scene('linen', bottle({ body: '#5b2b17', label: '#f5c35b', mark: '#7a3b1a', cap: '#2f7d4d' })),
  'Birra chiara belga 33 cl': () =>
    scene(
      'wood',
      bottle({ body: '#8a5a1f', label: '#fff1c4', mark: '#e0a21b', cap: '#d4a017', glass: '#f5b82e' }),
    ),
  'Birra d’abbazia ambrata 33 cl': () =>
    scene(
      'slate',
      bottle({ body: '#4b2a12', label: '#e9d6b0', mark: '#7d2a1c', cap: '#7d2a1c', glass: '#a8501b' }),
    ),
  'Falanghina del Sannio 75 cl': () =>
    scene(
      'linen',
      bottle({
        body: '#b9c46a',
        label: '#fffbe8',
        mark: '#a58b2c',
        cap: '#a58b2c',
        neck: 'long',
        glass: '#f3e594',
      }),
    ),
  'Acqua minerale naturale 75 cl': () =>
    scene(
      'marble',
      bottle({ body: '#a8d6ee', label: '#ffffff', mark: '#2d6fa3', cap: '#9aa7b5', neck: 'long' }),
    ),
  'Acqua minerale frizzante 75 cl': () =>
    scene(
      'sky',
      bottle({ body: '#4f9f7d', label: '#ffffff', mark: '#c0392b', cap: '#c0392b', neck: 'long' }),
    ),
  'Limonata della casa 40 cl': () => scene('mint', tumbler('#f8ec9a', citrus('#f1c40f', '#fbe97a'))),
  'Tè freddo alla pesca 33 cl': () =>
    scene(
      'rose',
      tumbler(
        '#d9822b',
        '<path d="M-30 8Q0 -34 30 8Q0 20 -30 8Z" fill="#f9b45b"/><path d="M-30 8Q0 -34 30 8" fill="none" stroke="#d9502f" stroke-width="6"/>',
      ),
    ),
  'Gazzosa 27,5 cl': () =>
    scene('sky', bottle({ body: '#cfe9df', label: '#2f7d8d', mark: '#fff', cap: '#f1c40f' })),
  'Birra bianca di frumento 33 cl': () =>
    scene(
      'marble',
      bottle({ body: '#7a5a2a', label: '#dfeefa', mark: '#4b86b4', cap: '#4b86b4', glass: '#f7dd86' }),
    ),
  'Birra tripla 33 cl': () =>
    scene(
      'wood',
      bottle({ body: '#3a2a1a', label: '#12324f', mark: '#e5b94b', cap: '#e5b94b', glass: '#e8962e' }),
    ),
  'Barbera d’Asti 75 cl': () =>
    scene(
      'slate',
      bottle({
        body: '#2c1520',
        label: '#f4ead6',
        mark: '#7d1533',
        cap: '#7d1533',
        neck: 'long',
        glass: '#7d1533',
      }),
    ),
  // The ring's stroke of 14 around radius 60 covers 53 to 67, just inside the coffee's edge.
  Espresso: () =>
    scene(
      'marble',
      cup('#5a2f17', '<circle r="60" fill="none" stroke="#b9773a" stroke-width="14" opacity=".8"/>', 0.86),
    ),
  Cappuccino: () => scene('wood', cup('#b9773f', heart)),
  'Latte macchiato': () =>
    scene(
      'linen',
      tumbler(
        '#f3e3cd',
        '',
        '<path d="M-62 -10H62L60 34H-60Z" fill="#9a6236"/><path d="M-68 -82H68L66 -44H-66Z" fill="#fffaf1"/>',
      ),
    ),
  'Cioccolata calda': () => scene('rose', cup('#4b2415', cream)),
  'Spremuta d’arancia': () => scene('sky', tumbler('#fba92c', citrus('#ee7d11', '#fbb04c'))),
};
