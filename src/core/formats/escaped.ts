const entities: Record<string, string> = {
  '&': '&amp;',
  '<': '&lt;',
  '>': '&gt;',
  '"': '&quot;',
  "'": '&#39;',
};

/** A value as the text of an HTML page, whatever it holds. */
export function escaped(value: unknown): string {
  return String(value ?? '').replace(/[&<>"']/g, (sign) => entities[sign] as string);
}
