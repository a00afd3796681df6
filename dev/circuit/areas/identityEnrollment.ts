import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';

/**
 * Gives a new sign-in its profile. To be refused, call yourself "… Nonverificata" (the email is not
 * confirmed yet) or take the name of somebody who is here already.
 */
export const identityEnrollment: Resource = {
  paths: ['/api/mobile/v1/identity-enrollment'],
  open: true,
  answer({ person, headers, body }: Call, circuit: Circuit): Reply {
    if (!person) return refuse(401, 'UNAUTHENTICATED');
    if (headers['x-zefo-subject'] !== person.subject) return refuse(403, 'IDENTITY_CONFLICT');
    if (person.linked) return { body: { userId: person.userId } };

    const name = String(body.displayName ?? '').trim();
    if (!name) return refuse(400, 'INVALID_ENROLLMENT');
    if (/ nonverificata$/i.test(name)) return refuse(403, 'VERIFIED_EMAIL_REQUIRED');
    if (circuit.people.some((other) => other.linked && other.name === name))
      return refuse(409, 'IDENTITY_CONFLICT');
    Object.assign(person, { linked: true, name });
    return { body: { userId: person.userId } };
  },
};
