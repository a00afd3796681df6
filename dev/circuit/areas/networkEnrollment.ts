import type { EnrollmentContext, EnrollmentReferrer, EnrollmentResult } from '#/onboarding/enrollment';
import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';
import { join, type Member, memberOf, membersOf } from '../town/members';
import type { Person } from '../town/people';
import { phoneChecks } from './memberPhone';
import { notify } from './notifications';

const documents = { privacyVersion: '2.2', termsVersion: '1.3-buono-sconto' };

/**
 * The way into the network. Sponsors are found by the first name of a seeded member in capitals, as
 * "GIULIA", or by an invite code; below Giulia a newcomer lands under somebody else, since her own
 * places are taken. A code that nobody has is refused.
 */
export const networkEnrollment: Resource = {
  paths: ['/api/mobile/v1/network-enrollment'],
  answer({ person, headers, body }: Call, circuit: Circuit): Reply | null {
    if (!person) return null;
    if (body.action === 'context') return { body: context(person) };
    if (body.action === 'referrer') return { body: referrer(sponsorBy(body.referralCode, circuit), circuit) };
    if (headers['x-zefo-actor'] !== person.userId) return refuse(403, 'ENROLLMENT_FORBIDDEN');

    const member = memberOf(person, circuit);
    if (body.action === 'enroll') return enroll(person, member, body, circuit);
    if (body.action !== 'invite') return null;
    if (!member) return refuse(403, 'ENROLLMENT_FORBIDDEN');
    member.inviteCode ??= newCode();
    return { body: { memberId: member.id, code: member.inviteCode } };
  },
};

function context(person: Person): EnrollmentContext {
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

function enroll(person: Person, member: Member | undefined, body: Call['body'], circuit: Circuit): Reply {
  if (member) return { body: position(member, 'existing') };
  if (!body.privacyAccepted || !body.termsAccepted) return refuse(400, 'INVALID_ENROLLMENT');
  const isCurrent =
    body.privacyVersion === documents.privacyVersion && body.termsVersion === documents.termsVersion;
  if (!isCurrent) return refuse(409, 'CONSENT_VERSION_CHANGED');
  const sponsor = sponsorBy(body.referralCode, circuit);
  if (body.referralCode && !sponsor) return refuse(400, 'INVALID_REFERRAL');
  const check = phoneChecks(circuit).get(person.userId);
  if (!check) return refuse(409, 'PHONE_REQUIRED');
  if (check.needsCode && !check.verified) return refuse(409, 'PHONE_NOT_VERIFIED');

  const joined = join(circuit, person.name, sponsor);
  person.memberId = joined.id;
  const inviter = sponsor && circuit.people.find(({ memberId }) => memberId === sponsor.id);
  if (inviter) {
    const message = `${person.name} è entrato nel circuito con il tuo invito.`;
    notify(circuit, inviter, {
      type: 'network_signup',
      title: 'Nuova persona nella tua rete',
      message,
      link: 'Network',
    });
  }
  return { body: position(joined, 'pending') };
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
