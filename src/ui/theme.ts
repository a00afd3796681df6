/**
 * The dark palette in which every style is written; the kit converts it for the light theme. Cards are
 * greyer than the ground, so that they turn white on a pale one.
 */
export const colours = {
  ground: '#0b0f17',
  card: '#1d2024',
  raised: '#282d36',
  line: '#333944',
  /** What a bar fills, and a line drawn as a view: the light theme would turn a solid grey as pale as its card. */
  groove: '#79849650',
  text: '#f5f6f8',
  muted: '#a3abba',
  /** What carries the circuit's colour: signs, marks, the first of several series. */
  brand: '#e61e4b',
  accent: '#e11d48',
  accentText: '#ff5478',
  accentGround: '#3a1620',
  gold: '#f5bf38',
  good: '#41c99a',
  goodGround: '#12322a',
  warning: '#fb923c',
  info: '#629de8',
  infoGround: '#16263c',
  violet: '#a78bfa',
  danger: '#f87171',
};

export const space = { xs: 4, s: 8, m: 12, l: 16, xl: 24 };
export const radius = { small: 10, medium: 14, large: 18, round: 999 };

/** The app gets no wider than this: on a tablet its pages and sheets stand in the middle. */
export const widest = { alignSelf: 'center', maxWidth: 640, width: '100%' } as const;

/** The ground of a control that isn't loud. In the light theme hardly more than its edge tells it from the page. */
export const quietGround = { backgroundColor: colours.raised, borderColor: colours.line, borderWidth: 1 };

/** What such a control turns to once it is chosen: its edge is lost in the colour. */
export const solid = (colour: string) => ({ backgroundColor: colour, borderColor: colour });

/** A ground that hints at a colour within an edge of it, in both themes. */
export const tinted = (colour: string) => ({
  backgroundColor: `${colour}1a`,
  borderColor: `${colour}59`,
  borderWidth: 1,
});

/** Text sizes by what they are for. */
export const font = { tiny: 11, small: 13, body: 15, strong: 17, title: 20, hero: 28 };

/** Texts that explain: in whole sentences, and in the small print beside a control. */
export const prose = { color: colours.muted, fontSize: font.body, lineHeight: 22 };
export const smallPrint = { color: colours.muted, fontSize: font.small, lineHeight: 19 };
