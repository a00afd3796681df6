import type { GetToken } from '#/core/requests/exchange';
import { useReading } from '#/core/screen/useReading';
import { completeSupervisionPage, readSupervisionDashboard } from '../supervision/supervision';

type Subject = {
  origin: string;
  getToken: GetToken;
  actorId: string;
  merchantId: string;
  profileId?: string;
};

/**
 * Gives the mission of a shift, when there is exactly one. Whatever fails here only leaves the short way to it away:
 * the missions' own screen says what is wrong.
 */
export function useShiftMissions(subject: Subject, isOpen: boolean) {
  const { origin, getToken, actorId, merchantId, profileId } = subject;
  const { value: registers = [] } = useReading({
    about: [origin, getToken, actorId, merchantId, profileId],
    // A mission that was open may have been answered.
    again: [isOpen],
    read: profileId ? (signal) => readRegisters({ ...subject, profileId }, signal) : undefined,
    afterFailure: 'drop',
  });
  return (sessionId: string): string | undefined => {
    const ofShift = registers.filter((register) => register.sessionId === sessionId);
    return ofShift.length === 1 ? ofShift[0]?.registerId : undefined;
  };
}

async function readRegisters({ getToken, ...person }: Required<Subject>, signal: AbortSignal) {
  const scope = { ...person, mode: 'self', registerId: null } as const;
  const { registers } = await readSupervisionDashboard(scope, getToken);
  return completeSupervisionPage(scope, getToken, 'registers', registers, () => !signal.aborted);
}
