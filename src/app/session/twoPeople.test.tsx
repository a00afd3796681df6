import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { useState } from 'react';
import { readAddresses } from '#/account/addresses/addresses';
import { PersonalProfileEditor } from '#/account/profile/PersonalProfileEditor';
import { type PersonalProfileView, readPersonalProfile } from '#/member/accountViews';
import { Alert } from '#/ui/kit';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { useSession } from './useSession';

jest.mock('#/platform/notifications');
jest.mock('#/platform/location');

const circuit = createCircuit();
const signal = new AbortController().signal;
const giulia = 'Giulia Ferrari';
const marco = 'Marco Esposito';
let signIn: (name: string | null) => void;

/** One phone, with the profile of whoever is signed in. */
function Phone({ profiles }: { profiles: Record<string, PersonalProfileView> }) {
  const [name, setName] = useState<string | null>(giulia);
  signIn = setName;
  const session = useSession({
    subject: name && circuit.person(name).subject,
    loading: false,
    accessToken: async () => (name ? signedIn(circuit, name).getToken() : ''),
    signIn: async () => {},
    closeBrowserSession: async () => {},
    clearCredentials: async () => {},
  });
  if (!name) return null;
  const { origin } = signedIn(circuit, name);
  const actions = { onSaved() {}, onClose() {}, refresh: async () => ({}) };
  const account = { origin, getToken: session.getToken, profile: profiles[name] as PersonalProfileView };
  return <PersonalProfileEditor {...account} {...actions} embedded key={name} />;
}

async function profileOf(name: string) {
  const { origin, getToken } = signedIn(circuit, name);
  return readPersonalProfile(origin, getToken, signal);
}

async function addressesOf(name: string) {
  const { origin, getToken } = signedIn(circuit, name);
  return (await readAddresses(origin, getToken, signal)).addresses;
}

const wait = (milliseconds: number) =>
  act(() => new Promise<void>((resolve) => setTimeout(resolve, milliseconds)));

test.each([
  ['the profile is saved', 'personal-profile', 'personal-profile'],
  ['the address book is read', '/me', 'view=addresses'],
])('what one person saves never reaches the next, who comes while %s', async (_, path, request) => {
  const alert = jest.spyOn(Alert, 'alert').mockImplementation(() => {});
  const profiles = { [giulia]: await profileOf(giulia), [marco]: await profileOf(marco) };
  const before = await addressesOf(marco);
  render(<Phone profiles={profiles} />);
  await wait(0);
  circuit.requests.length = 0;
  circuit.fail({ path, kind: 'late', milliseconds: 100 });
  fireEvent.changeText(screen.getByLabelText('Indirizzo'), `Rue Neuve, ${request}`);
  fireEvent.press(screen.getByLabelText('Salva modifiche'));
  await waitFor(() => expect(circuit.requests.at(-1)?.address).toContain(request));
  await act(async () => signIn(null));
  await act(async () => signIn(marco));
  await wait(200);
  expect(await addressesOf(marco)).toEqual(before);
  expect(alert).not.toHaveBeenCalled();
});
