/** Spells a text for the key of a stored value, which takes few characters. Every stored key rests on this form. */
export function hexadecimal(characters: Iterable<string>, digits = 1): string {
  return Array.from(characters, (character) =>
    character.charCodeAt(0).toString(16).padStart(digits, '0'),
  ).join('');
}
