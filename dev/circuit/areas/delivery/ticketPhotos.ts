import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import type { Run } from '../../town/deliveries';
import { activeDriver } from '../../town/drivers';
import { sha256 } from '../../town/staff';
import { pizzeria } from '../../town/stores';
import { operates, runOf, runsAt } from './runs';
import { photoOfTicket } from './ticketFiles';

type Photo = { id: string; merchantId: string; fingerprint: string; base64: string; at: number };
type OfTicket = Command<{ merchantId: string; fingerprint: string }>;
type OfRun = Command<{ deliveryId: string }>;

const photosOf = (circuit: Circuit) => circuit.state('ticket photos', () => [firstPhoto(circuit.now())]);

/** Somebody took it, and was called away before the run was made. */
function firstPhoto(now: number): Photo {
  const base64 = photoOfTicket(String(firstTicket));
  const at = now - 9 * 60_000;
  return { id: crypto.randomUUID(), merchantId: pizzeria.id, fingerprint: sha256(base64), base64, at };
}

/** The photos of tickets, before and after there is a run for them, and those that prove a delivery. */
export const photoActions = {
  scanDraftSave: saveDraft,
  scanDraft: (command: OfTicket) => {
    const { fingerprint, base64 } = draft(command);
    return { fingerprint, base64 };
  },
  scanDrafts: drafts,
  scanExtract: extract,
  photoSave: keepOn('photo'),
  proofSave: keepOn('proof'),
  photo: showOf('photo'),
  proof: showOf('proof'),
};

function needWorker({ person, body, circuit }: Command<{ merchantId: string }>): void {
  const { merchantId } = body;
  const drives = activeDriver(person.userId, merchantId, circuit);
  need(drives || operates(person, merchantId, circuit), 'FORBIDDEN');
}

/** Every JPEG begins with the same three bytes. */
function needPhoto(base64: unknown): asserts base64 is string {
  need(typeof base64 === 'string' && base64.startsWith('/9j/'), 'INVALID_PHOTO');
}

function saveDraft(command: Command<{ merchantId: string; fingerprint: string; base64: string }>) {
  needWorker(command);
  const { body, circuit } = command;
  const { merchantId, fingerprint, base64 } = body;
  needPhoto(base64);
  const kept = photosOf(circuit).find(
    (photo) => photo.merchantId === merchantId && photo.fingerprint === fingerprint,
  );
  need(!kept || kept.base64 === base64, 'PHOTO_CONFLICT');
  if (!kept) {
    const photo = { id: crypto.randomUUID(), merchantId, fingerprint, base64, at: circuit.now() };
    photosOf(circuit).unshift(photo);
  }
  return { saved: true };
}

function draft(command: OfTicket): Photo {
  needWorker(command);
  const { merchantId, fingerprint } = command.body;
  const photo = photosOf(command.circuit).find(
    (one) => one.merchantId === merchantId && one.fingerprint === fingerprint,
  );
  need(photo, 'PHOTO_NOT_FOUND');
  return photo;
}

/** Those that no run came of yet. */
function drafts(command: Command<{ merchantId: string }>) {
  needWorker(command);
  const { body, circuit } = command;
  const used = runsAt(body.merchantId, circuit).map(({ fingerprint }) => fingerprint);
  const waiting = photosOf(circuit).filter(
    ({ merchantId, fingerprint }) => merchantId === body.merchantId && !used.includes(fingerprint),
  );
  return {
    drafts: waiting.map(({ id, fingerprint, at }) => ({
      id,
      fingerprint,
      created_at: new Date(at).toISOString(),
    })),
  };
}

/** What the service makes out on a ticket: here it knows a few, and gives each photo the next one. */
function extract(command: OfTicket) {
  const photos = photosOf(command.circuit);
  const place = photos.length - 1 - photos.indexOf(draft(command));
  const [customer_name, customer_phone, delivery_address, amountMinor] = printed[
    place % printed.length
  ] as (typeof printed)[number];
  const receipt_reference = String(firstTicket + place);
  return { customer_name, customer_phone, delivery_address, amountMinor, receipt_reference, notes: '' };
}

const firstTicket = 2042;

const printed = [
  ['Valentina Ricci', '+32 473 28 51 96', 'Rue Léopold 37, 4000 Liège', 2850],
  ['Hugo Vandenberghe', '+32 485 60 14 27', 'Boulevard d’Avroy 144, 4000 Liège', 3340],
  ['Nadia Tahiri', '+32 466 92 38 05', 'Rue Saint-Pholien 19, 4020 Liège', 2190],
  ['Fabio Colombo', '+32 491 07 55 83', 'Rue de Fétinne 88, 4020 Liège', 4620],
] as const;

function keepOn(kind: 'photo' | 'proof') {
  return (command: Command<{ deliveryId: string; base64: string }>) => {
    const run = runOf(command);
    const { base64 } = command.body;
    needPhoto(base64);
    need(kind === 'proof' || !run[kind] || run[kind] === base64, 'PHOTO_CONFLICT');
    run[kind] = base64;
    return { saved: true };
  };
}

function showOf(kind: keyof Pick<Run, 'photo' | 'proof'>) {
  return (command: OfRun) => {
    const base64 = runOf(command)[kind];
    need(base64, 'PHOTO_NOT_FOUND');
    return { base64 };
  };
}
