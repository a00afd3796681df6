import { pick, seeded } from '../../../testing/random';
import type { Call, Circuit, Reply, Resource } from '../../machine/call';
import { controlPage } from '../../machine/previewPage';
import { need } from '../../machine/refusal';
import { type Habit, hired, type Today } from '../../town/firstStaff';
import { everyName } from '../../town/names';
import { engage, staffOf } from '../../town/staff';

/**
 * How benches, and whoever wants to see it, get a store with many people: the page at /circuit/team fills one up,
 * and a test may POST `{ merchantId, people: 60 }` there.
 */
export const bigTeam: Resource = {
  paths: ['/circuit/team'],
  open: true,
  answer({ method, body }: Call, circuit: Circuit): Reply {
    if (method === 'GET') return { type: 'text/html; charset=utf-8', body: page(circuit) };
    const store = circuit.stores.find(({ id }) => id === body?.merchantId);
    need(store && Number.isInteger(body.people) && body.people <= 500, 'INVALID_TEAM');
    fill(store.id, body.people, circuit);
    return { body: { people: staffAt(store.id, circuit).length } };
  },
};

const days: Today[] = [
  'present',
  'present',
  'present',
  'late',
  'missing',
  'forgotten',
  'done',
  'later',
  'off',
];
const shifts: Habit[] = [
  { weekdays: [1, 2, 3, 4, 5], from: '10:30', to: '15:00' },
  { weekdays: [2, 3, 4, 5, 6], from: '17:30', to: '22:30' },
  { weekdays: [0, 5, 6], from: '17:00', to: '23:00' },
];

function staffAt(merchantId: string, circuit: Circuit) {
  return staffOf(circuit).profiles.filter((profile) => profile.merchantId === merchantId);
}

/** Hires people until a store has so many, each somewhere in their day. */
function fill(merchantId: string, people: number, circuit: Circuit): void {
  const random = seeded(60);
  const known = new Set(staffAt(merchantId, circuit).map(({ displayName }) => displayName));
  const names = everyName(random).filter((name) => !known.has(name));
  const newcomers = names.slice(0, Math.max(0, people - known.size)).map((displayName) => {
    const rateMinor = 1_400 + Math.floor(random() * 50) * 10;
    const person = { merchantId, displayName, rateMinor, revision: 1 };
    return hired(person, pick(random, shifts), pick(random, days), null, circuit.now());
  });
  engage(newcomers, staffOf(circuit));
}

function page({ stores }: Circuit): string {
  const options = stores.map(({ id, name }) => `<option value="${id}">${name}</option>`);
  return controlPage(
    'Una squadra numerosa',
    'Riempie un punto vendita di persone, con turni, ore e compensi.',
    `<label>Punto vendita <select name="store">${options.join('')}</select></label><button>Porta a 60 persone</button>`,
    `form.onsubmit = async (event) => {
      event.preventDefault();
      const { people } = await send({ merchantId: form.store.value, people: 60 });
      document.querySelector('#outcome').textContent = people + ' persone';
    };`,
  );
}
