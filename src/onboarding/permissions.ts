/*
 * Reduces the system's answers about notifications and location to three states and derives from
 * them whether to show the welcome, which labels to use and what to ask for. A caller reads the
 * states first and hands them to the other functions. Asking returns no result, so the states must
 * be read again afterwards to learn what the person chose.
 */
import { askForLocation, locationPermission, type PermissionAnswer } from '#/platform/location';
import { askForNotifications, notificationPermission } from '#/platform/notifications';

/** "settings": the system no longer asks, only the phone's settings can switch it on. */
export type PermissionState = 'granted' | 'ask' | 'settings';
export type PermissionStates = { notifications: PermissionState; location: PermissionState };

/**
 * An answer that is missing, for instance after a failed read, counts as "ask", so the person can
 * still try. "settings" needs a definite answer: not granted, and canAskAgain false.
 */
export function permissionState(answer?: PermissionAnswer | null): PermissionState {
  if (answer?.granted) return 'granted';
  return !answer || answer.canAskAgain ? 'ask' : 'settings';
}

/**
 * Gives each user a key of their own. Characters outside letters, digits, dot, underscore and
 * hyphen become underscores, so "a|b 1" ends as "a_b_1"; the limit of 120 applies to this part,
 * not to the prefix.
 */
export function permissionsAskedKey(user: string): string {
  return `zefo.permissions-asked.${user.replace(/[^A-Za-z0-9._-]/g, '_').slice(0, 120)}`;
}

/**
 * One missing permission is enough to show the welcome, but having asked before outweighs it, so a
 * refusal doesn't bring it back.
 */
export function needsPermissionsWelcome(known: PermissionStates & { asked: boolean }): boolean {
  return !known.asked && (known.notifications !== 'granted' || known.location !== 'granted');
}

export function permissionStatusLabel(state: PermissionState): string {
  if (state === 'granted') return 'Attivata';
  return state === 'settings' ? 'Bloccata dal telefono' : 'Da attivare';
}

export function permissionsMainLabel(notifications: PermissionState, location: PermissionState): string {
  const missing = [notifications, location].filter((state) => state !== 'granted');
  if (missing.length === 0) return 'Continua';
  // One permission that can still be asked for decides the label: "settings" with "ask" gives
  // "Attiva tutto", while "granted" with "settings" leads to the phone's settings.
  return missing.includes('ask') ? 'Attiva tutto' : 'Apri le impostazioni del telefono';
}

export async function readPermissions(): Promise<PermissionStates> {
  // Each read has its own catch, so a failure of one becomes null, and thus "ask", without losing
  // the answer of the other.
  const [notifications, location] = await Promise.all([
    notificationPermission().catch(() => null),
    locationPermission().catch(() => null),
  ]);
  return { notifications: permissionState(notifications), location: permissionState(location) };
}

/** Asks for what the system may still ask for, one after the other. */
export async function askForMissing({ notifications, location }: PermissionStates): Promise<void> {
  // Awaited in turn so that the second request starts after the first is answered. A failed first
  // request is swallowed and doesn't keep the second from being made.
  if (notifications === 'ask') await askForNotifications().catch(() => null);
  if (location === 'ask') await askForLocation().catch(() => null);
}
