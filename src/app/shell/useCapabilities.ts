import { useEffect, useEffectEvent, useRef } from 'react';
import { cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { hearAreas } from '#/merchant/workspace/management';
import { onProfileCreated } from '#/onboarding/profileCreated';
import { readDriverContext } from '#/roles/driverClient';
import { readEmployeeContext } from '#/roles/employeeClient';
import { shopRequest } from '#/shop/service/shopRequest';
import { readPayrollContext } from '#/staff/payroll/payroll';
import { onTeamChanged } from '#/staff/teamChanges';
import { type ManagementCapabilities, quickToolAccess } from '../quickTools/access';
import { readMyQuickTools } from '../quickTools/staffTools';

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
const reply = <T>(read: PromiseSettledResult<T>) => (read.status === 'fulfilled' ? read.value : undefined);

type Probe = {
  capabilities: ShellCapabilities;
  /** The person's account in the shop. */
  shopActor?: string;
};

async function probe(origin: string, getToken: GetToken, knownShopActor?: string): Promise<Probe> {
  const context = { action: 'context' };
  const [cash, delivery, shop, payroll, employee, driver] = await Promise.allSettled([
    cashRequest(origin, getToken, context, undefined, 'cash'),
    cashRequest(origin, getToken, context, undefined, 'delivery'),
    shopRequest(origin, getToken, context),
    readPayrollContext(origin, getToken),
    readEmployeeContext(origin, getToken),
    readDriverContext(origin, getToken),
  ]);
  hearAreas(getToken, [delivery, shop, payroll, employee].map(reply));
  const cashReply = reply(cash) as { merchants?: unknown } | undefined;
  const deliveryReply = reply(delivery) as { merchants?: unknown; operationsMerchants?: unknown } | undefined;
  const shopReply = reply(shop) as { actorId?: unknown } | undefined;
  const capabilities: ShellCapabilities = {
    ...quickToolAccess(deliveryReply, shopReply, reply(payroll), reply(employee)),
    driver: reply(driver)?.registrations.some(({ status }) => status === 'approved') ?? false,
    cash: hasEntries(cashReply?.merchants),
    delivery: hasEntries(deliveryReply?.merchants) || hasEntries(deliveryReply?.operationsMerchants),
    loading: false,
    error: [cash, delivery, shop].some(({ status }) => status === 'rejected'),
  };
  const actor = shopReply?.actorId;
  return { capabilities, shopActor: typeof actor === 'string' ? actor : knownShopActor };
}

/** Who is signed in, and where; `signedIn` may come before the rest. */
export type Account = { origin?: string; getToken?: GetToken; identity?: string; signedIn: boolean };

/** Asks the circuit what the signed-in person may open, and again when told or when it may have changed. */
export function useCapabilities({ origin, getToken, identity, signedIn }: Account, hubOpenings: number) {
  const startedAt = useRef(0);
  const { value, loading, read } = useReading<Probe>({
    about: [identity],
    again: [signedIn, origin, getToken],
    read:
      signedIn && origin && getToken
        ? (_signal, held) => {
            startedAt.current = Date.now();
            return probe(origin, getToken, held?.shopActor);
          }
        : undefined,
    on: [onProfileCreated, onTeamChanged],
  });
  const { capabilities = nothing, shopActor } = value ?? {};

  const hubOpened = useEffectEvent(() => {
    if (signedIn && Date.now() - startedAt.current >= reprobeAfterMs) void read();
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
  const { value: tools = noTools } = useReading({
    about: [origin, getToken, actor],
    read:
      origin && getToken && actor ? (signal) => readMyQuickTools(origin, getToken, actor, signal) : undefined,
    afterFailure: 'drop',
  });
  return tools;
}
