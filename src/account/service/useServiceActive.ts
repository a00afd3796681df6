import { keptValue } from '#/core/kept/keptValue';
import { useReading } from '#/core/screen/useReading';

export function serviceActiveKey(origin: string, identity: string): string {
  return `zefo.service-active.v1.${encodeURIComponent(origin)}.${encodeURIComponent(identity)}`;
}

function on(text: string): 1 {
  if (text !== '1') throw new Error('NOT_ACTIVE');
  return 1;
}

/** Whether somebody has begun their service on this phone. It unlocks nothing: the menu looks different. */
export function useServiceActive(origin: string, identity: string) {
  const flag = keptValue(serviceActiveKey(origin, identity), { parse: on, unreadable: 'goes' });
  const { value, change } = useReading({
    about: [flag.key],
    read: () =>
      flag.read().then(
        (kept) => kept !== null,
        () => false,
      ),
  });

  function set(active: boolean) {
    // Without its place on the phone the choice lasts as long as the screen.
    (active ? flag.write(1) : flag.clear()).catch(() => undefined);
    change(() => active);
  }

  return { active: value === true, ready: value !== undefined, set };
}
