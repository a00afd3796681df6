/**
 * In the preview each window of the browser is a phone of its own. What a window keeps, whether in the local
 * storage or in a database, it keeps under `ownPlace`.
 */
export function ownPlace(name: string): string {
  return `phone ${sessionStorage.getItem(mark) ?? 1}:${name}`;
}

const mark = 'phone';
const leaving = 'phone: reload';

/**
 * Settles which phone this window is, before anything is read. A reload stays the same phone; a new window
 * takes the first one that no open window holds, so that a closed phone can be opened again.
 */
export async function takePhone(): Promise<void> {
  const last = sessionStorage.getItem(mark);
  // Without the word of a page that left, the name came along with a copy of a window that is still open.
  const isReload = sessionStorage.getItem(leaving) !== null;
  sessionStorage.removeItem(leaving);
  window.addEventListener('pagehide', () => sessionStorage.setItem(leaving, 'yes'));
  if (last && isReload && (await hold(last, { steal: true }))) return;
  for (let number = 1; ; number++) {
    if (!(await hold(String(number), { ifAvailable: true }))) continue;
    sessionStorage.setItem(mark, String(number));
    return;
  }
}

/** Holds a phone for as long as this page lives; false when another window has it. */
function hold(phone: string, options: LockOptions): Promise<boolean> {
  return new Promise((resolve) => {
    const held = navigator.locks.request(`phone ${phone}`, options, (lock) => {
      resolve(lock !== null);
      return lock && new Promise(() => {});
    });
    held.catch(() => undefined);
  });
}
