import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';
import { pushesFor } from '../machine/phones';
import { previewPage } from '../machine/previewPage';
import { pushKinds, sendSample } from '../machine/samplePushes';

/**
 * How pushes reach the preview: its page asks at /circuit/phone. POST `{ kind, person, data? }` to
 * /circuit/push sends one, and the page there has a button for each kind.
 */
export const phone: Resource = {
  paths: ['/circuit/phone', '/circuit/push'],
  open: true,
  async answer(call: Call, circuit: Circuit): Promise<Reply> {
    if (call.path === '/circuit/phone') {
      return { body: { pushes: await pushesFor(circuit, call.query.get('token') ?? '') } };
    }
    if (call.method === 'GET') return { type: 'text/html; charset=utf-8', body: page(circuit) };
    const { kind, person: wanted = '', data } = call.body;
    const person = circuit.people.find(({ name }) => name.toLowerCase().includes(wanted.toLowerCase()));
    if (!person) return refuse(404, 'PERSON_NOT_FOUND');
    if (!pushKinds.includes(kind)) return refuse(400, 'UNKNOWN_KIND');
    return { body: { person: person.name, phones: sendSample(circuit, person, kind, data) } };
  },
};

function page({ people }: Circuit): string {
  const linked = people.filter((person) => person.linked);
  const body = `<div class="choices">
  <label>A <select id="person">${linked.map(({ name }) => `<option>${name}</option>`).join('')}</select></label>
  <label>Livello <select id="level"><option value="">nessuno</option>
    ${[1, 2, 3, 4, 5].map((level) => `<option>${level}</option>`).join('')}</select></label>
  <label>Permesso del telefono <select id="permission">
    <option value="undetermined">da chiedere</option><option value="granted">dato</option>
    <option value="denied">negato</option></select></label>
</div>
<div class="choices" id="kinds">${pushKinds.map((kind) => `<button>${kind}</button>`).join('')}</div>
<p id="outcome" role="status"></p>`;
  return previewPage('Notifiche di prova', body, script);
}

const script = `
  const place = 'phone ' + (new URLSearchParams(location.search).get('phone') ?? 1) + ':notifications';
  field('permission').value = localStorage.getItem(place) ?? 'undetermined';
  field('permission').onchange = (event) => localStorage.setItem(place, event.target.value);
  field('kinds').onclick = async ({ target }) => {
    if (target.tagName !== 'BUTTON') return;
    const level = field('level').value;
    const push = { kind: target.textContent, person: field('person').value, data: level ? { level } : {} };
    const reply = await fetch('/circuit/push', { method: 'POST', body: JSON.stringify(push) });
    const { phones } = await reply.json();
    field('outcome').textContent = push.kind + ' · telefoni raggiunti: ' + phones;
  };`;
