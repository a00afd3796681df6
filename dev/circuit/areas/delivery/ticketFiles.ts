import { readFileSync } from 'node:fs';
import { join } from 'node:path';

/** The photo of one of the tickets that the circuit begins with, as base64 text. */
export function photoOfTicket(number: string): string {
  return readFileSync(join(__dirname, 'tickets', `${number}.jpg`)).toString('base64');
}
