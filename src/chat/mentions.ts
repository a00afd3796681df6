import type { GroupContact } from './groupRules';

/** A mention is "@" and a participant's name, as the group has it: names may hold blanks. */
const mentionOf = ({ name }: Pick<GroupContact, 'name'>) => `@${name}`;

/** The part of a name that is being written after "@"; null when none is. */
export function mentionQuery(text: string): string | null {
  const at = text.lastIndexOf('@');
  if (at < 0 || /\S/.test(text.charAt(at - 1))) return null;
  const query = text.slice(at + 1);
  return query.length > 30 || /[\n\r]/.test(query) ? null : query;
}

const folded = (text: string) => text.toLocaleLowerCase('it');

export function mentionCandidates(participants: GroupContact[], query: string, text: string): GroupContact[] {
  const wanted = folded(query.trim());
  return participants
    .filter((person) => {
      if (text.includes(mentionOf(person))) return false;
      const name = folded(person.name);
      return name.startsWith(wanted) || name.split(/\s+/).some((word) => word.startsWith(wanted));
    })
    .slice(0, 6);
}

/** The text with a whole name in the place of the one that was being written. */
export function insertMention(text: string, name: string): string {
  const at = text.lastIndexOf('@');
  const before = at < 0 ? text : text.slice(0, at);
  const gap = at < 0 && /\S$/.test(before) ? ' ' : '';
  return `${before}${gap}${mentionOf({ name })} `;
}

/** Whom a text mentions. The longest names come first: "@Anna Maria" is not about Anna. */
export function mentionedIds(text: string, participants: GroupContact[]): string[] {
  const taken = new Set<number>();
  const mentioned = new Set<string>();
  for (const person of participants
    .filter(({ name }) => name)
    .sort((one, other) => other.name.length - one.name.length)) {
    const place = freePlace(text, mentionOf(person), taken);
    if (place < 0) continue;
    taken.add(place);
    mentioned.add(person.memberId);
  }
  return [...mentioned].slice(0, 20).sort();
}

function freePlace(text: string, mention: string, taken: Set<number>): number {
  let place = text.indexOf(mention);
  while (place >= 0) {
    const isWhole = !/^[\p{L}\p{N}]/u.test(text.slice(place + mention.length, place + mention.length + 2));
    if (isWhole && !taken.has(place)) return place;
    place = text.indexOf(mention, place + 1);
  }
  return -1;
}
