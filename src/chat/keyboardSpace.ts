/** How far the conversation reaches below the keyboard's top edge. */
export function keyboardOverlap(frameBottom: number, keyboardTop: number): number {
  return frameBottom > 0 && keyboardTop > 0 ? Math.max(0, frameBottom - keyboardTop) : 0;
}

/**
 * The space to keep free for the keyboard. Some phones make the window smaller for it, some don't, and some do so
 * by less than the keyboard's height.
 */
export function keyboardPadding(
  keyboardHeight: number,
  heightWithout: number,
  height: number,
  overlap = 0,
): number {
  if (keyboardHeight <= 0) return 0;
  const givenUp = Math.max(0, heightWithout - height);
  return Math.max(0, keyboardHeight - givenUp, Number.isFinite(overlap) ? overlap : 0);
}
