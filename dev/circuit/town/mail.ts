import type { Circuit } from '../machine/call';
import type { Member } from './members';

/** Where a member is written to; those without an account have an address after their name. */
export function emailOf({ id, name }: Member, circuit: Circuit): string {
  const person = circuit.people.find(({ memberId }) => memberId === id);
  const plain = name.normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
  return person?.email ?? `${plain.replace(/[^a-z]+/g, '.')}@zefo.test`;
}
