/*
 * Defines what a support draft may hold and the key it is stored under. The one set of checks
 * gives the type, tests what is read back and, in supportDraft, drops unknown fields.
 */
import { type Checked, object, oneOf, onlyFields, text } from '#/core/checks/check';
import { hexadecimal } from '#/core/kept/hexadecimal';

export const draftCategories = ['general', 'pv_specific', 'order'] as const;

const fields = {
  subject: text(160),
  category: oneOf(...draftCategories),
  storeName: text(160),
  message: text(3000),
};
const draft = object(fields);

/** A request for support that the member prepares. It stays on the phone. */
export type SupportDraft = Checked<typeof draft>;

export const emptyDraft: SupportDraft = { subject: '', category: 'general', storeName: '', message: '' };

export function supportDraft(value: unknown): SupportDraft {
  if (!draft(value)) throw new Error('INVALID_DRAFT');
  return onlyFields(fields, value);
}

export function serviceDraftKey(origin: string, accountId: string, area: string): string {
  // An origin can contain dots itself, so the parts are encoded before dots join them.
  return `zefo.personal-draft.v1.${[origin, accountId, area].map((part) => hexadecimal(part, 4)).join('.')}`;
}
