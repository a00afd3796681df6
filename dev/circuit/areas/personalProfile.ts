import { type PersonalProfileCommand, personalProfileCommand } from '#/onboarding/personalProfile';
import { type Call, type Circuit, type Reply, type Resource, refuse } from '../machine/call';
import { once } from '../machine/commands';
import { memberOf } from '../town/members';
import { profileOf } from '../town/profiles';

/** Changes the member's own profile, when nobody else has changed it meanwhile. */
export const personalProfile: Resource = {
  paths: ['/api/mobile/v1/personal-profile'],
  answer(call: Call, circuit: Circuit): Reply | null {
    const { person } = call;
    if (!person) return null;
    if (!person.memberId) return refuse(409, 'NETWORK_PROFILE_REQUIRED');
    let command: PersonalProfileCommand;
    try {
      command = personalProfileCommand(call.body);
    } catch {
      return refuse(400, 'INVALID_PERSONAL_PROFILE');
    }
    return once(call, circuit, () => {
      const profile = profileOf(person, circuit);
      if (command.expectedRevision !== profile.revision) return refuse(409, 'PERSONAL_PROFILE_CHANGED');
      Object.assign(profile.details, command.changes);
      profile.revision += 1;
      const { full_name: name, phone } = command.changes;
      if (name) for (const known of [person, memberOf(person, circuit)]) Object.assign(known ?? {}, { name });
      if (phone !== undefined) person.phone = phone;
      return { body: { applied: true, revision: profile.revision } };
    });
  },
};
