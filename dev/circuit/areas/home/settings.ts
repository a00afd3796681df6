import { HOME_SECTIONS, type HomeSettings } from '#/home/homeContent';
import type { Call, Circuit, Reply, Resource } from '../../machine/call';
import { controlPage } from '../../machine/previewPage';
import { need } from '../../machine/refusal';

/** What the administrators show on everybody's home. */
export function homeSettings(circuit: Circuit): HomeSettings {
  return circuit.state('home settings', () => {
    return Object.fromEntries(HOME_SECTIONS.map((section) => [section, true])) as HomeSettings;
  });
}

/** The page at /circuit/home has a switch for each; a test may POST `{ show_ads: false }` there. */
export const homeSwitches: Resource = {
  paths: ['/circuit/home'],
  open: true,
  answer({ method, body }: Call, circuit: Circuit): Reply {
    const settings = homeSettings(circuit);
    if (method === 'GET') return { type: 'text/html; charset=utf-8', body: page(settings) };
    const isSound = Object.entries(body).every(([name, shown]) => {
      return Object.hasOwn(settings, name) && typeof shown === 'boolean';
    });
    need(isSound, 'INVALID_HOME_SETTINGS');
    return { body: Object.assign(settings, body) };
  },
};

function page(settings: HomeSettings): string {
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
