/**
 * Styles are written once, for the dark palette. Under the light theme each colour of a style is
 * converted by its hue, saturation and lightness: dark greyish grounds become pale, light text dark,
 * and saturated colours (brand, status, buttons) stay as they are.
 */
type Hsl = { h: number; s: number; l: number };

function read(colour: unknown): Hsl | null {
  if (typeof colour !== 'string' || !/^#([0-9a-f]{3}|[0-9a-f]{6})$/i.test(colour)) return null;
  const digits = colour.length === 4 ? colour.replace(/[^#]/g, '$&$&') : colour;
  const [r, g, b] = [1, 3, 5].map((at) => Number.parseInt(digits.slice(at, at + 2), 16) / 255) as [
    number,
    number,
    number,
  ];
  const most = Math.max(r, g, b);
  const spread = most - Math.min(r, g, b);
  const l = most - spread / 2;
  if (spread === 0) return { h: 0, s: 0, l };
  const sixth =
    most === r ? ((g - b) / spread + 6) % 6 : most === g ? (b - r) / spread + 2 : (r - g) / spread + 4;
  return { h: sixth * 60, s: spread / (1 - Math.abs(2 * l - 1)), l };
}

const hsl = (h: number, s: number, l: number) => `hsl(${Math.round(h)}, ${Math.round(s)}%, ${l}%)`;

export function lightSurface<T>(colour: T): T | string {
  const parts = read(colour);
  if (!parts || parts.l === 0 || parts.l >= 0.36 || parts.s >= 0.65) return colour;
  const { h, s, l } = parts;
  if (s < 0.12) return l < 0.1 ? '#f6f7fa' : '#ffffff';
  return hsl(h, s * 50, l < 0.12 ? 97 : 95);
}

export function lightForeground<T>(colour: T, keep = false): T | string {
  const parts = keep ? null : read(colour);
  if (!parts) return colour;
  const { h, s, l } = parts;
  if (l > 0.86 && s < 0.3) return '#19202c';
  if (l <= 0.42) return colour;
  return s < 0.35 ? '#536073' : hsl(h, s * 100, 32);
}

const solidBlack = /^rgba?\(\s*0\s*,\s*0\s*,\s*0\s*(,\s*(0\.[4-9]\d*|1(\.0*)?)\s*)?\)$/i;

/** Whether what lies on this background keeps its own colours (white text stays white). */
export function coloredSurface(background: unknown, inherited: boolean): boolean {
  if (background === undefined || background === null || background === 'transparent') return inherited;
  if (typeof background === 'string' && solidBlack.test(background)) return true;
  const parts = read(background);
  if (!parts) return false;
  return parts.l === 0 || (lightSurface(background) === background && parts.l < 0.6);
}

function lightBorder(colour: unknown): unknown {
  const parts = read(colour);
  return parts && parts.l < 0.4 && parts.s < 0.65 ? '#ccd2dc' : colour;
}

export function lightStyle<S extends object>(style: S | undefined, keepText = false): S | undefined {
  if (!style) return undefined;
  const light = { ...style } as Record<string, unknown>;
  for (const name in light) {
    if (name === 'backgroundColor') light[name] = lightSurface(light[name]);
    else if (name === 'color' || name === 'textDecorationColor')
      light[name] = lightForeground(light[name], keepText);
    else if (name.endsWith('Color') && /border/i.test(name)) light[name] = lightBorder(light[name]);
  }
  return light as S;
}
