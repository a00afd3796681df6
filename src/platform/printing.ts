import { printAsync } from 'expo-print';

let last: { html: string; at: number; printed: Promise<void> } | undefined;

/**
 * Hands an HTML document to the phone's print service. The page takes a moment to be drawn: a double tap must not
 * open the service's window twice.
 */
export function printHtml(html: string): Promise<void> {
  const now = Date.now();
  if (last?.html !== html || now - last.at > 1_000) last = { html, at: now, printed: printAsync({ html }) };
  return last.printed;
}
