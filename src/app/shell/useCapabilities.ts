import { useEffect, useEffectEvent, useRef } from 'react';
import { ageOf } from '#/core/ageOf';
import { cashRequest } from '#/core/requests/commands';
import { codeOf } from '#/core/requests/errorText';
import type { GetToken } from '#/core/requests/exchange';
import { isRefusal } from '#/core/requests/refusal';
import { useReading } from '#/core/screen/useReading';
import { readDriverContext } from '#/drivers/lifecycle/driverClient';
import { checkDriverReports } from '#/drivers/locationTask';
import { readShopContext } from '#/member/contexts';
import { rememberReplies } from '#/merchant/workspace/management';
import { onProfileCreated } from '#/onboarding/profileCreated';
import { readEmployeeContext } from '#/staff/lifecycle/employeeClient';
import { readPayrollContext } from '#/staff/payroll/payroll';
import { onTeamChanged } from '#/staff/teamChanges';
import { type ManagementCapabilities, quickToolAccess } from '../quickTools/access';
import { readMyQuickTools } from '../quickTools/staffTools';
import { useAskAgain } from './useAskAgain';

/** What the signed-in person may open, with the first store of each kind. */
export type ShellCapabilities = Partial<ManagementCapabilities> & {
  cash: boolean;
  delivery: boolean;
  driver: boolean;
  work: boolean;
  workspace: boolean;
  loading: boolean;
  /** The last probe could not read the cash, delivery or shop context. */
  error: boolean;
};

const nothing: ShellCapabilities = {
  cash: false,
  delivery: false,
  workspace: false,
  work: false,
  driver: false,
  loading: false,
  error: false,
};

const noTools: string[] = [];
const reprobeAfterMs = 30_000;

const hasEntries = (value: unknown) => Array.isArray(value) && value.length > 0;
/** Some areas have a code of their own: "SHOP_FORBIDDEN". */
const refusal = /FORBIDDEN$|NOT_LINKED$|^INSUFFICIENT_SCOPE$/;

const isRefused = (failure: unknown) => isRefusal(failure) || refusal.test(codeOf(failure));

type Replies = {
  cash?: { merchants?: unknown };
  delivery?: { merchants?: unknown; operationsMerchants?: unknown };
  shop?: { actorId?: unknown };
  payroll?: unknown;
  employee?: unknown;
  driver?: Awaited<ReturnType<typeof readDriverContext>>;
};

type Probe = {
  capabilities: ShellCapabilities;
  /** The person's account in the shop. */
  shopActor?: string;
  replies: Replies;
  /** An area has said nothing yet, since its answer got lost. */
  isIncomplete: boolean;
};

async function probe(origin: string, getToken: GetToken, signal: AbortSignal, held?: Probe): Promise<Probe> {
  const context = { action: 'context' };
  const driving = readDriverContext(origin, getToken);
  checkDriverReports(origin, driving).catch(() => {});
  const fresh: Replies = {};
  const replies = { ...held?.replies };
  let isIncomplete = false;
  /** A lost answer takes nothing away from what an area said before; a refusal does. */
  async function ask<Area extends keyof Replies>(area: Area, reply: Promise<unknown>) {
    try {
      fresh[area] = (await reply) as Replies[Area];
      replies[area] = fresh[area];
    } catch (failure) {
      if (refusal.test(codeOf(failure))) replies[area] = undefined;
      isIncomplete ||= replies[area] === undefined && !isRefused(failure);
    }
  }
  await Promise.all([
    ask('cash', cashRequest(origin, getToken, context, undefined, 'cash')),
    ask('delivery', cashRequest(origin, getToken, context, undefined, 'delivery')),
    ask('shop', readShopContext(origin, getToken, true)),
    ask('payroll', readPayrollContext(origin, getToken)),
    ask('employee', readEmployeeContext(origin, getToken)),
    ask('driver', driving),
  ]);
  const { delivery: operations, shop, payroll, employee: people } = fresh;
  // A later probe may have told more by now.
  if (!signal.aborted) rememberReplies(getToken, { operations, shop, payroll, people });
  const capabilities: ShellCapabilities = {
    ...quickToolAccess(replies.delivery, replies.shop, replies.payroll, replies.employee),
    driver: replies.driver?.registrations.some(({ status }) => status === 'approved') ?? false,
    cash: hasEntries(replies.cash?.merchants),
    delivery: hasEntries(replies.delivery?.merchants) || hasEntries(replies.delivery?.operationsMerchants),
    loading: false,
    error: !('cash' in fresh && 'delivery' in fresh && 'shop' in fresh),
  };
  const actor = replies.shop?.actorId;
  const shopActor = typeof actor === 'string' ? actor : held?.shopActor;
  return { capabilities, replies, shopActor, isIncomplete };
}

/** Who is signed in, and where; `signedIn` may come before the rest. */
export type Account = { origin?: string; getToken?: GetToken; identity?: string; signedIn: boolean };

/** Asks the circuit what the signed-in person may open, and again when told or when it may have changed. */
export function useCapabilities({ origin, getToken, identity, signedIn }: Account, hubOpenings: number) {
  const startedAt = useRef(0);
  const { value, loading, read, refresh } = useReading<Probe>({
    about: [identity],
    again: [signedIn, origin, getToken],
    read:
      signedIn && origin && getToken
        ? (signal, held) => {
            startedAt.current = Date.now();
            return probe(origin, getToken, signal, held);
          }
        : undefined,
    on: [onProfileCreated, onTeamChanged],
  });
  const { capabilities = nothing, shopActor, isIncomplete = false } = value ?? {};
  useAskAgain(isIncomplete, refresh);

  const hubOpened = useEffectEvent(() => {
    if (signedIn && ageOf(startedAt.current) >= reprobeAfterMs) void read();
  });
  useEffect(() => {
    if (hubOpenings > 0) hubOpened();
  }, [hubOpenings]);

  const assigned = useAssignedTools(signedIn ? origin : undefined, getToken, shopActor);
  // After a failure the sheet that offers to try again stays open while that runs.
  return { capabilities: { ...capabilities, loading }, shopActor, assigned, probeAgain: read };
}

/** The quick tools that a store's owner gave to the signed-in person. */
function useAssignedTools(origin?: string, getToken?: GetToken, actor?: string): string[] {
  const {
    value: tools = noTools,
    failure,
    refresh,
  } = useReading({
    about: [origin, getToken, actor],
    read:
      origin && getToken && actor ? (signal) => readMyQuickTools(origin, getToken, actor, signal) : undefined,
    afterFailure: 'drop',
  });
  useAskAgain(failure !== undefined && !isRefused(failure), refresh);
  return tools;
}
