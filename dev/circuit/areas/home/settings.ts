import type { Call, Circuit, Reply, Resource } from '../../machine/call';
import { controlPage } from '../../machine/controlPage';
import { need } from '../../machine/refusal';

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
  return controlPage(
    'Sezioni della Home',
    'La Home le rilegge quando torna in primo piano.',
    switches.join(''),
    'form.onchange = ({ target }) => send({ [target.name]: target.checked });',
  );
}
