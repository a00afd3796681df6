import { type Checked, matching, object, oneOf } from '#/core/checks/check';
import { parsed } from '#/core/requests/parsed';
import { storeId } from './employeeCommands';

const activation = object({ type: oneOf('employee_activation'), punto_vendita_id: storeId });
const clock = object({
  type: oneOf('employee_clock'),
  punto_vendita_id: storeId,
  code: matching(/^[0-9a-f]{12}$/),
});

/** The store that a staff activation code names: as plain JSON, encoded, or in a link. */
export function parseEmployeeActivationQr(text: unknown): { storeId: string } {
  try {
    return { storeId: readActivation(text).punto_vendita_id };
  } catch {
    throw new Error('INVALID_EMPLOYEE_QR');
  }
}

function readActivation(text: unknown): Checked<typeof activation> {
  if (typeof text !== 'string' || text.length > 4096) throw new Error('TOO_LONG');
  const given = text.trim();
  const code = /^https?:\/\//i.test(given) ? codeInLink(given) : given;
  const content: unknown = JSON.parse(code.startsWith('{') ? code : decoded(code));
  if (!activation(content)) throw new Error('OTHER_CODE');
  return content;
}

function codeInLink(link: string): string {
  const url = new URL(link);
  const [code, ...more] = url.searchParams.getAll('activate');
  if (code === undefined || more.length > 0 || url.username || url.password || url.hash) {
    throw new Error('OTHER_LINK');
  }
  return code;
}

const digits = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/';

/**
 * Reads base64 in both its alphabets; not every engine brings `atob`. What matters in the content is ASCII,
 * so its bytes serve as characters.
 */
function decoded(code: string): string {
  const base64 = decodeURIComponent(code).replaceAll(' ', '+');
  if (base64.length > 3072 || !/^[A-Za-z0-9+/_-]*={0,2}$/.test(base64)) throw new Error('NOT_BASE64');
  const text = base64.replace(/=+$/, '').replaceAll('-', '+').replaceAll('_', '/');
  if (text.length % 4 === 1) throw new Error('NOT_BASE64');

  const bytes: number[] = [];
  let bits = 0;
  let held = 0;
  for (const digit of text) {
    bits = ((bits << 6) | digits.indexOf(digit)) & 0xffff;
    held += 6;
    if (held >= 8) {
      held -= 8;
      bytes.push((bits >> held) & 0xff);
    }
  }
  if (bytes.length > 2048) throw new Error('TOO_LONG');
  return String.fromCharCode(...bytes);
}

/** The store's clock code, which changes all the time. */
export function parseStoreClockQr(text: unknown): { storeId: string; code: string } {
  const content = typeof text === 'string' && text.length <= 4096 ? parsed(text) : null;
  if (!clock(content)) throw new Error('INVALID_CLOCK_QR');
  return { storeId: content.punto_vendita_id, code: content.code };
}
