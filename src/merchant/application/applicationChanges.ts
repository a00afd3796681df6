import { changeEvent } from '#/core/screen/changeEvent';

const change = changeEvent();
const opening = changeEvent<[merchantId: string]>();

/** A store application was submitted or decided: whoever shows applications reads them again. */
export const onPvApplicationsChanged = change.on;
export const emitPvApplicationsChanged = change.emit;

export const pvApplicationPushKinds = ['pv_application'];

/** An approved applicant wants to see the workspace of the new store. */
export const onOpenPvPanel = opening.on;
export const emitOpenPvPanel = opening.emit;
