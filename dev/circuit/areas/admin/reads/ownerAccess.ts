import { pick, seeded } from '../../../../testing/random';
import type { Circuit } from '../../../machine/call';
import type { Command } from '../../../machine/commandArea';
import { need } from '../../../machine/refusal';
import { memberOf, membersOf } from '../../../town/members';
import { ownsShop, type Shop, shopsOf } from '../../shop/shops';
import { isBlocked } from '../blocked';

const hour = 60 * 60_000;

/** Whether the owners of the stores can get in. */
export function ownerAccess({ body, circuit }: Command<{ query: string }>) {
  const words = body.query.toLowerCase();
  need(words.length !== 1, 'INVALID_ADMIN_READ');
  const found = shopsOf(circuit)
    .map((shop) => accessTo(shop, circuit))
    .filter(({ name, ownerName, ownerEmail }) =>
      [name, ownerName, ownerEmail].some((text) => text.toLowerCase().includes(words)),
    );
  return {
    items: found.slice(0, 100),
    problems: found.filter(({ verdict }) => verdict !== 'ok').length,
    truncated: found.length > 100,
  };
}

/** Who runs a store, and whether they can get in. */
export function accessTo(shop: Shop, circuit: Circuit) {
  const access = ownersAccess(shop, circuit);
  return isBlocked(shop, circuit) ? { ...access, verdict: 'pv_blocked' } : access;
}

function ownersAccess(shop: Shop, circuit: Circuit) {
  const { merchantId, name } = shop;
  const owner = circuit.people.find((person) => ownsShop(person, shop));
  if (!owner) return { merchantId, name, ...accessOfStranger(merchantId, circuit) };
  const isDisabled = memberOf(owner, circuit)?.status === 'suspended';
  return {
    merchantId,
    name,
    ownerName: owner.name,
    ownerEmail: owner.email,
    verdict: isDisabled ? 'account_disabled' : 'ok',
    identities: 1,
    lastSeen: new Date(circuit.now() - 2 * hour).toISOString(),
  };
}

/** Nobody of the circuit's people runs the other stores: theirs is some member, and a few have never signed in. */
function accessOfStranger(merchantId: string, circuit: Circuit) {
  const random = seeded(Number.parseInt(merchantId.replace(/\W/g, '').slice(0, 7), 16) || 3);
  const { name } = pick(random, membersOf(circuit));
  const hasSignedIn = random() > 0.12;
  return {
    ownerName: name,
    ownerEmail: `${name.toLowerCase().replace(/[^a-z]+/g, '.')}@zefo.test`,
    verdict: hasSignedIn ? 'ok' : 'no_identity',
    identities: hasSignedIn ? 1 : 0,
    ...(hasSignedIn && { lastSeen: new Date(circuit.now() - random() * 90 * hour).toISOString() }),
  };
}
