import {
  also,
  type Checked,
  flag,
  list,
  matching,
  nullable,
  object,
  oneOf,
  optional,
  text,
  whole,
} from '#/core/checks/check';
import { instant } from '#/core/checks/personalChecks';
import { ApiError } from '#/core/requests/apiError';
import type { GetToken } from '#/core/requests/exchange';
import { isHttpsUrl } from '#/core/requests/httpsUrl';
import { viewText } from '#/core/requests/viewRequest';

const id = matching(/^[A-Za-z0-9_-]{1,128}$/);

const conversation = object({
  id,
  title: text(),
  kind: text(),
  imageUrl: nullable(also(text(2048), isHttpsUrl)),
  otherMemberId: nullable(id),
  lastMessage: text(),
  at: nullable(instant),
  unread: whole(0, 500),
  muted: optional(flag),
});

const chatList = also(
  object({
    state: oneOf('ready', 'not_migrated', 'not_provisioned', 'unavailable'),
    exportedAt: nullable(instant),
    items: list(conversation, 50),
  }),
  ({ state, items }) => state === 'ready' || items.length === 0,
);

export type ChatListSection = Checked<typeof chatList>;

export function validateNetworkSection(_view: 'chat', body: unknown): ChatListSection {
  if (!chatList(body)) throw new ApiError(502);
  return body;
}

/** Reads the member's conversations, the one section of the network dashboard that the app shows so far. */
export async function readNetworkSection(
  origin: string,
  getToken: GetToken,
  view: 'chat',
  signal: AbortSignal,
): Promise<ChatListSection> {
  const request = { origin, path: 'network-dashboard', parameters: { view }, getToken, signal };
  return validateNetworkSection(view, JSON.parse(await viewText(request)));
}
