import { ApiError, isUnrenewed } from '#/core/requests/apiError';
import { mayBeDone } from '#/core/requests/mayBeDone';
import { groupNotice } from '../groupRules';
import { groupPhotoNotice } from './groupClient';

const told = (notice: typeof groupNotice) => (failure: unknown) => {
  const { status, causeCode } = failure instanceof ApiError ? failure : {};
  // Without a network the phone has no answer, and perhaps no token to ask with.
  return notice(isUnrenewed(failure) ? 408 : status, causeCode);
};

/** The same where nothing was refused: a change may have been done nevertheless, and a reading changes nothing. */
export const afterAsking =
  (message: (failure: unknown) => string, unknown: string) =>
  (failure: unknown): string =>
    mayBeDone(failure) ? unknown : message(failure);

/** What to say when something about a group, or its photo, went wrong. */
export const groupFailure = told(groupNotice);
export const groupPhotoFailure = told(groupPhotoNotice);
