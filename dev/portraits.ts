/**
 * Draws the photos of the preview's made-up people into dev/circuit/town/portraits: `npx tsx dev/portraits.ts`.
 * Needed again only when somebody is to look different.
 */
import { join } from 'node:path';
import { writePictures } from './icons/pictures';
import { pick, type Random, seeded } from './testing/random';

/**
 * hair colours the shape behind the head, the fringe and the beard alike; ground fills the whole
 * square. A missing beard or glasses draws nothing.
 */
type Look = {
  skin: string;
  hair: string;
  clothes: string;
  ground: string;
  cut: 'long' | 'bob' | 'bun' | 'curls' | 'short' | 'crop' | 'bald';
  beard?: boolean;
  glasses?: boolean;
};

const skins = ['#f6d3bb', '#eebf9e', '#dfa57f', '#b97a56', '#8a5638'];
const hairs = ['#2a1d18', '#4a2f22', '#7a4a2b', '#b57b3f', '#d9b36c', '#8c8f96'];
const clothes = ['#e11d48', '#2563eb', '#0f766e', '#f59e0b', '#7c3aed', '#f4f6fa', '#334155', '#db2777'];
const grounds = ['#cfe3f5', '#fde2d0', '#d7efe0', '#e9defa', '#fbe8b0', '#f9d3dc', '#d8dee8'];

/**
 * The keys become file names. These six take nothing from the random generator, so changing one
 * leaves the generated people as they are.
 */
const people: Record<string, Look> = {
  'giulia-ferrari': { skin: '#f6d3bb', hair: '#7a4a2b', clothes: '#e11d48', ground: '#fde2d0', cut: 'long' },
  'marco-esposito': {
    skin: '#dfa57f',
    hair: '#2a1d18',
    clothes: '#f4f6fa',
    ground: '#cfe3f5',
    cut: 'short',
    beard: true,
  },
  'sophie-lambert': {
    skin: '#f6d3bb',
    hair: '#d9b36c',
    clothes: '#0f766e',
    ground: '#e9defa',
    cut: 'bob',
    glasses: true,
  },
  'luca-moretti': { skin: '#eebf9e', hair: '#4a2f22', clothes: '#2563eb', ground: '#fbe8b0', cut: 'crop' },
  'karim-benali': {
    skin: '#b97a56',
    hair: '#2a1d18',
    clothes: '#f59e0b',
    ground: '#d7efe0',
    cut: 'crop',
    beard: true,
  },
  'chiara-romano': {
    skin: '#eebf9e',
    hair: '#2a1d18',
    clothes: '#334155',
    ground: '#f9d3dc',
    cut: 'bun',
    glasses: true,
  },
};

/**
 * Each kind needs four cuts, because anybody takes the place modulo 4; a shorter list would give
 * undefined there, hidden by the cast.
 */
const cuts = { woman: ['long', 'bob', 'bun', 'curls'], man: ['short', 'crop', 'curls', 'bald'] } as const;

/**
 * Skin, ground and cut follow from the place and take turns; the rest is drawn at random. A woman
 * at place 3 gets skin 6 % 5 = 1, ground 3 and cut 3, the curls. Steps of two through five skins
 * still reach all five. The draws run in the order of the properties, and a woman takes none for
 * the beard because the && stops first.
 */
function anybody(random: Random, kind: keyof typeof cuts, place: number): Look {
  return {
    skin: skins[(place * 2) % skins.length] as string,
    hair: pick(random, hairs),
    clothes: pick(random, clothes),
    ground: grounds[place % grounds.length] as string,
    cut: cuts[kind][place % 4] as Look['cut'],
    beard: kind === 'man' && random() < 0.45,
    glasses: random() < 0.3,
  };
}

/** What lies behind the head. */
const behind: Partial<Record<Look['cut'], string>> = {
  long: '<path d="M50 92C46 36 154 36 150 92L158 168H42Z"/>',
  bob: '<path d="M50 92C46 36 154 36 150 92L152 134Q100 146 48 134Z"/>',
  bun: '<circle cx="100" cy="36" r="19"/>',
  curls:
    '<circle cx="62" cy="72" r="22"/><circle cx="82" cy="50" r="22"/><circle cx="110" cy="46" r="23"/><circle cx="136" cy="66" r="23"/><circle cx="52" cy="96" r="15"/><circle cx="148" cy="96" r="15"/>',
};

