import type { Circuit } from '../../machine/call';
import type { Command } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import type { Reading } from '../../machine/viewArea';
import { sum, type Transfer, transfersOf } from '../../town/ledger';
import { type Member, memberById, memberOf, membersOf } from '../../town/members';
import type { Person } from '../../town/people';
import { profileOf } from '../../town/profiles';

const most = 50;

type Mark = { favourite: boolean; removedAt: number };

/** Whoever somebody sent points to, until they take them off their list: the latest first. */
export function contacts({ person, circuit }: Reading) {
  const member = memberOf(person, circuit);
  if (!member) return { state: 'not_provisioned', memberId: null, items: [] };
  const marks = marksOf(member, circuit);
  const items = [...exchanges(member, circuit)]
    .filter(([id, transfers]) => {
      const sent = transfers.find(({ senderId }) => senderId === member.id);
      return sent && sent.at > (marks.get(id)?.removedAt ?? 0);
    })
    .slice(0, most)
    .map(([id, transfers]) => savedContact(id, member, transfers, circuit));
  return { state: 'ready', memberId: member.id, items };
}

/** Members by a part of their name, by their whole e-mail address or by their username. */
export function foundMembers({ person, query, circuit }: Reading) {
  const member = memberOf(person, circuit);
  if (!member) return { state: 'not_provisioned', memberId: null, items: [] };
  const wanted = (query.get('query') ?? '').trim().toLowerCase();
  need(wanted.length >= 2, 'INVALID_SEARCH');
  const accounts = accountsOf(circuit);
  const items = membersOf(circuit)
    .filter(({ id, name }) => {
      const account = accounts.get(id);
      const addresses = account ? [account.email, profileOf(account, circuit).username] : [];
      const isNamed = name.toLowerCase().includes(wanted) || addresses.includes(wanted.replace(/^@/, ''));
      return isNamed && id !== member.id;
    })
    .slice(0, most)
    .map((found) => ({
      ...card(found, circuit),
      isFavorite: null,
      totalSent: null,
      totalReceived: null,
      transactionCount: null,
      lastTransactionAt: null,
    }));
  return { state: 'ready', memberId: member.id, items };
}

export function markFavourite({
  person,
  body,
  circuit,
}: Command<{ contactId: string; isFavorite: boolean }>) {
  need(typeof body.isFavorite === 'boolean', 'INVALID_REQUEST');
  change(person, body.contactId, { favourite: body.isFavorite }, circuit);
  return { ok: true };
}

/** Sending to them again brings them back. */
export function removeContact({ person, body, circuit }: Command<{ contactId: string }>) {
  change(person, body.contactId, { favourite: false, removedAt: circuit.now() }, circuit);
  return { ok: true };
}

function change(person: Person, contactId: string, mark: Partial<Mark>, circuit: Circuit): void {
  const member = memberOf(person, circuit);
  need(member && exchanges(member, circuit).has(contactId), 'CONTACT_NOT_FOUND');
  const marks = marksOf(member, circuit);
  marks.set(contactId, { favourite: false, removedAt: 0, ...marks.get(contactId), ...mark });
}

function marksOf(member: Member, circuit: Circuit): Map<string, Mark> {
  return circuit.state(`contacts ${member.id}`, () => {
    const [known] = exchanges(member, circuit).keys();
    return new Map(known ? [[known, { favourite: true, removedAt: 0 }]] : []);
  });
}

/** Somebody's transfers by the other party, newest first. */
function exchanges(member: Member, circuit: Circuit): Map<string, Transfer[]> {
  const parties = new Map<string, Transfer[]>();
  for (const transfer of transfersOf(member, circuit)) {
    const other = transfer.senderId === member.id ? transfer.recipientId : transfer.senderId;
    parties.set(other, [...(parties.get(other) ?? []), transfer]);
  }
  return parties;
}

function savedContact(id: string, member: Member, transfers: Transfer[], circuit: Circuit) {
  const total = (isWanted: (transfer: Transfer) => boolean) =>
    String(sum(transfers.filter(isWanted).map(({ points }) => points)));
  return {
    ...card(memberById(id, circuit) as Member, circuit),
    isFavorite: marksOf(member, circuit).get(id)?.favourite ?? false,
    totalSent: total(({ senderId }) => senderId === member.id),
    totalReceived: total(({ recipientId }) => recipientId === member.id),
    transactionCount: String(transfers.length),
    lastTransactionAt: new Date(transfers[0]?.at ?? 0).toISOString(),
  };
}

function card({ id, name }: Member, circuit: Circuit) {
  const account = accountsOf(circuit).get(id);
  const username = account ? profileOf(account, circuit).username : null;
  return { id, name, email: account?.email ?? null, username, avatarUrl: null };
}

function accountsOf({ people }: Circuit): Map<string | null, Person> {
  return new Map(people.map((person) => [person.memberId, person]));
}
