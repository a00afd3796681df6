import type { HomeSettings } from '#/home/homeContent';
import { type Command, once } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { homeSettings } from '../home/settings';
import { adminArea } from './adminArea';
import { record } from './register';

type Save = { requestKey: string; reason: string; settings: Partial<HomeSettings> };

/** The sections of everybody's home, switched by the administrators. */
export const adminHome = adminArea('admin-pv-features', 'HOME_SETTINGS_FORBIDDEN', {
  home: ({ circuit }) => ({ settings: homeSettings(circuit), complete: true }),
  homeSave: once(({ person, body, circuit }: Command<Save>) => {
    const settings = homeSettings(circuit);
    const changes = Object.entries(body.settings);
    const isSound = changes.every(([id, on]) => Object.hasOwn(settings, id) && typeof on === 'boolean');
    need(isSound && changes.length > 0, 'INVALID_HOME_SETTINGS');
    const changed = changes.filter(([id, on]) => settings[id as keyof HomeSettings] !== on).length;
    Object.assign(settings, body.settings);
    const done = { action: 'home_settings_updated', category: 'system', entityType: 'home' } as const;
    record(person, { ...done, reason: body.reason }, circuit);
    return { changed };
  }),
});
