import { escaped } from '#/core/formats/escaped';
import type { Call, Circuit, Reply, Resource } from '../machine/call';
import { refuse } from '../machine/call';
import { euros } from './shop/order';
import { changePayment, type Payment, paymentById } from './shop/payments';

/** Plays the provider's hosted page, which hands the customer back to the app in the end. */
export const payment: Resource = {
  paths: ['/circuit/payment/*'],
  open: true,
  answer({ method, path, body }: Call, circuit: Circuit): Reply {
    const asked = paymentById(path.split('/').at(-1) ?? '', circuit);
    if (!asked) return refuse(404, 'PAYMENT_NOT_FOUND');
    if (method === 'POST') {
      const state = outcomes[body.choice as keyof typeof outcomes];
      if (state && asked.state === 'open') changePayment(asked, state);
      return { body: { state: asked.state } };
    }
    return { type: 'text/html; charset=utf-8', body: page(asked) };
  },
};

const outcomes = { pay: 'paid', wait: 'processing', decline: 'failed' } as const;

const words: Record<Payment['state'], string> = {
  open: '',
  paid: 'Pagamento riuscito.',
  processing: 'La banca sta verificando il pagamento.',
  failed: 'La carta è stata rifiutata.',
  expired: 'Il link di pagamento è scaduto.',
  cancelled: 'Il pagamento è stato annullato.',
};

function page({ payee, purpose, amountMinor, link, state }: Payment): string {
  const amount = euros(amountMinor);
  return `<!doctype html>
<html lang="it">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Pagamento</title>
<style>
  body { margin: 0; min-height: 100vh; display: grid; place-items: center; background: #eef1f6; color: #16202c;
    font: 16px/1.45 system-ui, sans-serif }
  main { box-sizing: border-box; width: min(100vw, 400px); padding: 28px 24px; background: #fff; border-radius: 20px;
    box-shadow: 0 12px 40px #16202c1a }
  small { color: #5b6675 }
  h1 { margin: 4px 0 2px; font-size: 36px; letter-spacing: -.02em }
  .card { display: grid; gap: 10px; margin: 22px 0; padding: 18px; border-radius: 14px; color: #fff;
    background: linear-gradient(135deg, #3b4a6b, #16202c); font-size: 18px; letter-spacing: .08em }
  .card small { color: #fffb; letter-spacing: 0 }
  button { display: block; width: 100%; margin-top: 10px; padding: 14px; border: 0; border-radius: 12px; font: inherit;
    font-weight: 600; cursor: pointer; background: #eef1f6; color: inherit }
  button.pay { background: #16794c; color: #fff }
  button:focus-visible { outline: 3px solid #8ab6ff }
  p { min-height: 24px; margin: 16px 0 0; text-align: center }
</style>
<main>
  <small>${escaped(payee)} · ${escaped(purpose)}</small>
  <h1>${amount}</h1>
  <div class="card">•••• •••• •••• 0001<small>Carta di prova · 12/34</small></div>
  <div id="choices"${state === 'open' ? '' : ' hidden'}>
    <button class="pay" value="pay">Paga ${amount}</button>
    <button value="wait">Paga, con verifica della banca</button>
    <button value="decline">Paga con una carta rifiutata</button>
  </div>
  <button id="back">${state === 'open' ? 'Rinuncia e torna al negozio' : 'Torna al negozio'}</button>
  <p role="status">${words[state]}</p>
</main>
<script>
  const words = ${JSON.stringify(words)};
  const link = ${JSON.stringify(link ?? null)};
  const back = () => {
    if (link) new BroadcastChannel(new URLSearchParams(location.search).get('app')).postMessage(link);
    document.querySelector('[role=status]').textContent = 'Puoi chiudere questa pagina.';
    close();
  };
  document.getElementById('back').onclick = back;
  for (const button of document.querySelectorAll('#choices button')) button.onclick = async () => {
    document.getElementById('choices').hidden = true;
    const reply = await fetch(location.pathname, { method: 'POST', body: JSON.stringify({ choice: button.value }) });
    document.querySelector('[role=status]').textContent = words[(await reply.json()).state];
    setTimeout(back, 900);
  };
</script>
</html>`;
}
