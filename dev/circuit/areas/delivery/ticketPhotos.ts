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
  const base64 = photoOfTicket(sampleTicket.receipt_reference);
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

/** What the service makes out on a ticket: here it knows one, whatever photo it gets. */
function extract(command: OfTicket) {
  draft(command);
  return sampleTicket;
}

const sampleTicket = {
  delivery_address: 'Rue Léopold 37, 4000 Liège',
  customer_name: 'Valentina Ricci',
  customer_phone: '+32 473 28 51 96',
  amountMinor: 2850,
  receipt_reference: '2042',
  notes: 'Terzo piano, senza ascensore',
};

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
