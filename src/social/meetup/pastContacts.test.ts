import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { readMeetup } from '../meetups';
import { type PastContact, pastContacts, toggleBlock } from './pastContacts';

test.each([
  ['lost', 1, 'Contatto bloccato', true],
  ['lost', 2, 'Esito non ricevuto. Controlla lo stato prima di ripetere.', true],
  ['refused', 1, 'Errore, riprova', false],
] as const)(
  'a contact whose block was %s (%i) is not let in again by a second try',
  async (kind, times, told, blocked) => {
    const circuit = createCircuit();
    const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
    const { memberId } = circuit.person('Giulia Ferrari');
    const luca = async () => {
      const view = await readMeetup(origin, getToken, new AbortController().signal);
      const contacts = view.state === 'ready' ? pastContacts(view.history) : [];
      return contacts.find(({ name }) => name === 'Luca Moretti') as PastContact;
    };
    for (let time = 0; time < times; time++) circuit.fail({ action: 'block', kind });
    const outcome = await toggleBlock(await luca(), { origin, getToken, memberId });
    expect(outcome).toEqual({ text: told, isDone: told === 'Contatto bloccato' });
    expect((await luca()).entry.blocked).toBe(blocked);
  },
);
