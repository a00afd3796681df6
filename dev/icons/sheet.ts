// Draws every icon with its name, at the sizes of the app and on both grounds: npx tsx dev/icons/sheet.ts
import { mkdirSync, writeFileSync } from 'node:fs';
import { iconPaths } from '../../src/ui/iconPaths';
import { writePictures } from './pictures';

const sizes = [20, 22, 44];

function icon(name: string, path: string, size: number): string {
  // One drawing is a filled shape and the others are lines. Both paint with currentColor, so the
  // section around them decides the colour.
  const ink =
    name === 'WhatsApp'
      ? 'fill="currentColor"'
      : 'fill="none" stroke="currentColor" stroke-width="1.7" stroke-linecap="round" stroke-linejoin="round"';
  return `<svg width="${size}" height="${size}" viewBox="0 0 24 24"><path d="${path}" ${ink}/></svg>`;
}

function cell([name, path]: [string, string]): string {
  return `<figure>${sizes.map((size) => icon(name, path, size)).join('')}<figcaption>${name}</figcaption></figure>`;
}

/**
 * One string of cells goes into both sections, since no cell holds a colour of its own.
 */
const cells = Object.entries(iconPaths).map(cell).join('');
const html = `<!doctype html><meta charset="utf-8"><title>Icons</title><style>
  body { margin: 0; font: 11px system-ui, sans-serif }
  section { display: grid; grid-template-columns: repeat(10, 1fr); gap: 14px 6px; padding: 16px }
  .light { background: #fff; color: #1b2230 }
  .dark { background: #0b0f17; color: #f4f6fa }
  figure { margin: 0; display: flex; flex-wrap: wrap; align-items: center; gap: 8px }
  figcaption { width: 100%; opacity: 0.7 }
</style><section class="light">${cells}</section><section class="dark">${cells}</section>`;

// writeFileSync makes no folder, so the folder must stand before the next line runs.
mkdirSync('screens', { recursive: true });
writeFileSync('screens/icons.html', html);
// Without a height the picture grows with the page. Scale 2 turns 1320 CSS pixels into 2640 in the
// PNG.
writePictures([{ file: 'screens/icons.png', html, width: 1320, scale: 2 }]);
