import { type Check, list, object } from '#/core/checks/check';

/** Rows of a report, whatever they say. */
export const rows = list(object({}));

/** A report with the parts without which it can't be drawn. All the rest is taken as it comes. */
export function withParts<Report>(reply: unknown, parts: Check<unknown>): Report {
  if (!parts(reply)) throw new Error('INVALID_RESPONSE');
  return reply as Report;
}
