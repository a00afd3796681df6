import { anyUuid, type Check, flag, holding, optional, text } from '#/core/checks/check';
import { record } from '#/core/checks/personalChecks';
import { ApiError, unansweredRead } from '#/core/requests/apiError';
import type { GetToken, HttpClient } from '#/core/requests/exchange';
import { answerTo } from '#/core/requests/post';
import { viewText } from '#/core/requests/viewRequest';
import type { MemberView, WalletPage } from '#/member/memberFormat';
import { validateData } from '#/member/memberViews';
import { type WalletSnapshot, walletSnapshot } from './sourceSnapshot';
import {
  type WalletContactList,
  type WalletEntryDetail,
  walletContacts,
  walletDetail,
} from './walletRecords';

/** The member, and the first page of their movements. */
export type WalletPulse = { me: MemberView; wallet: WalletPage };
/** All that the wallet's screen opens with. */
export type WalletScreen = WalletPulse & { source: WalletSnapshot };

type Request = {
  origin: string;
  getToken: GetToken;
  signal: AbortSignal;
  request?: HttpClient;
  parameters: { view: string; [name: string]: string | undefined };
  ms?: number;
};

async function readWallet(request: Request): Promise<unknown> {
  return JSON.parse(await viewText({ path: 'wallet', ...request }));
}

/** With an order, the page holds that order's movements and no others. */
export async function readWalletScreen(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  orderId?: string,
  request?: HttpClient,
): Promise<WalletScreen> {
  if (!optional(anyUuid)(orderId)) throw new ApiError(400);
  const parameters = { view: 'screen', orderId };
  const reply = await readWallet({ origin, getToken, signal, request, parameters });
  const pulse = walletPulse(reply);
  if (orderId !== undefined && !pulse.wallet.items.every((item) => item.orderId === orderId)) {
    throw new ApiError(502);
  }
  return { ...pulse, source: walletSnapshot((reply as { source?: unknown }).source) };
}

export async function readWalletPulse(
  origin: string,
  getToken: GetToken,
  signal: AbortSignal,
  request?: HttpClient,
): Promise<WalletPulse> {
  const parameters = { view: 'pulse' };
  return walletPulse(await readWallet({ origin, getToken, signal, request, parameters, ms: 8_000 }));
}

function walletPulse(reply: unknown): WalletPulse {
  if (!record(reply)) throw new ApiError(502);
  return { me: validateData('me', reply.me), wallet: validateData('wallet', reply.wallet) };
}

type WalletViews = {
  detail: WalletEntryDetail;
  contacts: WalletContactList;
  search: WalletContactList;
  snapshot: WalletSnapshot;
};

type WalletView<T> = {
  /** What the argument is called, and which ones are worth asking for. */
  parameter: string;
  takes: Check<string | undefined>;
  validate(body: unknown): T;
};

const searchable = (asked: unknown) => text(100)(asked) && asked.trim().length >= 2;

const views: { [V in keyof WalletViews]: WalletView<WalletViews[V]> } = {
  detail: { parameter: 'entryId', takes: anyUuid, validate: walletDetail },
  contacts: { parameter: 'query', takes: optional(text()), validate: walletContacts },
  search: { parameter: 'query', takes: searchable as Check<string>, validate: walletContacts },
  snapshot: {
    parameter: '',
    takes: (asked): asked is undefined => asked === undefined,
    validate: walletSnapshot,
  },
};

/** The argument is the movement's id for "detail", and the text for "search"; the others take none. */
export async function readWalletView<V extends keyof WalletViews>(
  origin: string,
  getToken: GetToken,
  view: V,
  signal: AbortSignal,
  argument?: string,
  request?: HttpClient,
): Promise<WalletViews[V]> {
  if (!Object.hasOwn(views, view) || !views[view].takes(argument)) throw new ApiError(400);
  const { parameter, validate } = views[view];
  const parameters = { view, [parameter]: argument };
  return validate(await readWallet({ origin, getToken, signal, request, parameters }));
}

/** Marks a contact as a favourite or no longer one; without `isFavorite`, takes the contact off the list. */
export async function changeWalletContact(
  origin: string,
  getToken: GetToken,
  memberId: string,
  contactId: string,
  isFavorite?: boolean,
  request?: HttpClient,
): Promise<{ ok: true }> {
  if (!anyUuid(memberId) || !anyUuid(contactId) || !optional(flag)(isFavorite)) throw new ApiError(400);
  const command =
    isFavorite === undefined
      ? { action: 'contactDelete', contactId }
      : { action: 'contactFavorite', contactId, isFavorite };
  const answer = await answerTo({
    origin,
    path: '/api/mobile/v1/transfers',
    getToken,
    headers: { 'X-Zefo-Member': memberId },
    body: command,
    ms: 12_000,
    request,
    unanswered: unansweredRead,
  });
  if (!answer.ok) throw new ApiError(answer.status);
  const body: unknown = JSON.parse(answer.text);
  if (!holding({ ok: true })(body)) throw new ApiError(502);
  return body;
}
