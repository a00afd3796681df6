import { useEffect, useRef, useState } from 'react';
import { cashRequest } from '#/core/requests/commands';
import type { GetToken } from '#/core/requests/exchange';
import { readDriverContext } from '#/roles/driverClient';
import { readEmployeeContext } from '#/roles/employeeClient';
import { shopRequest } from '#/shop/service/shopRequest';
import { readPayrollContext } from '#/staff/payroll/payroll';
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

const reprobeAfterMs = 30_000;

const hasEntries = (value: unknown) => Array.isArray(value) && value.length > 0;
const reply = <T>(read: PromiseSettledResult<T>) => (read.status === 'fulfilled' ? read.value : undefined);

async function probe(origin: string, getToken: GetToken) {
  const context = { action: 'context' };
  const [cash, delivery, shop, payroll, employee, driver] = await Promise.allSettled([
    cashRequest(origin, getToken, context, undefined, 'cash'),
    cashRequest(origin, getToken, context, undefined, 'delivery'),
    shopRequest(origin, getToken, context),
    readPayrollContext(origin, getToken),
    readEmployeeContext(origin, getToken),
    readDriverContext(origin, getToken),
  ]);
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
  return { capabilities, shopActor: typeof actor === 'string' ? actor : undefined };
}

/** Who is signed in, and where; `signedIn` may come before the rest. */
export type Account = { origin?: string; getToken?: GetToken; identity?: string; signedIn: boolean };

/** Asks the circuit what the signed-in person may open, and again when told or when it may have changed. */
export function useCapabilities({ origin, getToken, identity, signedIn }: Account, hubOpenings: number) {
  const [generation, setGeneration] = useState(0);
  const [found, setFound] = useState({
    identity,
    capabilities: nothing,
    shopActor: undefined as string | undefined,
  });
  const startedAt = useRef(0);

  // Nothing of the former person is offered to the next, not even for one frame.
  if (found.identity !== identity) setFound({ identity, capabilities: nothing, shopActor: undefined });

  // biome-ignore lint/correctness/useExhaustiveDependencies: a new generation probes again
  useEffect(() => {
    let current = true;
    startedAt.current = Date.now();
    const running = signedIn && !!getToken && !!origin;
    // After a failure the sheet that offers to try again stays open while that runs.
    setFound((shown) => ({
      ...shown,
      capabilities: { ...shown.capabilities, loading: running, error: running && shown.capabilities.error },
    }));
    if (running) {
      void probe(origin, getToken).then(({ capabilities, shopActor }) => {
        if (!current) return;
        setFound((shown) => ({ identity, capabilities, shopActor: shopActor ?? shown.shopActor }));
      });
    }
    return () => {
      current = false;
    };
  }, [signedIn, origin, getToken, identity, generation]);

  const probeAgain = () => setGeneration((last) => last + 1);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only an opening of the hub asks here
  useEffect(() => {
    if (hubOpenings > 0 && signedIn && Date.now() - startedAt.current >= reprobeAfterMs) probeAgain();
  }, [hubOpenings]);

  const assigned = useAssignedTools(signedIn ? origin : undefined, getToken, found.shopActor);
  return { capabilities: found.capabilities, shopActor: found.shopActor, assigned, probeAgain };
}

/** The quick tools that a store's owner gave to the signed-in person. */
function useAssignedTools(origin?: string, getToken?: GetToken, actor?: string): string[] {
  const [tools, setTools] = useState<string[]>([]);
  useEffect(() => {
    setTools([]);
    if (!origin || !getToken || !actor) return;
    const reading = new AbortController();
    readMyQuickTools(origin, getToken, actor, reading.signal).then(
      (assigned) => reading.signal.aborted || setTools(assigned),
      () => {},
    );
    return () => reading.abort();
  }, [origin, getToken, actor]);
  return tools;
}
