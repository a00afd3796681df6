import type { Random } from '../../../../testing/random';
import { plate, scatter, scene, strew } from './scene';
import { toppingsFor } from './toppings';

type Ground = Parameters<typeof scene>[0];

/** A tangle of pasta under its sauce. */
function pasta(random: Random, ground: Ground, colour: string, thick: number, sauce: string, about: string) {
  const strands = Array.from({ length: 46 }, (_, place) => {
    const reach = 26 + (place % 12) * 6.4;
    const turn = random() * 360;
    return `<ellipse cx="${240 + (random() - 0.5) * 26}" cy="${180 + (random() - 0.5) * 22}" rx="${reach}" ry="${reach * (0.55 + random() * 0.4)}" transform="rotate(${turn.toFixed()} 240 180)" stroke="${place % 3 ? colour : '#fff3cf'}"/>`;
  });
  const onTop = sauce
    ? `<path d="M176 176C170 132 252 118 292 146S304 228 242 232S180 214 176 176Z" fill="${sauce}" filter="url(#low)"/>`
    : '';
  return scene(
    ground,
    `${plate(164)}<g fill="none" stroke-width="${thick}" filter="url(#low)">${strands.join('')}</g>${onTop}${toppingsFor(about, random, 52)}`,
  );
}

/** Something to eat with a spoon, or a salad. */
function bowl(random: Random, ground: Ground, filling: string, about: string) {
  return scene(
    ground,
    `${plate(164)}<circle cx="240" cy="180" r="118" fill="#fff" filter="url(#low)"/><circle cx="240" cy="180" r="108" fill="${filling}"/>
<path d="M160 140A92 92 0 0 1 230 92" fill="none" stroke="#fff" stroke-width="8" stroke-linecap="round" opacity=".35"/>${toppingsFor(about, random, 78)}`,
  );
}

/** The same thing several times, on one plate. */
function several(random: Random, ground: Ground, count: number, radius: number, piece: string, about = '') {
  const spots = scatter(random, count, radius).map((spot) => ({ ...spot, turn: (spot.turn % 50) - 25 }));
  return scene(
    ground,
    `${plate(160)}<g filter="url(#low)">${strew(spots, piece)}</g>${toppingsFor(about, random, 40)}`,
  );
}

/** One thing in the middle. */
function single(ground: Ground, drawing: string) {
  return scene(ground, `${plate(160)}<g transform="translate(240 180)" filter="url(#low)">${drawing}</g>`);
}

const fried = (rx: number, ry: number, colour = '#c9812f') =>
  `<ellipse rx="${rx}" ry="${ry}" fill="${colour}"/><ellipse cx="${-rx * 0.25}" cy="${-ry * 0.35}" rx="${rx * 0.5}" ry="${ry * 0.3}" fill="#f0bb6a" opacity=".7"/>`;
const tomato =
  '<circle r="40" fill="#d5301f"/><circle r="31" fill="#e8573f"/><g fill="#f7c9a0"><circle cx="-12" cy="-8" r="4"/><circle cx="12" cy="-8" r="4"/><circle cy="13" r="4"/></g>';
const mozzarella =
  '<circle r="38" fill="#fffdf5"/><path d="M-24 -10A28 28 0 0 1 4 -26" fill="none" stroke="#e9e2d0" stroke-width="4"/>';
const basil =
  '<path d="M-20 0Q-4 -18 20 0Q-4 18 -20 0Z" fill="#2f8a3b"/><path d="M-17 0H16" stroke="#fff6" stroke-width="2"/>';
const berries =
  '<circle cx="-14" r="13" fill="#c5224d"/><circle cx="12" cy="-6" r="12" fill="#5b2b6b"/><circle cx="4" cy="14" r="11" fill="#e0365a"/>';

