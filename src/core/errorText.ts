/** The text that an area has for the code of a failure, or its text for all others. */
export function errorText(error: unknown, texts: Record<string, string>, otherwise: string): string {
  const code = error instanceof Error ? error.message : '';
  return Object.hasOwn(texts, code) ? (texts[code] as string) : otherwise;
}
