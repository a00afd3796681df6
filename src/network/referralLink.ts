import { exactObject, matching } from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import { apiOrigin } from '#/core/requests/origin';
import { INVITE_ORIGIN, LEGACY_INVITE_ORIGINS } from '#/member/inviteLink';

const code = matching(/^[A-Za-z0-9_-]{1,128}$/);
const entry = exactObject({ code });

/** The invite code that a person received through a link. */
export type ReferralEntry = { code: string };

const paths = ['/accedi', '/Ref', '/Register', '/ref', '/register', '/'];
const parameters = ['ref', 'ref__', 'r', 'sponsor', 'referral'];
const longestLink = 4096;

function isInvitation(url: URL, origins: string[]): boolean {
  if (url.username || url.password) return false;
  if (url.protocol === 'zarorevo:') {
    return url.hostname === 'referral' && ['', '/register'].includes(url.pathname);
  }
  return url.protocol === 'https:' && origins.includes(url.origin) && paths.includes(url.pathname);
}

/** The link's parameters; those of its own query win over those in its fragment. */
function givenParameters(url: URL): Map<string, string> {
  const given = new Map<string, string>();
  for (const [name, value] of new URLSearchParams(url.hash.split('?')[1] ?? '')) {
    if (value && !given.has(name)) given.set(name, value);
  }
  for (const [name, value] of url.searchParams) {
    if (value) given.set(name, value);
  }
  return given;
}

/** The invitation in a link, or null when it is none; fails when it is one with a malformed code. */
export function referralEntry(
  link: string,
  origin: string,
  inviteOrigin = INVITE_ORIGIN,
): ReferralEntry | null {
  if (apiOrigin(origin) !== origin || link.length > longestLink || !URL.canParse(link)) return null;
  const url = new URL(link);
  if (!isInvitation(url, [origin, inviteOrigin, ...LEGACY_INVITE_ORIGINS])) return null;
  const given = givenParameters(url);
  const deciding = parameters.find((name) => given.has(name));
  if (!deciding) return null;
  const value = given.get(deciding)?.trim();
  if (!code(value)) throw new Error('INVALID_REFERRAL_LINK');
  return { code: value };
}

export function storedReferral(stored: string): ReferralEntry {
  const value: unknown = JSON.parse(stored);
  if (!entry(value)) throw new Error('INVALID_REFERRAL_LINK');
  return value;
}

export function referralEntryKey(origin: string): string {
  if (apiOrigin(origin) !== origin) throw new Error('INVALID_ORIGIN');
  return `zefo-referral-entry-v1-${hexadecimal(origin, 2)}`;
}
