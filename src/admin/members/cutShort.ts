import { object, whole } from '#/core/checks/check';
import { keptValue } from '#/core/kept/keptValue';
import { personalKey } from '#/core/kept/personalKey';

const progress = object({ done: whole(0), total: whole(1) });

/** How far a run of suspensions came whose administrator signed out meanwhile: they hear of it when they are back. */
export function cutShort(origin: string, subject = '') {
  return keptValue(personalKey('admin-suspensions', origin, subject), {
    parse(text) {
      const value: unknown = JSON.parse(text);
      if (!progress(value)) throw new Error('INVALID_PROGRESS');
      return value;
    },
    unreadable: 'goes',
  });
}
