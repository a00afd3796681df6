/*
 * Describes what the support service sends and what the app says about it. Replies arrive as
 * unknown and leave deskPageIn and deskMessagesIn as typed rows that went through soundRows with
 * the shapes declared here. Codes stay plain text and get their label only when shown, and
 * failures become sentences through one shared table.
 */
import { type Checked, flag, maybeText, object, optional, text, whole } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { errorText, readingText } from '#/core/requests/errorText';

export const deskPath = '/api/mobile/v1/admin-support';

/**
 * The keys are the codes that the chips hand back when pressed, and their order is the order of
 * the chips.
 */
export const deskStatuses: Record<string, string> = {
  open: 'Aperta',
  in_progress: 'In corso',
  waiting_customer: 'Attesa cliente',
  resolved: 'Risolta',
  closed: 'Chiusa',
};

export const deskPriorities: Record<string, string> = {
  low: 'Bassa',
  normal: 'Normale',
  high: 'Alta',
  urgent: 'Urgente',
};

/** The label of a code that the app may not know yet. */
export const labelOf = (labels: Record<string, string>, code: string) =>
  Object.hasOwn(labels, code) ? (labels[code] as string) : code;

/**
 * status and priority are any text and not just the known codes, so a conversation with a new code
 * still passes the check and labelOf shows the code itself.
 */
const conversation = object({
  id: text(),
  subject: text(),
  customerName: text(),
  customerEmail: maybeText,
  customerUserId: text(),
  status: text(),
  priority: text(),
  /** How many of its messages the staff have not read. */
  unread: whole(0),
  lastMessage: maybeText,
  lastAt: maybeText,
});

export type SupportDeskConversation = Checked<typeof conversation>;

export type SupportDeskPage = {
  conversations: SupportDeskConversation[];
  stats?: { open: number; inProgress: number; unread: number };
  truncated: boolean;
};

export function deskPageIn(reply: unknown): SupportDeskPage {
  const { conversations, stats, truncated } = (reply ?? {}) as Partial<SupportDeskPage>;
  // Only a real true counts as truncated; a missing value gives false.
  return { conversations: soundRows(conversations, conversation), stats, truncated: truncated === true };
}

const message = object({
  id: text(),
  /** "support" for the staff, "system" for the service itself, and anything else for the customer. */
  senderType: text(),
  senderName: maybeText,
  content: text(),
  /** Only the staff see it. */
  internal: optional(flag),
  createdAt: text(),
});

export type SupportDeskMessage = Checked<typeof message>;

export function deskMessagesIn(reply: unknown): SupportDeskMessage[] {
  // A null reply gives undefined here and doesn't throw.
  return soundRows((reply as { messages?: unknown } | null)?.messages, message);
}

/**
 * Shared by readings and commands; the functions below differ in the sentence used when no entry
 * fits.
 */
const texts: Record<string, string> = {
  SUPPORT_INTERFACE_DISABLED: 'Supporto Admin non ancora disponibile.',
  SUPPORT_FORBIDDEN: 'Questo account non ha i permessi necessari.',
  SUPPORT_CLOSED: 'La conversazione è chiusa o risolta: riaprila prima di rispondere.',
  SUPPORT_RATED_LOCKED: 'Conversazione già valutata dal cliente: può solo restare chiusa.',
  SUPPORT_NOT_FOUND: 'Conversazione non trovata.',
  IDEMPOTENCY_CONFLICT: 'Operazione già registrata con dati diversi. Riapri la conversazione.',
  RESULT_UNKNOWN: 'Esito non ricevuto. Controlla la conversazione prima di ripetere.',
};

export const deskMessage = (failure: unknown) =>
  readingText(failure, texts, 'Conversazioni non disponibili. Controlla la connessione e riprova.');

export const threadMessage = (failure: unknown) => readingText(failure, texts, 'Messaggi non disponibili.');

export const deskCommandMessage = (failure: unknown) =>
  errorText(failure, texts, 'Operazione non riuscita. Riprova.');
