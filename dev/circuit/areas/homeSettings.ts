import type { Call, Circuit, Reply, Resource } from '../machine/call';
import { need } from '../machine/refusal';

/** What the administrators can switch off on everybody's home. */
const names = [
  'show_stories',
  'show_urgent_feed',
  'show_activity_risk',
  'show_matrix_slots',
  'show_invite_cta',
  'show_quick_actions',
  'show_balance',
  'show_daily_feed',
  'show_reorder',
  'show_stores_map',
  'show_new_signups',
  'show_ad_milestones',
  'show_ads',
  'show_footer',
];

export function homeSettings(circuit: Circuit): Record<string, boolean> {
  return circuit.state('home settings', () => Object.fromEntries(names.map((name) => [name, true])));
}

/** The page at /circuit/home has a switch for each; a test may POST `{ show_ads: false }` there. */
export const homeSwitches: Resource = {
  paths: ['/circuit/home'],
  open: true,
  answer({ method, body }: Call, circuit: Circuit): Reply {
    const settings = homeSettings(circuit);
    if (method === 'GET') return { type: 'text/html; charset=utf-8', body: page(settings) };
    for (const [name, shown] of Object.entries(body)) {
      need(names.includes(name) && typeof shown === 'boolean', 'INVALID_HOME_SETTINGS');
      settings[name] = shown;
    }
    return { body: settings };
  },
};

function page(settings: Record<string, boolean>): string {
  const switches = Object.entries(settings).map(([name, shown]) => {
    return `<label><input type="checkbox" name="${name}"${shown ? ' checked' : ''}> ${name}</label>`;
  });
  return `<!doctype html>
<html lang="it">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width, initial-scale=1">
<title>Sezioni della Home</title>
<style>
  body { margin: 0 auto; max-width: 720px; padding: 24px; background: #f3f4f6; color: #16202c;
    font: 16px/1.4 system-ui, sans-serif }
  label { display: block; padding: 8px 0; cursor: pointer }
</style>
<h1>Sezioni della Home</h1>
<p>La Home le rilegge quando torna in primo piano.</p>
<form>${switches.join('')}</form>
<script>
  document.querySelector('form').onchange = ({ target }) =>
    fetch('/circuit/home', { method: 'POST', body: JSON.stringify({ [target.name]: target.checked }) });
</script>
</html>`;
}
