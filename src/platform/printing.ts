import { printAsync } from 'expo-print';

/** Hands an HTML document to the phone's print service. */
export function printHtml(html: string): Promise<void> {
  return printAsync({ html });
}
