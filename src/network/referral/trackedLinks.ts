import { matching } from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';
import { keptValue } from '#/core/kept/keptValue';
import { INVITE_ORIGIN, LEGACY_INVITE_ORIGINS } from '#/member/inviteLink';

const inviteCode = matching(/^[A-Za-z0-9_-]{1,128}$/);

/** Where a link was put, and what for: both free words of the member's. */
export type Tracking = { source: string; campaign: string };

/** The invite link, marked with where it is put. */
export function referralLink(code: string, { source, campaign }: Tracking, defaultSource: string): string {
  if (!inviteCode(code)) throw new Error('INVITE_UNAVAILABLE');
  const link = new URL(`${INVITE_ORIGIN}/accedi`);
  const marks = { ref: code, source: source.trim() || defaultSource, campaign: campaign.trim() };
  for (const [name, value] of Object.entries(marks)) {
    if (value) link.searchParams.set(name, value);
  }
  return link.toString();
}

/** The address that hands a link to another app; null for one that takes no links. */
export function shareTarget(kind: string, link: string): string | null {
  const text = encodeURIComponent(`🔥 Scopri Nubix e guadagna cashback su ogni acquisto! ${link}`);
  switch (kind) {
    case 'whatsapp':
      return `https://wa.me/?text=${text}`;
    case 'facebook':
      return `https://www.facebook.com/sharer/sharer.php?u=${encodeURIComponent(link)}`;
    case 'email':
      return `mailto:?subject=${encodeURIComponent('Scopri Nubix')}&body=${text}`;
    default:
      return null;
  }
}

const most = 20;
const longest = 2048;
const beginnings = [INVITE_ORIGIN, ...LEGACY_INVITE_ORIGINS].map((origin) => `${origin}/accedi?`);

function isSavedLink(link: unknown): link is string {
  return (
    typeof link === 'string' &&
    link.length <= longest &&
    beginnings.some((beginning) => link.startsWith(beginning))
  );
}

/** The links in a stored text, oldest first: whatever is none is passed over. */
export function savedLinks(stored: string | null): string[] {
  try {
    const links: unknown = JSON.parse(stored || '[]');
    return Array.isArray(links) ? links.filter(isSavedLink).slice(-most) : [];
  } catch {
    return [];
  }
}

/** What the list shows of where a link was put. */
export function linkSource(link: string): string {
  const source = URL.canParse(link) ? new URL(link).searchParams.get('source') : null;
  return source && source !== 'custom' ? source : '';
}

/** The links that a member made on this phone. */
export function linkStore(origin: string, memberId: string) {
  const kept = keptValue(`zefo-network-links-v1-${hexadecimal(origin, 2)}-${memberId.toLowerCase()}`, {
    parse: savedLinks,
    unreadable: 'goes',
  });
  return {
    key: kept.key,
    read: async () => (await kept.read()) ?? [],
    async add(link: string) {
      if (!isSavedLink(link)) throw new Error('INVITE_UNAVAILABLE');
      await kept.change((links) => [...(links ?? []), link]);
    },
  };
}
