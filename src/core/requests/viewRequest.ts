import { ApiError, unansweredRead } from './apiError';
import { answerTo, type ServiceRequest } from './post';

/** Its path stands below "/api/mobile/v1/"; an answer may take 12 seconds unless told. */
type ViewRequest = Omit<ServiceRequest, 'body' | 'unanswered'> & {
  /** Form-encoded in this order; what has no value is left out. */
  parameters: Record<string, string | null | undefined>;
};

/** Reads the text of one of the member's views. */
export async function viewText({ path, parameters, ms = 12_000, ...view }: ViewRequest): Promise<string> {
  const given = Object.entries(parameters).filter((entry): entry is [string, string] => entry[1] != null);
  const query = given.length > 0 ? `?${new URLSearchParams(given)}` : '';
  const address = `/api/mobile/v1/${path}${query}`;
  const answer = await answerTo({ ...view, path: address, ms, unanswered: unansweredRead });
  if (!answer.ok) throw new ApiError(answer.status);
  return answer.text;
}
