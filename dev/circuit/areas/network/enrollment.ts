import type { EnrollmentContext, EnrollmentReferrer, EnrollmentResult } from '#/onboarding/enrollment';
import type { Circuit } from '../../machine/call';
import { type Command, commandArea } from '../../machine/commandArea';
import { need } from '../../machine/refusal';
import { join, type Member, memberOf, membersOf, sponsorsOf } from '../../town/members';
import { phoneChecks } from '../member/phone';
import { notify } from '../notifications';

const documents = { privacyVersion: '2.2', termsVersion: '1.3-buono-sconto' };

/**
 * The way into the network. Sponsors are found by the first name of a seeded member in capitals, as
 * "GIULIA", or by an invite code; below Giulia a newcomer lands under somebody else, since her own
 * places are taken. A code that nobody has is refused.
 */
export const networkEnrollment = commandArea(
  'network-enrollment',
  {
    context,
    referrer: ({ body, circuit }) => referrer(sponsorBy(body.referralCode, circuit), circuit),
    enroll,
    invite: ({ person, circuit }) => {
      const member = memberOf(person, circuit);
      need(member, 'ENROLLMENT_FORBIDDEN');
      member.inviteCode ??= newCode();
      return { memberId: member.id, code: member.inviteCode };
    },
  },
  { beforeContext: ['referrer'] },
);

function context({ person }: Command): EnrollmentContext {
  return {
    actorUserId: person.userId,
    memberId: person.memberId,
    enabled: true,
    privacyUrl: 'https://zefo.test/privacy',
    termsUrl: 'https://zefo.test/termini',
    ...documents,
  };
}

function sponsorBy(code: unknown, circuit: Circuit): Member | undefined {
  if (!code) return undefined;
  return membersOf(circuit).find((member) => [member.referralCode, member.inviteCode].includes(String(code)));
}

function referrer(sponsor: Member | undefined, circuit: Circuit): EnrollmentReferrer {
  if (!sponsor) return { found: false };
  const account = circuit.people.find(({ memberId }) => memberId === sponsor.id);
  const username = account?.email.split('@')[0];
  return { found: true, memberId: sponsor.id, name: sponsor.name, username };
}

function enroll({ person, body, circuit }: Command): EnrollmentResult {
  const member = memberOf(person, circuit);
  if (member) return position(member, 'existing');
  need(body.privacyAccepted && body.termsAccepted, 'INVALID_ENROLLMENT');
  const isCurrent =
    body.privacyVersion === documents.privacyVersion && body.termsVersion === documents.termsVersion;
  need(isCurrent, 'CONSENT_VERSION_CHANGED');
  const sponsor = sponsorBy(body.referralCode, circuit);
  need(sponsor || !body.referralCode, 'INVALID_REFERRAL');
  const check = phoneChecks(circuit).get(person.userId);
  need(check, 'PHONE_REQUIRED');
  need(check.verified || !check.needsCode, 'PHONE_NOT_VERIFIED');

  const joined = join(circuit, person.name, sponsor);
  person.memberId = joined.id;
  tellNetwork(joined, circuit);
  return position(joined, 'pending');
}

/** Whoever has the newcomer in their network hears of it, and who invited them first of all. */
function tellNetwork(joined: Member, circuit: Circuit): void {
  const above = [joined.sponsorId, ...sponsorsOf(joined, circuit).map(({ id }) => id)];
  for (const memberId of new Set(above)) {
    const person = circuit.people.find((candidate) => candidate.memberId === memberId);
    if (!person || !memberId) continue;
    const isInviter = memberId === joined.sponsorId;
    notify(circuit, person, {
      type: 'new_referral',
      kind: 'network_enrolled',
      title: 'Nuova persona nella tua rete',
      message: `${joined.name} è nel circuito${isInviter ? ' con il tuo invito' : ''}.`,
      link: 'Network',
    });
  }
}

function position(
  { id, parentId, sponsorId, slot }: Member,
  state: EnrollmentResult['state'],
): EnrollmentResult {
  const spillover = sponsorId !== null && sponsorId !== parentId;
  return { memberId: id, parentId, requestedSponsorId: sponsorId, slot, spillover, state };
}

/** 24 capital letters and digits. */
function newCode(): string {
  return (crypto.randomUUID() + crypto.randomUUID()).replaceAll('-', '').slice(0, 24).toUpperCase();
}
