/** The shop's dark palette; the kit converts it for the light theme. */
export const shopColors = {
  background: '#0f1015',
  card: '#181b22',
  border: '#30343e',
  text: '#f1f2f5',
  muted: '#a9adb8',
  red: '#ed1044',
  green: '#079b75',
};

/** Colours that each say one thing. */
export const shopTones = {
  /** Surfaces within a card: photos, steppers, tracks, tiles. */
  inner: '#22252e',
  /** Rows of an order, and the totals of its review. */
  row: '#1d2027',
  /** What is earned or added. */
  earned: '#75dcb7',
  /** The ground under earned points. */
  earnedGround: '#123c32',
  blue: '#2861ee',
  /** The border of a product that is in the cart. */
  inCart: '#dd3158',
};
