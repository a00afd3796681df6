import type { GetToken } from '#/core/requests/exchange';
import type { Language } from '#/i18n/translate';

/** How the signed-in person stands as an employee, over all stores. */
export type EmployeeStanding = {
  /** The stores where the person works could be read, and whether they are in a shift there. */
  known: boolean;
  /** Some store has the person in its staff. */
  employee: boolean;
  inShift: boolean;
  /** A store's conduct rules wait to be accepted. */
  rulesPending: boolean;
  /** No registration is active, and one waits for approval. */
  pending: boolean;
};

export const unknownStanding: EmployeeStanding = {
  known: false,
  employee: false,
  inShift: false,
  rulesPending: false,
  pending: false,
};

type Registration = { merchantId: string; profileId: string; status?: string; active: boolean };

type RulesState = {
  allowedActions: readonly string[];
  capabilities: { rulesAcceptance: boolean };
  document: object | null;
};

/** How attendance is read. */
export type AttendanceReaders = {
  context(
    origin: string,
    getToken: GetToken,
  ): Promise<{ actorId: string; available: boolean; registrations: Registration[] }>;
  state(
    scope: { origin: string; actorId: string; merchantId: string; profileId: string },
    getToken: GetToken,
    language: Language,
  ): Promise<RulesState & { activeSession: { clockOut: string | null } | null }>;
};

/** Never fails: what can't be read stays as it was `held`, so that nobody loses their shift with the network. */
export async function readEmployeeStanding(
  origin: string,
  getToken: GetToken,
  language: Language,
  readers: AttendanceReaders,
  held = unknownStanding,
): Promise<EmployeeStanding> {
  const context = await readers.context(origin, getToken).catch(() => null);
  if (!context) return held;

  const { actorId, registrations } = context;
  const active = registrations.filter((registration) => registration.active);
  const standing = {
    ...unknownStanding,
    known: true,
    employee: registrations.length > 0,
    // Whoever has left a team waits for nothing.
    pending: active.length === 0 && registrations.some(isWaiting),
  };
  if (!context.available) return standing;

  let isShiftKnown = true;
  for (const { merchantId, profileId } of active) {
    const scope = { origin, actorId, merchantId, profileId };
    const state = await readers.state(scope, getToken, language).catch(() => null);
    if (state ? state.activeSession?.clockOut === null : held.inShift) standing.inShift = true;
    if (!state && !held.known) isShiftKnown = false;
    if (state ? rulesPending(state) : held.rulesPending) standing.rulesPending = true;
  }
  return { ...standing, known: isShiftKnown || standing.inShift };
}

const isWaiting = ({ status = 'pending_approval' }: Registration) => status === 'pending_approval';

export function rulesPending({ allowedActions, capabilities, document }: RulesState): boolean {
  return allowedActions.includes('acceptRules') && capabilities.rulesAcceptance && document !== null;
}

/** Whether an employee must clock in before serving: the till and the deliveries open in a shift only. */
export function serviceNeedsShift(standing: EmployeeStanding, bypass: boolean): boolean {
  return !bypass && standing.known && standing.employee && !standing.inShift;
}
