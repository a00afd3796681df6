/*
 * Keeps an editable profile for each person in the circuit's state and tells whether it is
 * complete. The phone decides how it starts: with one, it is filled in at revision 3; without, it
 * holds little more than name and language at revision 0.
 */
import { profileGate } from '#/onboarding/profileGate';
import type { Circuit } from '../machine/call';
import type { Person } from './people';

/** The details of a member's own profile, by the keys under which they are changed. */
export type Profile = { revision: number; username: string | null; details: Record<string, unknown> };

/** Where everybody lives who has a profile. */
export const home = {
  address: 'Rue Hors-Château 54',
  city: 'Liège',
  postal_code: '4000',
  country: 'Belgio',
};

export function profileOf(person: Person, circuit: Circuit): Profile {
  // Kept under the user id, which newcomers have even before they get a member id.
  return circuit.state(`profile ${person.userId}`, () => ({
    revision: person.phone ? 3 : 0,
    username: person.phone && person.name.toLowerCase().replace(' ', '.'),
    details: {
      full_name: person.name,
      phone: person.phone,
      preferred_language: person.locale,
      marketing_consent: false,
      allow_jackpot_public_display: true,
      ...(person.phone && {
        birth_date: '1988-05-14',
        household_size: 3,
        favorite_cuisines: ['italian'],
        preferred_order_time: 'dinner',
        ...home,
      }),
    },
  }));
}

export function isComplete(person: Person, circuit: Circuit): boolean {
  // Read from the profile rather than the person, so that changed details count.
  const { full_name, phone } = profileOf(person, circuit).details;
  return profileGate(full_name, phone).complete;
}
