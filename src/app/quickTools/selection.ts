import { list, text } from '#/core/checks/check';
import { keptValue } from '#/core/kept/keptValue';
import { parsed } from '#/core/requests/parsed';
import { quickTools } from './catalogue';

const keys = list(text());

/** The stored selection; null when the person never chose, which means the defaults. */
export function parseQuickTools(stored: string | null): string[] | null {
  if (stored === null) return null;
  const value = parsed(stored);
  if (!keys(value)) throw new Error('INVALID_QUICK_TOOLS');
  return [...new Set(value)].filter((key) => quickTools.some((tool) => tool.key === key));
}

/** Storage keys take few characters, so an origin and a subject are written by their code points. */
const spelled = (words: string) =>
  [...words].map((character) => character.codePointAt(0)?.toString(16)).join('-');

export function quickToolsStorageKey(origin: string, identity: string): string {
  return `zefo.quick-tools.v1.${spelled(origin)}.${spelled(identity)}`;
}

export const keptQuickTools = (key: string) =>
  keptValue(key, { parse: (text) => parseQuickTools(text) ?? [], unreadable: 'stays' });
