import type { AddressSuggestion } from '#/merchant/editor/data/storePosition';
import type { Command } from '../../machine/commandArea';
import { streets } from '../nearbyAddress';
import { managedShop } from '../shop/shops';

/** The streets of the town that begin a word like the person's, with the house number that they typed. */
export function suggestAddress({ person, body, circuit }: Command<{ storeId: string; query: string }>) {
  managedShop(person, body.storeId, circuit);
  const words = plain(body.query).match(/[a-z]{4,}/g) ?? [];
  const [number = '1'] = /\d+/.exec(body.query) ?? [];
  const suggestions: AddressSuggestion[] = streets
    .filter(([street]) => words.some((word) => plain(street).includes(word)))
    .map(([street, postalCode, latitude, longitude]) => ({
      label: `${street} ${number}, ${postalCode} Liège`,
      latitude,
      longitude,
    }));
  return { suggestions };
}

const plain = (text: string) => text.toLowerCase().normalize('NFD').replace(/\p{M}/gu, '');
