import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { readMeetup } from '../meetups';
import { type PastContact, pastContacts, toggleBlock } from './pastContacts';

test.each([
  ['lost', 'Esito non ricevuto. Controlla lo stato prima di ripetere.', true],
  ['refused', 'Errore, riprova', false],
] as const)(
  'a contact whose block was %s is not let in again by a second try',
  async (kind, told, blocked) => {
    const circuit = createCircuit();
    const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
    const { memberId } = circuit.person('Giulia Ferrari');
    const luca = async () => {
      const view = await readMeetup(origin, getToken, new AbortController().signal);
      const contacts = view.state === 'ready' ? pastContacts(view.history) : [];
      return contacts.find(({ name }) => name === 'Luca Moretti') as PastContact;
    };
    circuit.fail({ action: 'block', kind });
    const outcome = await toggleBlock(await luca(), { origin, getToken, memberId });
    expect(outcome).toEqual({ text: told, isDone: false });
    expect((await luca()).entry.blocked).toBe(blocked);
  },
);
