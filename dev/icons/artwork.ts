// Draws the pictures of the product's mark into assets/: npx tsx dev/icons/artwork.ts
import { markColours, markPaths } from '../../src/ui/markPaths';
import { type Picture, writePictures } from './pictures';

const ground = '#0b0f17';

function colouredMark(): string {
  return `<path d="${markPaths.rest}" fill="${markColours.letter}" fill-opacity="0.32"/>
    <path d="${markPaths.letter}" fill="${markColours.letter}"/>
    <path d="${markPaths.coin}" fill="${markColours.coin}"/>`;
}

/** For places that keep the shape alone and choose the colour themselves. */
function plainMark(): string {
  return `<path d="${markPaths.letter}${markPaths.coin}" fill="#fff"/>`;
}

/** The mark in the middle of a square of 100 by 100, as wide as told. */
function centred(mark: string, width: number): string {
  const margin = (100 - width) / 2;
  return `<g transform="translate(${margin} ${margin}) scale(${width / 50})">${mark}</g>`;
}

/** Phones cut the first picture to a circle, so the mark and the name keep within one. */
function splash(): string {
  const name =
    'M0 0h12L0 20h12M31 0H20v20h11M20 10h9M51 0H40v20M40 10h9M68 0a10 10 0 0 1 0 20 10 10 0 0 1 0-20z';
  return `<g transform="translate(30 14) scale(${40 / 50})">${colouredMark()}</g>
    <g transform="translate(23.5 66) scale(0.68)"><path d="${name}" fill="none" stroke="#f4f6fa"
      stroke-width="5" stroke-linecap="round" stroke-linejoin="round"/></g>`;
}

function picture(name: string, size: number, drawing: string, background = 'transparent'): Picture {
  const html = `<body style="margin:0;background:${background}">
    <svg style="display:block" width="${size}" height="${size}" viewBox="0 0 100 100">${drawing}</svg>`;
  return { file: `assets/${name}.png`, html, width: size, height: size };
}

writePictures([
  picture('icon', 1024, centred(colouredMark(), 62), ground),
  picture('adaptive-foreground', 1024, centred(colouredMark(), 44)),
  picture('adaptive-monochrome', 1024, centred(plainMark(), 44)),
  picture('notification', 96, centred(plainMark(), 92)),
  picture('splash', 1024, splash()),
  picture('favicon', 48, centred(colouredMark(), 100)),
]);
