import type { GetToken } from '#/core/requests/exchange';
import { readPersonalProfile } from '#/member/accountViews';
import { orderGate } from '#/onboarding/profileGate';

export type OrderGate = ReturnType<typeof orderGate>;

/** Whether this person may order online, or what they have to do first. */
export async function readOrderGate(origin: string, getToken: GetToken): Promise<OrderGate> {
  return orderGate(await readPersonalProfile(origin, getToken, new AbortController().signal));
}
