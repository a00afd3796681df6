import type { Resource } from '../../machine/call';
import { need } from '../../machine/refusal';

/**
 * Gives a new sign-in its profile. To be refused, call yourself "… Nonverificata" (the email is not
 * confirmed yet) or take the name of somebody who is here already.
 */
export const identityEnrollment: Resource = {
  paths: ['/api/mobile/v1/identity-enrollment'],
  open: true,
  answer({ person, headers, body }, circuit) {
    need(person, 'UNAUTHENTICATED', 401);
    need(headers['x-zefo-subject'] === person.subject, 'IDENTITY_CONFLICT', 403);
    if (person.linked) return { body: { userId: person.userId } };

    const name = String(body.displayName ?? '').trim();
    need(name, 'INVALID_ENROLLMENT');
    need(!/ nonverificata$/i.test(name), 'VERIFIED_EMAIL_REQUIRED', 403);
    need(!circuit.people.some((other) => other.linked && other.name === name), 'IDENTITY_CONFLICT');
    Object.assign(person, { linked: true, name });
    return { body: { userId: person.userId } };
  },
};
