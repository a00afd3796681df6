/*
 * Serves the preview's page for provoking faults, takes the faults it posts, and lists the
 * requests that the circuit has received. The kinds table feeds both the page's buttons and the
 * check on a posted fault, while the script in the browser does the posting and polls the list.
 */
import type { Call, Circuit, Reply, Resource } from '../machine/call';
import type { Fault } from '../machine/faults';
import { previewPage } from '../machine/previewPage';
import { need } from '../machine/refusal';

/**
 * How tests, and whoever looks at the preview, provoke trouble and see what the app sent: the page at
 * /circuit/faults does both. A test may also POST a fault there, and GET /circuit/requests.
 */
export const controls: Resource = {
  paths: ['/circuit/faults', '/circuit/requests', '/circuit/elsewhere'],
  open: true,
  answer(call: Call, circuit: Circuit): Reply {
    if (call.path === '/circuit/requests') return { body: circuit.requests };
    if (call.path === '/circuit/faults') {
      if (call.method === 'GET') return { type: 'text/html; charset=utf-8', body: page() };
      // A missing body looks up undefined, which is no key of the table, so it is refused as an
      // unknown kind is.
      need(Object.hasOwn(kinds, call.body?.kind), 'INVALID_FAULT');
      circuit.fail(call.body as Fault);
    }
    // Reached after a fault is accepted, and for the third path, which has nothing of its own to
    // tell.
    return { body: {} };
  },
};

/**
 * Typed by the fault's kinds, so a new kind doesn't compile until it has a label, and with it a
 * button.
 */
const kinds: Record<Fault['kind'], string> = {
  lost: 'Eseguita, ma la risposta si perde',
  unreachable: 'Non arriva',
  'timed out': 'Eseguita, ma un servizio intermedio ha smesso di aspettare',
  late: 'Risposta in ritardo (20 s)',
  refused: 'Rifiutata (FORBIDDEN)',
  malformed: 'Risposta illeggibile',
  redirected: 'Rimandata a un altro indirizzo',
};

function page(): string {
  const buttons = Object.entries(kinds).map(([kind, label]) => `<button value="${kind}">${label}</button>`);
  const body = `<p>Che cosa succede alla prossima richiesta dell’app?</p>
<label>Solo se l’indirizzo finisce con <input id="path" placeholder="shop"></label>
<div class="choices" id="kinds">${buttons.join('')}</div>
<p id="outcome" role="status"></p>
<h2>Ultime richieste</h2>
<ol reversed id="requests"></ol>`;
  return previewPage('Guasti di prova', body, script);
}

/**
 * Runs in the browser and needs a field function there that finds elements by id. It shows the
 * last 40 calls to the mobile API, newest first, and reads them again every two seconds.
 */
const script = `
  field('kinds').onclick = async ({ target }) => {
    if (target.tagName !== 'BUTTON') return;
    const fault = { kind: target.value, path: field('path').value.trim() };
    await fetch('/circuit/faults', { method: 'POST', body: JSON.stringify(fault) });
    field('outcome').textContent = 'Pronto: ' + target.textContent;
  };
  const show = async () => {
    const requests = await (await fetch('/circuit/requests')).json();
    const sent = requests.filter(({ address }) => address.startsWith('/api/mobile/')).slice(-40).reverse();
    field('requests').replaceChildren(...sent.map(({ method, address, text }) => {
      const row = document.createElement('li');
      row.textContent = [method, address.replace('/api/mobile/v1/', ''), text.slice(0, 160)].join(' ');
      return row;
    }));
  };
  show();
  setInterval(show, 2000);`;
