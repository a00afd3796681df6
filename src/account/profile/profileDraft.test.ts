import { toggleChoice } from '#/core/toggleChoice';
import type { PersonalDetails } from '#/member/accountViews';
import { changesFromDraft, draftFromDetails, type ProfileDraft, profileFieldErrors } from './profileDraft';

const details: PersonalDetails = {
  fullName: 'Giulia Ferrari',
  phone: ' +32 470 41 28 16',
  username: 'giulia',
  birthDate: null,
  gender: null,
  householdSize: 4,
  dietaryPreferences: ['halal', 'paleo', 'vegan'],
  favoriteCuisines: null,
  preferredOrderTime: 'dinner',
  address: 'Rue Neuve 1',
  city: 'Liège',
  postalCode: '4000',
  country: 'Belgio',
  avatarUrl: null,
  preferredLanguage: null,
  marketingConsent: null,
  jackpotPublic: null,
};
const stored = { ...details, phone: '+32 470 41 28 16' };
const draft = draftFromDetails(stored);
const day = (offset: number) => new Date(Date.now() + offset * 86_400_000).toISOString().slice(0, 10);

test.each<[Partial<ProfileDraft>, Record<string, unknown>]>([
  [{}, {}],
  [{ address: ' Rue Neuve 1 ' }, {}],
  [
    { address: ' ', orderTime: '' },
    { preferred_order_time: null, address: null },
  ],
  [{ householdSize: '04' }, { household_size: 4 }],
  [{ householdSize: '' }, { household_size: null }],
  [
    { marketing: false, jackpot: true },
    { marketing_consent: false, allow_jackpot_public_display: true },
  ],
  [
    { dietary: toggleChoice(toggleChoice(draft.dietary, 'halal'), 'halal') },
    { dietary_preferences: ['paleo', 'vegan', 'halal'] },
  ],
])('the draft with %j changes %j', (edited, changes) => {
  expect(changesFromDraft({ ...draft, ...edited }, stored)).toEqual(changes);
});

test('a stored text with blanks around it is sent without them; no details give an empty form', () => {
  expect(changesFromDraft(draftFromDetails(details), details)).toEqual({ phone: '+32 470 41 28 16' });
  expect(draftFromDetails(null)).toMatchObject({
    fullName: '',
    dietary: [],
    marketing: true,
    jackpot: false,
  });
  expect(changesFromDraft(draftFromDetails(null), null)).toEqual({});
});

test('what can’t be sent is refused', () => {
  for (const edited of [{ householdSize: '4a' }, { householdSize: '31' }, { birthDate: day(1) }]) {
    expect(() => changesFromDraft({ ...draft, ...edited }, stored)).toThrow('INVALID_PERSONAL_PROFILE');
  }
});

test.each<[Partial<ProfileDraft>, string[]]>([
  [{}, []],
  [{ fullName: ' ', birthDate: day(0) }, ['fullName']],
  [{ phone: 'chiamami', birthDate: '2024-02-30', householdSize: '0' }, ['birthDate', 'householdSize']],
  [
    { country: 'x'.repeat(101), city: 'Liège\u0007', fullName: 'x'.repeat(101) },
    ['fullName', 'city', 'country'],
  ],
  [{ householdSize: '4a', birthDate: '1988-5-14' }, ['birthDate', 'householdSize']],
])('the draft with %j has errors in %j', (edited, fields) => {
  expect(Object.keys(profileFieldErrors({ ...draft, ...edited }))).toEqual(fields);
});
