import { type Checked, nullable, object, text, whole } from '#/core/checks/check';
import { soundRows } from '#/core/checks/soundRows';
import { decimalEuros } from '#/core/formats/money';
import { codeOf } from '#/core/requests/errorText';
import { deletePicture } from '#/platform/pictures';
import { ZefoTicket } from '#/platform/zefoTicket';
import type { Send } from './deliveryDraft';

const ticketScan = object({
  /** Where an image view finds the photo. */
  uri: text(),
  /** Names the kept photo, on the server too. */
  fingerprint: text(),
  /** What is printed on it; "" when nothing was legible. */
  text: text(),
});

const photoDraft = object({ id: text(), fingerprint: text(), created_at: text() });

const keptPhoto = object({ fingerprint: text(), base64: text() });

const aiFields = object({
  delivery_address: text(),
  customer_name: text(),
  customer_phone: text(),
  notes: text(),
  receipt_reference: text(),
  /** In cents; null when no total was made out. */
  amountMinor: nullable(whole(0)),
});

export type TicketScan = Checked<typeof ticketScan>;
/** A photo that the server keeps until there is a run for it. */
export type TicketPhotoDraft = Checked<typeof photoDraft>;
/** What the server made out on a photo; texts may be empty. */
export type TicketAiFields = Checked<typeof aiFields>;

/** A store's tickets, as one account photographs them. */
export type TicketPlace = { merchantId: string; scope: string };

export function parseScan(json: string): TicketScan {
  const scan: unknown = JSON.parse(json);
  if (!ticketScan(scan)) throw new Error('INVALID_SCAN');
  return scan;
}

/** Keeps a photo on the phone and reads it. The file that it came in is deleted. */
export async function recognizeTicket(uri: string, scope: string): Promise<TicketScan> {
  try {
    if (!ZefoTicket) throw new Error('PHOTO_CLIENT_UNAVAILABLE');
    return parseScan(await ZefoTicket.recognize(uri, scope));
  } finally {
    deletePicture(uri);
  }
}

async function photoOnPhone(scope: string, fingerprint: string): Promise<string> {
  if (!ZefoTicket) throw new Error('PHOTO_CLIENT_UNAVAILABLE');
  return ZefoTicket.sharedPhoto(scope, fingerprint);
}

/** Saves a photo of the phone on the server; one that is there already counts as saved. */
export async function saveTicketPhoto(send: Send, { merchantId, scope }: TicketPlace, fingerprint: string) {
  const base64 = await photoOnPhone(scope, fingerprint);
  try {
    await send({ action: 'scanDraftSave', merchantId, fingerprint, base64 });
  } catch (failure) {
    await send({ action: 'scanDraft', merchantId, fingerprint }).catch(() => {
      throw failure;
    });
  }
}

/** A photo as the server keeps it. */
export async function savedTicketPhoto(send: Send, merchantId: string, fingerprint: string) {
  const photo = await send({ action: 'scanDraft', merchantId, fingerprint });
  if (!keptPhoto(photo)) throw new Error('INVALID_PHOTO');
  return photo;
}

/** The photos of a store that no run came of yet. */
export async function waitingTicketPhotos(send: Send, merchantId: string): Promise<TicketPhotoDraft[]> {
  const reply = await send({ action: 'scanDrafts', merchantId });
  return soundRows((reply as { drafts?: unknown } | null)?.drafts, photoDraft);
}

export async function extractTicket(
  send: Send,
  merchantId: string,
  fingerprint: string,
): Promise<TicketAiFields> {
  const fields = await send({ action: 'scanExtract', merchantId, fingerprint });
  if (!aiFields(fields)) throw new Error('TICKET_AI_UNAVAILABLE');
  return fields;
}

/** What the server made out, as a form's fields show it. */
export function typedFields(read: TicketAiFields) {
  return {
    name: read.customer_name,
    phone: read.customer_phone,
    address: read.delivery_address,
    amount: read.amountMinor === null ? '' : decimalEuros(read.amountMinor),
    reference: read.receipt_reference,
    notes: read.notes,
  };
}

/** Puts the ticket's photo on its run, from the phone or else from the server. */
export async function attachTicketPhoto(
  send: Send,
  { merchantId, scope }: TicketPlace,
  deliveryId: string,
  fingerprint: string,
): Promise<void> {
  const base64 = await photoOnPhone(scope, fingerprint).catch(
    async () => (await savedTicketPhoto(send, merchantId, fingerprint)).base64,
  );
  await send({ action: 'photoSave', deliveryId, base64 }).catch((failure) => {
    // It has its photo.
    if (codeOf(failure) !== 'PHOTO_CONFLICT') throw failure;
  });
}
