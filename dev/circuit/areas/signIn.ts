import { escaped } from '#/core/formats/escaped';
import type { Call, Circuit, Reply, Resource } from '../machine/call';
import { refuse } from '../machine/call';
import { grant, renewed } from '../machine/tokens';
import type { Person } from '../town/people';

/**
 * Plays the identity provider: its hosted pages, and the exchange of codes and refresh tokens. Like a real one it
 * remembers in each phone's browser who signed in, and asks nobody again until they sign out there.
 */
export const signIn: Resource = {
  paths: ['/circuit/sign-in', '/circuit/sign-out', '/circuit/token'],
  open: true,
  answer(call: Call, circuit: Circuit): Reply {
    const type = 'text/html; charset=utf-8';
    if (call.path === '/circuit/sign-out') return { type, body: goodbye };
    if (call.path === '/circuit/sign-in') {
      const people = circuit.people.filter(({ subject }) => subject);
      return { type, body: page(people, call.query.get('prompt') === 'login') };
    }
    const subject = call.body.code ?? renewed(call.body.refreshToken);
    const person = subject && circuit.people.find((candidate) => candidate.subject === subject);
    return person ? { body: grant(person, circuit.now()) } : refuse(403, 'INVALID_GRANT');
  },
};

const remembering = `
  const place = 'phone ' + (sessionStorage.getItem('phone') ?? 1) + ':provider';
  const answer = (code) => parent.postMessage({ code }, location.origin);`;

const goodbye = `<!doctype html>
<html lang="it">
<title>Uscita</title>
<script>${remembering}
  localStorage.removeItem(place);
  answer('');
</script>
</html>`;

function page(people: Person[], asksAnew: boolean): string {
  return `<!doctype html>
<html lang="it">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Accesso</title>
<style>
  body { margin: 0; padding: 20px; background: #f3f4f6; color: #16202c; font: 16px/1.4 system-ui, sans-serif }
  header { display: flex; align-items: center; justify-content: space-between; margin-bottom: 4px }
  h1 { margin: 0; font-size: 22px }
  p { margin: 0 0 16px; color: #5b6675 }
  button { font: inherit; color: inherit; cursor: pointer; border: 0 }
  #close { background: none; font-size: 26px; line-height: 1; padding: 8px }
  .person { display: block; width: 100%; text-align: left; background: #fff; border-radius: 14px;
    padding: 12px 16px; margin-bottom: 8px; box-shadow: 0 1px 2px #0002 }
  .person:hover, .person:focus-visible { outline: 2px solid #d21946 }
  .person span { display: block; color: #5b6675; font-size: 14px }
</style>
<header><h1>Chi sei?</h1><button id="close" aria-label="Chiudi">×</button></header>
<p>Il circuito locale ha già queste persone.</p>
${people.map(personButton).join('\n')}
<script>${remembering}
  const buttons = [...document.querySelectorAll('.person')];
  const remembered = ${asksAnew} ? null : localStorage.getItem(place);
  if (buttons.some(({ value }) => value === remembered)) answer(remembered);
  for (const button of buttons) button.onclick = () => {
    localStorage.setItem(place, button.value);
    answer(button.value);
  };
  document.getElementById('close').onclick = () => answer(null);
  addEventListener('keydown', (event) => event.key === 'Escape' && answer(null));
</script>
</html>`;
}

function personButton({ subject, name, about }: Person): string {
  const words = `<b>${escaped(name)}</b><span>${escaped(about)}</span>`;
  return `<button class="person" value="${escaped(subject)}">${words}</button>`;
}
