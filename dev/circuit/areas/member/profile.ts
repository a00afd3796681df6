import { type PersonalProfileCommand, personalProfileCommand } from '#/onboarding/personalProfile';
import { type Command, memberCommand } from '../../machine/commandArea';
import { need, needSound } from '../../machine/refusal';
import { memberOf } from '../../town/members';
import { profileOf } from '../../town/profiles';

/** Changes the member's own profile, when nobody else has changed it meanwhile. */
export const personalProfile = memberCommand('personal-profile', change);

function change({ person, body, circuit }: Command<PersonalProfileCommand>) {
  const { changes, expectedRevision } = needSound(
    () => personalProfileCommand(body),
    'INVALID_PERSONAL_PROFILE',
  );
  const profile = profileOf(person, circuit);
  need(expectedRevision === profile.revision, 'PERSONAL_PROFILE_CHANGED');
  Object.assign(profile.details, changes);
  profile.revision += 1;
  const { full_name: name, phone } = changes;
  if (name) for (const known of [person, memberOf(person, circuit)]) Object.assign(known ?? {}, { name });
  if (phone !== undefined) person.phone = phone;
  return { applied: true, revision: profile.revision };
}
