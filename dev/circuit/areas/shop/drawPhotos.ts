/**
 * Draws the photos of the preview's dishes and stores into dev/circuit/areas/shop/photos:
 * `npx tsx dev/circuit/areas/shop/drawPhotos.ts`. Needed again only for new dishes, stores or looks; names after it
 * draw only what is called so.
 */
import { join } from 'node:path';
import type { CatalogItem } from '#/shop/service/pricing';
import { writePictures } from '../../../icons/pictures';
import { seeded } from '../../../testing/random';
import { createCircuit } from '../../machine/circuit';
import { drinks } from './drawing/drinks';
import { front } from './drawing/fronts';
import { gelato, isGelato } from './drawing/gelato';
import { pizza } from './drawing/pizza';
import { plates } from './drawing/plates';
import { height, width } from './drawing/scene';
import { photoFolder, photoName } from './photos';
import { shopsOf } from './shops';

function dish({ name, description, category, ingredients }: CatalogItem): string {
  // The seed is the last three bytes of the name, so Cola gives 0x6f6c61 and the same name starts
  // from the same seed on every run.
  const random = seeded(Number.parseInt(Buffer.from(name).toString('hex').slice(-6), 16));
  if (category === 'pizza') return pizza(name, `${description} ${ingredients.join(' ')}`, random);
  if (isGelato(name)) return gelato(name, random);
  const drawing = plates[name]?.(random, description) ?? drinks[name]?.();
  // The pages are built before writePictures is called, so one unknown dish stops the run before
  // any picture is written.
  if (!drawing) throw new Error(`Nobody knows what ${name} looks like.`);
  return drawing;
}

const shops = shopsOf(createCircuit());
/**
 * A dish on several menus is drawn once, from the last menu that has it. Promotions get no photo
 * of their own.
 */
const items = new Map(
  shops.flatMap(({ menu }) => menu.filter((item) => !item.promotion)).map((item) => [item.name, item]),
);
const wanted = process.argv.slice(2);
/**
 * Arguments match any part of a name, with capitals counting, and apply to dishes and stores
 * alike.
 */
const isWanted = ({ name }: { name: string }) =>
  wanted.length === 0 || wanted.some((part) => name.includes(part));

// Dishes take the size of the drawing scene, while the stores' 480 by 320 is the size of the SVG
// that front returns.
writePictures([
  ...[...items.values()].filter(isWanted).map((item) => ({
    file: join(photoFolder, `${photoName(item.name)}.jpg`),
    html: dish(item),
    width,
    height,
  })),
  ...shops.filter(isWanted).map(({ name, category }, place) => ({
    file: join(photoFolder, 'stores', `${photoName(name)}.jpg`),
    html: front(name, category, place),
    width: 480,
    height: 320,
  })),
]);