const cake = (layers: string[], top: string) =>
  `${layers
    .map(
      (colour, place) =>
        `<path d="M-92 ${-34 + place * 26}L70 ${-62 + place * 26}L96 ${-30 + place * 26}L-66 ${2 + place * 26}Z" fill="${colour}"/><path d="M-92 ${-34 + place * 26}L-66 ${2 + place * 26}V${28 + place * 26}L-92 ${-8 + place * 26}Z" fill="${colour}"/><path d="M-66 ${2 + place * 26}L96 ${-30 + place * 26}V${-4 + place * 26}L-66 ${28 + place * 26}Z" fill="${colour}"/><path d="M-66 ${2 + place * 26}L96 ${-30 + place * 26}V${-4 + place * 26}L-66 ${28 + place * 26}Z" fill="#0001"/>`,
    )
    .reverse()
    .join('')}${top}`;

type Draw = (random: Random, about: string) => string;

export const plates: Record<string, Draw> = {
  'Olive all’ascolana': (random) => several(random, 'wood', 8, 72, fried(29, 21)),
  'Crocchè di patate': (random) => several(random, 'slate', 4, 64, fried(52, 20, '#d99432')),
  'Arancini al ragù': () =>
    single(
      'marble',
      `<g transform="translate(-52 6)"><path d="M-48 40C-54 -4 -18 -66 0 -66S54 -4 48 40Q0 62 -48 40Z" fill="#cf862f"/><path d="M-22 -10Q-12 -40 0 -46" stroke="#f3c176" stroke-width="9" fill="none" stroke-linecap="round"/></g><g transform="translate(58 10)"><circle r="52" fill="#cf862f"/><circle r="43" fill="#f3cf7a"/><circle r="20" fill="#a83a20"/><g fill="#5f9a3c"><circle cx="-6" cy="-4" r="5"/><circle cx="8" cy="6" r="5"/></g></g>`,
    ),
  'Bruschette al pomodoro': (random) =>
    several(
      random,
      'wood',
      4,
      66,
      '<rect x="-52" y="-26" width="104" height="52" rx="24" fill="#c98a45"/><rect x="-45" y="-20" width="90" height="40" rx="18" fill="#f1cf92"/><g fill="#d9341f"><rect x="-34" y="-10" width="17" height="15" rx="4"/><rect x="-12" y="-5" width="17" height="15" rx="4"/><rect x="12" y="-12" width="17" height="15" rx="4"/></g><path d="M-4 -8Q8 -20 20 -8Q8 2 -4 -8Z" fill="#2f8a3b"/>',
    ),
  'Focaccia al rosmarino per due, con sale grosso': (random) =>
    scene(
      'wood',
      `<g filter="url(#drop)"><rect x="80" y="64" width="320" height="232" rx="46" fill="url(#crust)"/><rect x="92" y="76" width="296" height="208" rx="38" fill="#eec279"/></g>${strew(scatter(random, 22, 118), '<ellipse rx="12" ry="9" fill="#b9762f" opacity=".55"/>')}${strew(scatter(random, 20, 122), '<path d="M-13 0H13M-7 -5L-3 0M3 -5L7 0" stroke="#47702c" stroke-width="3"/>')}${strew(scatter(random, 40, 126), '<rect x="-2" y="-2" width="4" height="4" fill="#fff"/>')}`,
    ),
  Caprese: () =>
    single(
      'sky',
      [-3, -1, 1, 3]
        .map(
          (step) =>
            `<g transform="translate(${step * 26} ${step * -6})">${tomato}</g><g transform="translate(${step * 26 + 26} ${step * -6 - 6})">${mozzarella}</g>`,
        )
        .join('') +
        `<g transform="translate(0 -4) rotate(-18) scale(1.3)">${basil}</g><g transform="translate(34 18) rotate(40)">${basil}</g>`,
    ),
  Tiramisù: (random) =>
    single(
      'rose',
      cake(
        ['#5a2f1b', '#fff3d9', '#c08a55', '#fff3d9', '#b47b45'],
        strew(scatter(random, 22, 30, 2, -32), '<circle r="3" fill="#2f160b"/>'),
      ),
    ),
  'Cannolo siciliano': () =>
    single(
      'mint',
      [-44, 40]
        .map(
          (y, place) =>
            `<g transform="translate(0 ${y}) rotate(${place ? -8 : 10})"><circle cx="-98" r="30" fill="#fffdf5"/><circle cx="98" r="30" fill="#fffdf5"/><rect x="-96" y="-28" width="192" height="56" rx="18" fill="#b96d2b"/><path d="M-84 -14Q0 -32 84 -14" stroke="#e3a35d" stroke-width="8" fill="none"/><g fill="${place ? '#7fa43c' : '#3b1f14'}"><circle cx="-110" cy="-8" r="5"/><circle cx="-104" cy="10" r="5"/><circle cx="110" cy="-6" r="5"/><circle cx="106" cy="10" r="5"/></g></g>`,
        )
        .join(''),
    ),
  'Babà al rum': () =>
    single(
      'sand',
      '<path d="M-44 78C-64 20 -50 -6 -34 -20C-62 -44 -34 -92 0 -92S62 -44 34 -20C50 -6 64 20 44 78Q0 94 -44 78Z" fill="#c57a2c"/><path d="M-24 -66Q-6 -84 14 -74" stroke="#f4c98a" stroke-width="10" fill="none" stroke-linecap="round"/><path d="M-46 10C-20 -14 20 -14 46 10C34 34 -34 34 -46 10Z" fill="#fff0bf"/><circle cy="4" r="13" fill="#c5123a"/>',
    ),
  'Panna cotta ai frutti rossi': () =>
    single(
      'linen',
      `<path d="M-78 52Q0 84 78 52L58 -44Q0 -66 -58 -44Z" fill="#fffaf0"/><path d="M-62 -46Q0 -72 62 -46Q70 -14 46 -8T10 4T-26 -6T-66 -16Z" fill="#b5173f"/><g transform="translate(0 -42) scale(1.3)">${berries}</g><g transform="translate(96 60)">${berries}</g>`,
    ),
  'Tagliatelle al ragù': (random) => pasta(random, 'wood', '#f0c45c', 9, '#8f3a1f', 'basilico parmigiano'),
  'Spaghetti alle vongole': (random) =>
    pasta(random, 'sky', '#f3d27c', 4, '', 'vongole prezzemolo pomodorini'),
  Carbonara: (random) => pasta(random, 'slate', '#f5cf58', 5, '#fbe08a', 'guanciale pecorino'),
  'Lasagne al forno': (random) =>
    single(
      'linen',
      cake(
        ['#e9a34a', '#b23a20', '#f6d894', '#b23a20', '#f6d894'],
        `${strew(scatter(random, 9, 44, 2, -32), '<ellipse rx="11" ry="6" fill="#a04a1c" opacity=".6"/>')}<g transform="translate(4 -36)">${basil}</g>`,
      ),
    ),
  'Gnocchi alla sorrentina': (random) =>
    scene(
      'marble',
      `${plate(164)}<circle cx="240" cy="180" r="112" fill="#cf3a22"/><g filter="url(#low)">${strew(scatter(random, 24, 96), '<ellipse rx="19" ry="13" fill="#f7dfa2"/><path d="M-9 -9V9M0 -12V12M9 -9V9" stroke="#dcb765" stroke-width="2"/>')}</g>${toppingsFor('bufala basilico', random, 74)}`,
    ),
  'Vitello tonnato': (random) =>
    several(
      random,
      'mint',
      7,
      70,
      '<ellipse rx="50" ry="36" fill="#d99a8c"/><ellipse rx="41" ry="28" fill="#e8b3a5"/><path d="M-34 0C-30 -24 22 -28 32 -4S-28 26 -34 0Z" fill="#f5e2b4"/><g fill="#6f7f3a"><circle cx="-8" cy="-6" r="5"/><circle cx="10" cy="4" r="5"/></g>',
    ),
  'Insalata della trattoria': (random) =>
    bowl(random, 'wood', '#7fb24a', 'rucola spinaci radicchio olive noci pesche'),
  'Risotto agli asparagi': (random) => bowl(random, 'linen', '#f2e6b5', 'asparagi parmigiano'),
  'Tortelli di zucca': (random) =>
    several(
      random,
      'slate',
      9,
      92,
      '<rect x="-27" y="-27" width="54" height="54" rx="5" fill="#f3ce74"/><circle r="16" fill="#f0b14b"/><path d="M-27 -18H27M-27 18H27" stroke="#d9a844" stroke-width="2" stroke-dasharray="4 3"/>',
      'salvia',
    ),
  Ribollita: (random) => bowl(random, 'wood', '#9c5a2c', 'cicoria patate rosmarino'),
  'Vellutata di piselli': (random) => bowl(random, 'marble', '#8fc04a', 'menta stracciatella'),
  'Polenta e funghi': (random) => bowl(random, 'slate', '#f4c542', 'porcini prezzemolo'),
  Panzanella: (random) => bowl(random, 'sky', '#efc98c', 'pomodorini cipolla basilico zucchine'),
  'Cotechino e lenticchie': (random) =>
    scene(
      'linen',
      `${plate(164)}<circle cx="240" cy="180" r="112" fill="#6b4a2a"/>${strew(scatter(random, 150, 106), '<ellipse rx="7" ry="5" fill="#8f6a3c" stroke="#4f341a"/>')}<g filter="url(#low)">${strew(scatter(random, 5, 58), '<circle r="33" fill="#a8463a"/><circle r="27" fill="#c76a5b"/><g fill="#f5d2c5"><circle cx="-9" cy="-7" r="4"/><circle cx="9" cy="3" r="4"/><circle cx="-4" cy="11" r="3"/></g>')}</g>`,
    ),
  'Cornetto alla crema': () =>
    single(
      'sand',
      '<path d="M-118 44C-110 -44 -44 -78 0 -78S110 -44 118 44Q92 52 76 20Q44 -12 0 -12T-76 20Q-92 52 -118 44Z" fill="#d68f3c"/><g stroke="#a8621f" stroke-width="6" fill="none"><path d="M-70 -44L-58 6M-26 -74L-22 -14M26 -74L22 -14M70 -44L58 6"/></g><path d="M-48 -54Q0 -76 48 -54" stroke="#f5cf8d" stroke-width="9" fill="none" stroke-linecap="round"/><g fill="#fff"><circle cx="-40" cy="-34" r="3"/><circle cx="-4" cy="-44" r="3"/><circle cx="36" cy="-30" r="3"/><circle cx="84" cy="0" r="3"/><circle cx="-88" cy="4" r="3"/></g>',
    ),
  'Sfogliatella riccia': () =>
    single(
      'rose',
      `<path d="M-112 46Q-96 -74 0 -84T112 46Q0 88 -112 46Z" fill="#d99a49"/><g fill="none" stroke="#a9651f" stroke-width="4">${[-4, -3, -2, -1, 0, 1, 2, 3, 4].map((line) => `<path d="M${line * 24} 56Q${line * 22} -6 ${line * 4} -80"/>`).join('')}</g><g fill="#fff"><circle cx="-20" cy="-30" r="4"/><circle cx="20" cy="-10" r="4"/><circle cx="50" cy="14" r="4"/><circle cx="-54" cy="10" r="4"/></g>`,
    ),
  'Crostata di frutta': (random) =>
    single(
      'sky',
      `<circle r="112" fill="#c9843b"/><circle r="98" fill="#fbe08f"/>${strew(scatter(random, 18, 84, 0, 0), '<circle r="15" fill="#d8264a"/><circle cx="-4" cy="-5" r="4" fill="#fff8"/>')}${strew(scatter(random, 9, 66, 0, 0), '<circle r="12" fill="#7fae3c"/><circle r="5" fill="#f3f6cf"/>')}${strew(scatter(random, 8, 90, 0, 0), '<circle r="9" fill="#43306e"/>')}`,
    ),
  'Bignè al cioccolato': () =>
    single(
      'mint',
      [-58, 58]
        .map(
          (x) =>
            `<g transform="translate(${x} 0)"><circle r="56" fill="#dca050"/><path d="M-50 -12C-46 -62 46 -62 50 -12Q36 10 22 -4T-6 4T-32 -2T-50 -12Z" fill="#43200f"/><path d="M-26 -36Q-10 -48 8 -44" stroke="#a86f50" stroke-width="6" fill="none" stroke-linecap="round"/></g>`,
        )
        .join(''),
    ),
  'Torta caprese': (random) =>
    single(
      'linen',
      cake(
        ['#fff6ee', '#55291a', '#4a2215', '#55291a'],
        strew(scatter(random, 8, 36, 2, -32), '<circle r="3" fill="#c98f55"/>'),
      ),
    ),
};