/** What falls over the forehead. */
const fringe: Record<Look['cut'], string> = {
  long: '<path d="M58 96C54 40 146 40 142 96C138 74 124 66 108 62C96 76 72 78 58 96Z"/>',
  bob: '<path d="M58 92C54 40 146 40 142 92C132 76 118 74 100 74S68 76 58 92Z"/>',
  bun: '<path d="M58 90C56 42 144 42 142 90C134 68 118 62 100 62S66 68 58 90Z"/>',
  curls: '<path d="M60 84C60 48 140 48 140 84C128 68 116 72 100 66C84 72 72 68 60 84Z"/>',
  short:
    '<path d="M57 94C50 40 118 34 134 50C148 54 146 78 143 94C138 78 132 72 124 70C104 76 74 70 57 94Z"/>',
  crop: '<path d="M58 90C54 42 146 42 142 90C138 72 130 66 100 66S62 72 58 90Z"/>',
  bald: '',
};

/**
 * Later shapes cover earlier ones in SVG, so the order counts: ground, hair behind, clothes, neck,
 * ears, face, beard, fringe, then eyes, brows, mouth and glasses. Moving the hair behind after the
 * face would hide the face. A beard lies under the mouth, which then gets a lighter line.
 */
function portrait({ skin, hair, clothes: cloth, ground, cut, beard, glasses }: Look): string {
  const ink = '#3a2a26';
  return `<svg xmlns="http://www.w3.org/2000/svg" width="192" height="192" viewBox="0 0 200 200" style="display:block">
<rect width="200" height="200" fill="${ground}"/>
<g fill="${hair}">${behind[cut] ?? ''}</g>
<path d="M22 200C24 166 56 156 100 156S176 166 178 200Z" fill="${cloth}"/>
<path d="M84 132H116V158Q100 176 84 158Z" fill="${skin}"/><path d="M84 140Q100 154 116 140V148Q100 162 84 148Z" fill="#0002"/>
<circle cx="58" cy="100" r="9" fill="${skin}"/><circle cx="142" cy="100" r="9" fill="${skin}"/>
<path d="M58 92C58 40 142 40 142 92C142 124 124 146 100 146S58 124 58 92Z" fill="${skin}"/>
${beard ? `<path d="M59 102C60 132 78 150 100 150S140 132 141 102C136 118 122 116 100 116S64 118 59 102Z" fill="${hair}"/>` : ''}
<g fill="${hair}">${fringe[cut]}</g>
<g fill="${ink}"><circle cx="82" cy="97" r="4.2"/><circle cx="118" cy="97" r="4.2"/></g>
<g fill="none" stroke="${ink}" stroke-linecap="round" stroke-width="3">
<path d="M74 86Q82 81 90 85M110 85Q118 81 126 86" opacity=".7"/><path d="M100 101Q105 110 98 111" opacity=".35"/>
<path d="M86 ${beard ? '124Q100 134 114 124' : '122Q100 135 114 122'}" stroke="${beard ? '#f8e9e2' : '#a8443f'}" stroke-width="4"/>
${glasses ? '<g stroke-width="3.4"><circle cx="82" cy="97" r="13"/><circle cx="118" cy="97" r="13"/><path d="M95 95Q100 92 105 95"/></g>' : ''}
</g></svg>`;
}

/**
 * Women and men draw from this one generator, women first, so an extra draw for a woman changes
 * the people after her.
 */
const random = seeded(11);
/**
 * Twelve places go three times round the four cuts.
 */
const places = Array.from({ length: 12 }, (_, place) => place);
const looks = {
  ...people,
  ...Object.fromEntries(places.map((place) => [`woman-${place + 1}`, anybody(random, 'woman', place)])),
  ...Object.fromEntries(places.map((place) => [`man-${place + 1}`, anybody(random, 'man', place)])),
};

// The .jpg ending makes Playwright write JPEG, which has no transparency, and the ground rectangle
// leaves nothing bare. Six named people and two times twelve others make 30 pictures.
writePictures(
  Object.entries(looks).map(([name, look]) => ({
    file: join(__dirname, `circuit/town/portraits/${name}.jpg`),
    html: `<style>body{margin:0}</style>${portrait(look)}`,
    width: 192,
    height: 192,
  })),
);
