import { changeEvent } from '#/core/screen/changeEvent';

const change = changeEvent();

/** A store's team clocked in or out, or has an open shift: whoever shows the team reads it again. */
export const onTeamChanged = change.on;
export const emitTeamChanged = change.emit;

export const teamPushKinds = ['employee_clock', 'employee_open_shift'];
