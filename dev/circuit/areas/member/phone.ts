import { normalizePhone, samePhone } from '#/onboarding/phoneVerification';
import type { Circuit, Resource } from '../../machine/call';
import { need } from '../../machine/refusal';

type Check = { phone: string; verified: boolean; needsCode: boolean; mistakes: number };

/** Every SMS of the circuit brings this code. */
export const smsCode = '123456';

/**
 * The SMS check of a number. Any code but the right one is refused; after five only a new SMS helps.
 * The numbers of the seeded people are taken; one that begins with "+39" needs no code.
 */
export const memberPhone: Resource = {
  paths: ['/api/mobile/v1/member-phone'],
  answer({ person, body }, circuit) {
    const phone = normalizePhone(body.phone);
    need(phone, 'INVALID_PHONE');
    const isTaken = circuit.people.some((other) => other !== person && samePhone(other.phone, phone));
    need(!isTaken, 'PHONE_ALREADY_USED');

    const checks = phoneChecks(circuit);
    const last = checks.get(person.userId);
    const started = last?.phone === phone ? last : undefined;
    if (body.action === 'start') {
      const needsCode = !phone.startsWith('+39');
      const isVerified = started?.verified ?? false;
      checks.set(person.userId, { phone, verified: isVerified, needsCode, mistakes: 0 });
      return { body: { phone, codeSent: needsCode && !isVerified, verified: isVerified } };
    }
    need(started, 'INVALID_CODE');
    need(started.mistakes < 5, 'TOO_MANY_ATTEMPTS', 429);
    started.verified = body.code === smsCode;
    if (!started.verified) started.mistakes += 1;
    need(started.verified, 'INVALID_CODE');
    return { body: { phone, codeSent: false, verified: true } };
  },
};

/** By account: the number that each person last had checked. */
export function phoneChecks(circuit: Circuit): Map<string, Check> {
  return circuit.state('phone checks', () => new Map());
}
