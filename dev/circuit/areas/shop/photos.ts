import { createHash } from 'node:crypto';
import { existsSync, readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';

/** The drawn dishes and shop fronts; `drawPhotos.ts` makes them. */
export const photoFolder = join(__dirname, 'photos');

/** "Crocchè di patate" is drawn in "crocche-di-patate.jpg". */
export function photoName(dish: string): string {
  const plain = dish
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '');
  return plain.replace(/[^a-z0-9]+/g, '-').replace(/^-|-$/g, '');
}

/** The same id for the same name, in the form that the service gives its ids. */
export function idFor(name: string): string {
  const digits = createHash('sha256').update(name).digest('hex');
  return digits.replace(/^(.{8})(.{4}).(.{3}).(.{3})(.{12}).*$/, '$1-$2-4$3-8$4-$5');
}

const namesById = new Map(
  (existsSync(photoFolder) ? readdirSync(photoFolder) : [])
    .filter((file) => file.endsWith('.jpg'))
    .map((file) => [idFor(file.slice(0, -4)), file.slice(0, -4)]),
);

export function photoOf(dish: string): string | null {
  const id = idFor(photoName(dish));
  return namesById.has(id) ? id : null;
}

export function photoById(id: unknown): Uint8Array | null {
  const name = namesById.get(String(id));
  return name ? readFileSync(join(photoFolder, `${name}.jpg`)) : null;
}
