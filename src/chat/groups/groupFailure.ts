import { ApiError } from '#/core/requests/apiError';
import { groupNotice } from '../groupRules';
import { groupPhotoNotice } from './groupClient';

const told = (notice: typeof groupNotice) => (failure: unknown) => {
  const { status, causeCode } = failure instanceof ApiError ? failure : {};
  return notice(status, causeCode);
};

/** What to say when something about a group, or its photo, went wrong. */
export const groupFailure = told(groupNotice);
export const groupPhotoFailure = told(groupPhotoNotice);
