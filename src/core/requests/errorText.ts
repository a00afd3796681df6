/** The code that a failure carries as its message, or "" for anything else that was thrown. */
export function codeOf(error: unknown): string {
  return error instanceof Error ? error.message : '';
}

/** The text that an area has for the code of a failure, or its text for all others. */
export function errorText(error: unknown, texts: Record<string, string>, otherwise: string): string {
  const code = codeOf(error);
  return Object.hasOwn(texts, code) ? (texts[code] as string) : otherwise;
}

/** The same for a reading that failed. Out of time, it would be told like a command whose outcome is open. */
export function readingText(error: unknown, texts: Record<string, string>, otherwise: string): string {
  return errorText(error, { ...texts, RESULT_UNKNOWN: otherwise }, otherwise);
}
