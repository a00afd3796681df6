import type { Call, Circuit, Reply, Resource } from '../machine/call';
import type { Fault } from '../machine/faults';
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
      need(Object.hasOwn(kinds, call.body?.kind), 'INVALID_FAULT');
      circuit.fail(call.body as Fault);
    }
    return { body: {} };
  },
};

const kinds: Record<Fault['kind'], string> = {
  lost: 'Eseguita, ma la risposta si perde',
  unreachable: 'Non arriva',
  late: 'Risposta in ritardo (20 s)',
  refused: 'Rifiutata (FORBIDDEN)',
  malformed: 'Risposta illeggibile',
  redirected: 'Rimandata a un altro indirizzo',
};

function page(): string {
  const buttons = Object.entries(kinds).map(([kind, label]) => `<button value="${kind}">${label}</button>`);
  return `<!doctype html>
<html lang="it">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Guasti di prova</title>
<style>
  body { margin: 0 auto; max-width: 720px; padding: 24px; background: #f3f4f6; color: #16202c;
    font: 16px/1.4 system-ui, sans-serif }
  input, button { font: inherit; color: inherit; border: 1px solid #ccd2dc; border-radius: 10px;
    background: #fff; padding: 10px 14px }
  button { cursor: pointer }
  #kinds { display: flex; flex-wrap: wrap; gap: 8px; margin: 16px 0 }
  li { font: 13px/1.6 ui-monospace, monospace; overflow-wrap: anywhere }
</style>
<h1>Guasti di prova</h1>
<p>Che cosa succede alla prossima richiesta dell’app?</p>
<label>Solo se l’indirizzo finisce con <input id="path" placeholder="shop"></label>
<div id="kinds">${buttons.join('')}</div>
<p id="outcome" role="status"></p>
<h2>Ultime richieste</h2>
<ol reversed id="requests"></ol>
<script>
  const field = (id) => document.getElementById(id);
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
  setInterval(show, 2000);
</script>
</html>`;
}
