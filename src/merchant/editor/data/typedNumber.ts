/** A number as people write it, with a comma or a point; NaN for what is none. An empty text is 0. */
export function typedNumber(text: string): number {
  return Number(text.trim().replace(',', '.'));
}
