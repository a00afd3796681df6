import { apiOrigin } from '#/core/requests/origin';
import { settings } from '#/core/settings';

/** Where invite links lead. */
export const INVITE_ORIGIN = settings.inviteOrigin;

/** Where they led before: such links are still read. */
export const LEGACY_INVITE_ORIGINS = [apiOrigin(settings.website)].filter((origin) => origin !== null);

export function inviteLink(code: string): string {
  return `${INVITE_ORIGIN}/accedi?ref=${encodeURIComponent(code)}`;
}

/** What a member sends with the link, signed with the first name when there is one. */
export function inviteMessage(link: string, name = ''): string {
  const invitation =
    'Ordino su ZEFO e ogni ordine mi ridà punti da riusare. Iscriviti con il mio link e inizi anche tu:';
  const [firstName] = name.trim().split(/\s+/);
  return [invitation, link, ...(firstName ? [`— ${firstName}`] : [])].join('\n');
}
