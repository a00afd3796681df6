/*
 * Keeps the conversations between stores and drivers in one shared list, and lets either side read
 * and write its own. A command names a side; driverOf turns it into the driver whose conversation
 * is meant, or refuses, and conversation picks that driver's messages. Texts, photos and
 * broadcasts all end in say, which stores the message and notifies the other side. Being read is a
 * mark on the message itself, so unread means sent by the other side and not yet marked.
 */
import type { Circuit } from '../../machine/call';
import { type Command, commandArea, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { activeDriver, activeDrivers, type Driver, driversOf } from '../../town/drivers';
import { ridesByClock } from '../delivery/ride';
import { type AtStore, manages, needManager } from '../delivery/runs';
import { notify } from '../notifications';

type Side = 'driver' | 'pv';

type Message = {
  id: string;
  merchantId: string;
  /** The one driver whose conversation with the store this is. */
  driverUserId: string;
  sender: Side;
  kind: 'message' | 'pv_hours';
  body: string;
  photo: string | null;
  at: number;
  /**
   * One mark for the whole receiving side: once one manager has read a driver's message, it is
   * read for the store's other managers too.
   */
  readAt: number | null;
};

/**
 * The driverUserId counts only on the store's side. A driver is known by the account that sends
 * the command.
 */
type Talk = { merchantId: string; side: Side; driverUserId: string | null };
type Sent = Talk & { body: string; requestKey: string };
type Broadcast = {
  merchantId: string;
  body: string;
  kind: Message['kind'];
  priority: string;
  requestKey: string;
};

const conflict = 'REQUEST_KEY_CONFLICT';

/** What a store and its drivers write to each other: one conversation with each. */
export const driverChat = commandArea('driver-chat', {
  merchants,
  threads,
  list,
  markRead,
  send: once((command: Command<Sent>) => write(command, null), conflict),
  sendPhoto: once((command: Command<Sent & { photo: string }>) => {
    const { photo } = command.body;
    // '/9j/' is how a JPEG begins in base64. The limit counts base64 characters, four for three
    // bytes, so 520,000 of them hold about 390,000 bytes.
    need(photo.startsWith('/9j/') && photo.length <= 520_000, 'INVALID_REQUEST');
    return write(command, photo);
  }, conflict),
  photo: showPhoto,
  broadcast: once(broadcast, conflict),
});

const minute = 60_000;

/**
 * The same array has to come back on each call, because say pushes to it and reading marks its
 * entries in place. It begins with a conversation for the first driver, or empty if there are no
 * drivers.
 */
function messagesOf(circuit: Circuit): Message[] {
  return circuit.state('driver messages', () => {
    const [driver] = driversOf(circuit);
    return driver ? firstMessages(driver, circuit.now()) : [];
  });
}

function firstMessages({ merchantId, userId }: Driver, now: number): Message[] {
  const said: [sender: Side, minutesAgo: number, body: string][] = [
    ['pv', 190, 'Ciao Karim, stasera siamo pieni: arrivi per le sei?'],
    ['driver', 186, 'Sì, alle 17:45 sono lì.'],
    ['pv', 12, 'La 2038 paga con carta: mostra il QR alla porta.'],
  ];
  // Ages become times, and only messages older than an hour start as read, two minutes after they
  // were sent: the one from 190 minutes ago was read 188 minutes ago, the one from 12 minutes ago
  // is still unread.
  return said.map(([sender, ago, body]) => ({
    id: crypto.randomUUID(),
    merchantId,
    driverUserId: userId as string,
    sender,
    kind: 'message',
    body,
    photo: null,
    at: now - ago * minute,
    readAt: ago > 60 ? now - (ago - 2) * minute : null,
  }));
}

/** The driver of a conversation, for one of its two sides. */
function driverOf({ person, body, circuit }: Command<Talk>): Driver {
  const { merchantId, side } = body;
  // Claiming the store's side takes the right to manage that store. The driver's side needs no
  // such right, but must then match an active driver below.
  const isStore = side === 'pv' && manages(person, merchantId, circuit);
  need(isStore || side === 'driver', 'FORBIDDEN');
  // A manager chooses the driver through the body. For the driver's side the body's driverUserId
  // is ignored, so a driver reaches no conversation but the own one.
  const driver = activeDriver(isStore ? body.driverUserId : person.userId, merchantId, circuit);
  need(driver, 'FORBIDDEN');
  return driver;
}

/**
 * Returns the stored messages and not copies, so that markRead can mark them. The unread counts,
 * the list and the photos all pass through here, which brings the read marks below up to date
 * first.
 */
function conversation({ merchantId, userId }: Driver, circuit: Circuit): Message[] {
  const messages = messagesOf(circuit).filter(
    (message) => message.merchantId === merchantId && message.driverUserId === userId,
  );
  // Who rides by the clock looks at the phone at the next traffic light.
  if (ridesByClock(userId, circuit)) {
    for (const message of messages) {
      // The read time follows from the sending time and not from the moment of this call: a
      // message sent at 12:00:00 is read at 12:00:30, whenever somebody looks. Before 12:00:30 it
      // stays unread, and a mark that is already there is kept.
      const seenAt = message.at + minute / 2;
      if (message.sender === 'pv' && seenAt <= circuit.now()) message.readAt ??= seenAt;
    }
  }
  return messages;
}

function unread(driver: Driver, side: Side, circuit: Circuit): Message[] {
  return conversation(driver, circuit).filter(({ sender, readAt }) => sender !== side && readAt === null);
}

function merchants({ person, circuit }: Command) {
  // A person may drive for several stores, and gets one entry with its own unread count for each
  // approved registration.
  const own = driversOf(circuit).filter(
    ({ userId, status }) => userId === person.userId && status === 'approved',
  );
  return {
    merchants: own.map((driver) => ({
      merchantId: driver.merchantId,
      unread: unread(driver, 'driver', circuit).length,
      phone: circuit.stores.find(({ id }) => id === driver.merchantId)?.phone ?? null,
    })),
  };
}

function threads(command: AtStore) {
  needManager(command);
  const { body, circuit } = command;
  // Messages are appended as they are sent, so the last one is the newest. A conversation without
  // messages counts as 0 and sorts to the end.
  const lastAt = (driver: Driver) => conversation(driver, circuit).at(-1)?.at ?? 0;
  // The filter makes a new array, so the sort below leaves the order of the stored drivers alone.
  const drivers = activeDrivers(body.merchantId, circuit)
    .filter(({ userId }) => userId !== null)
    .sort((one, other) => lastAt(other) - lastAt(one));
  return {
    drivers: drivers.map((driver) => ({
      userId: driver.userId,
      name: driver.name,
      unread: unread(driver, 'pv', circuit).length,
      phone: driver.phone,
    })),
  };
}

function list(command: Command<Talk>) {
  const messages = conversation(driverOf(command), command.circuit);
  return {
    messages: messages.map(({ id, sender, kind, body, photo, at, readAt }) => ({
      id,
      mine: sender === command.body.side,
      sender,
      kind,
      body,
      hasPhoto: photo !== null,
      createdAt: new Date(at).toISOString(),
      readAt: readAt && new Date(readAt).toISOString(),
    })),
  };
}

function markRead(command: Command<Talk>) {
  const { body, circuit } = command;
  // Only what the other side sent is marked; the caller's own messages wait for their reader.
  for (const message of unread(driverOf(command), body.side, circuit)) message.readAt = circuit.now();
  return {};
}

function write(command: Command<Sent>, photo: string | null) {
  const driver = driverOf(command);
  const { body, side } = command.body;
  // A photo may go without words, but a text alone needs more than spaces. The limit of 1000
  // counts the text as it came, outer spaces included.
  const isSound = typeof body === 'string' && (photo !== null || body.trim()) && body.length <= 1000;
  need(isSound, 'INVALID_REQUEST');
  return { id: say(driver, { sender: side, kind: 'message', body, photo }, command.circuit) };
}

type Said = Pick<Message, 'sender' | 'kind' | 'body' | 'photo'>;

function say({ merchantId, userId, name }: Driver, said: Said, circuit: Circuit): string {
  const id = crypto.randomUUID();
  const driverUserId = userId as string;
  // Sender, kind, body and photo come from the caller, while the id and the time are set here, so
  // a command can't choose them.
  messagesOf(circuit).push({ id, merchantId, driverUserId, ...said, at: circuit.now(), readAt: null });
  const { sender, body: message } = said;
  const storeName = circuit.stores.find((store) => store.id === merchantId)?.name ?? '';
  // The store's message goes to the driver's account alone; a driver's message goes to each person
  // who manages the store.
  const readers = circuit.people.filter((person) =>
    sender === 'pv' ? person.userId === userId : manages(person, merchantId, circuit),
  );
  for (const person of readers) {
    notify(circuit, person, {
      type: 'driver_pv_message',
      title: sender === 'pv' ? storeName : name,
      message,
      payload: { merchantId, sender, driverUserId },
    });
  }
  return id;
}

function showPhoto(command: Command<Talk & { messageId: string }>) {
  const messages = conversation(driverOf(command), command.circuit);
  // The search stays inside the conversation that the caller may open. An id from another
  // conversation and a message without a photo get the same refusal.
  const base64 = messages.find(({ id }) => id === command.body.messageId)?.photo;
  need(base64, 'PHOTO_NOT_FOUND');
  return { base64 };
}

function broadcast(command: Command<Broadcast>) {
  needManager(command);
  const { circuit } = command;
  const { merchantId, body, kind } = command.body;
  need(body.trim() && ['message', 'pv_hours'].includes(kind), 'INVALID_REQUEST');
  // The account is the key of a conversation, so drivers without one are skipped and not counted
  // in sent.
  const drivers = activeDrivers(merchantId, circuit).filter(({ userId }) => userId !== null);
  // Each driver gets a message of their own, in their own conversation, so it is read and answered
  // separately.
  for (const driver of drivers) say(driver, { sender: 'pv', kind, body, photo: null }, circuit);
  return { sent: drivers.length };
}
