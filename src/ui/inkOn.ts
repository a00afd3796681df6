/** What signs and words on a colour are drawn in: white, or near-black where the colour is nearly as bright as white. */
export function inkOn(colour: string): string {
  const [red, green, blue] = [1, 3, 5].map(
    (at) => (Number.parseInt(colour.slice(at, at + 2), 16) / 255) ** 2.2,
  ) as [number, number, number];
  // White by its name, which the light theme doesn't take for a text on a pale ground.
  return 0.21 * red + 0.72 * green + 0.07 * blue > 0.38 ? '#19202c' : 'white';
}
