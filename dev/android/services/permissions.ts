import type { Device } from '../device';

export type Permissions = ReturnType<typeof createPermissions>;

/** What the person lets the app do: everything, once they are asked. After PermissionsService.kt. */
export function createPermissions({ behind }: Device, given: string[]) {
  const granted = new Set(given);

  async function known(permission: string) {
    const isGranted = granted.has(permission);
    const status = isGranted ? 'granted' : 'undetermined';
    return { status, granted: isGranted, canAskAgain: true, expires: 'never' };
  }

  /** The system's question stands before the app for a moment, also when it is answered already. */
  function ask(permission: string) {
    granted.add(permission);
    return behind(() => known(permission));
  }

  return { known, ask };
}
