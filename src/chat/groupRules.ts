import { type Checked, flag, list, object, oneOf, onlyFields, text } from '#/core/checks/check';
import { cashUuid } from '#/core/requests/commands';
import { asWritten, counted, filled, type Translate } from '#/i18n/filled';
import type { ChatConversation } from '#/member/sectionRecords';

/** With the member themselves. */
export const groupMaxPeople = 50;
export const groupTitleMax = 60;

export function cleanGroupTitle(title: string): string {
  return title.replace(/\s+/g, ' ').trim();
}

export function validGroupTitle(title: string): boolean {
  return text(groupTitleMax, 1)(cleanGroupTitle(title));
}

const role = oneOf('admin', 'member');
const participantShape = { memberId: cashUuid, name: text(200), role, me: flag };
const groupShape = {
  conversationId: text(),
  title: text(200),
  /** What the member is in the group. */
  myRole: role,
  participants: list(object(participantShape), 60, 1),
};
const group = object(groupShape);

export type GroupInfo = Checked<typeof group>;
export type GroupParticipant = GroupInfo['participants'][number];

export function parseGroupInfo(reply: unknown, conversationId: string): GroupInfo | null {
  if (!group(reply) || reply.conversationId !== conversationId) return null;
  if (reply.participants.filter(({ me }) => me).length !== 1) return null;
  const participants = reply.participants.map((person) => onlyFields(participantShape, person));
  return { ...onlyFields(groupShape, reply), participants };
}

const qrPrefix = 'ZEFO-GRUPPO:';

/** The code in a text that was typed or scanned, however it is written. */
export function inviteCode(typed: string): string | null {
  const written = typed.trim().toUpperCase();
  const code = (written.startsWith(qrPrefix) ? written.slice(qrPrefix.length) : written).replace(
    /[\s-]/g,
    '',
  );
  return /^[A-HJ-NP-Z2-9]{8}$/.test(code) ? code : null;
}

export const inviteCodeShown = (code: string): string => `${code.slice(0, 4)} ${code.slice(4)}`;

export const inviteQrValue = (code: string): string => qrPrefix + code;

export function inviteShareText(title: string, code: string, t: Translate = asWritten): string {
  const text =
    'Entra nel gruppo «{title}» su ZEFO: apri Messaggi, tocca «Nuovo gruppo», poi «Entra con un codice» e scrivi {code}.';
  return filled(t(text), { title, code: inviteCodeShown(code) });
}

const hour = 3_600_000;
const day = 24 * hour;

export function inviteExpiry(expiresAt: string, now: Date | number, t: Translate = asWritten): string {
  const left = Date.parse(expiresAt) - new Date(now).getTime();
  if (!(left > 0)) return t('Scaduto');
  const days = Math.floor(left / day);
  if (days === 1) return t('Valido ancora 1 giorno');
  if (days > 1) return filled(t('Valido ancora {days} giorni'), { days });
  return counted(t, 'Valido ancora {count} ore', Math.max(1, Math.floor(left / hour)));
}

const causes: Record<string, string> = {
  CHAT_GROUP_CONTACT_REQUIRED: 'Puoi aggiungere solo persone con cui hai già una chat.',
  CHAT_GROUP_INVITE_INVALID: 'Codice non valido o scaduto. Chiedine uno nuovo a chi amministra il gruppo.',
  CHAT_GROUP_FULL: 'Il gruppo è pieno (50 persone).',
  CHAT_GROUP_ADMIN_REQUIRED: 'Solo chi amministra il gruppo può farlo.',
  CHAT_GROUP_MEMBER_NOT_FOUND: 'Questa persona non è più nel gruppo.',
};

const statuses: Record<number, string> = {
  403: 'Non fai più parte di questo gruppo.',
  400: 'I gruppi non sono ancora attivi su questo account.',
  401: 'Sessione scaduta. Accedi di nuovo.',
  408: 'Connessione lenta. Riprova.',
};

/** Why something about a group failed. */
export function groupNotice(status?: number | null, causeCode?: string | null): string {
  if (causeCode && Object.hasOwn(causes, causeCode)) return causes[causeCode] as string;
  return statuses[status ?? 0] ?? 'Operazione non riuscita. Riprova.';
}

export type GroupContact = { memberId: string; name: string };

const byName = new Intl.Collator('it');

/** The people whom the member talks with: only they can be added to a group. */
export function addableContacts(
  rows: Pick<ChatConversation, 'kind' | 'otherMemberId' | 'title'>[],
  leftOut: Iterable<string>,
): GroupContact[] {
  const taken = new Set(leftOut);
  const contacts: GroupContact[] = [];
  for (const { kind, otherMemberId, title } of rows) {
    if (kind !== 'direct' || !otherMemberId || taken.has(otherMemberId)) continue;
    taken.add(otherMemberId);
    contacts.push({ memberId: otherMemberId, name: title });
  }
  return contacts.sort((one, other) => byName.compare(one.name, other.name));
}
