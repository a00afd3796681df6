import { type Checked, oneOf } from '#/core/checks/check';

/** How far the circuit has a member's data of one kind. */
export const dataState = oneOf('ready', 'not_migrated', 'not_provisioned', 'unavailable');
export type DataState = Checked<typeof dataState>;
