/*
 * Tests that making a group again after a failure neither doubles it nor mistakes an older group
 * for it. Each test opens the sheet on a circuit, fills it in as a person would, and compares what
 * onOpen or onClose was given with the conversations the circuit holds. Failures are queued on the
 * circuit just before the press that is to meet them.
 */
import { waitFor } from '@testing-library/react-native';
import { arrivedBefore } from '#/core/requests/oneCreation';
import { Alert } from '#/ui/kit';
import { allConversations } from '#dev/circuit/town/conversations';
import { open, press, write } from '#dev/testing/screen';
import { NewGroupSheet } from './NewGroupSheet';

jest.mock('#/platform/toast');

const older = { kind: 'group', imageUrl: null, otherMemberId: null, lastMessage: '', at: null, unread: 0 };
/**
 * The sheet is told of this group beforehand; the second test writes the same title to see the two
 * kept apart.
 */
const listed = [{ ...older, id: 'chat-amici-della-pizza', title: 'Amici della pizza' }];

test('a group whose answers got lost is not made again under another name', async () => {
  const onOpen = jest.fn();
  // Replaced so that no real alert opens and its words can be checked at the end.
  const alert = jest.spyOn(Alert, 'alert').mockReturnValue();
  const { circuit } = open((account) => (
    <NewGroupSheet {...account} listed={listed} onClose={() => {}} onOpen={onOpen} />
  ));
  // Conversations without a name are left out, so the count is of groups alone.
  const groups = () => allConversations(circuit).filter(({ name }) => name !== null);
  const before = groups().length;
  await press('Crea un gruppo');
  await write('Nome del gruppo', 'Briscola');
  await press('Luca Moretti');
  // Two failures, because one press can send the command a second time.
  for (const kind of ['lost', 'lost'] as const) circuit.fail({ action: 'group', kind });
  await press('Crea gruppo con 1 persona');
  expect(onOpen).not.toHaveBeenCalled();
  await write('Nome del gruppo', 'Scopa');
  await press('Crea gruppo con 1 persona');
  // The second press was made under the name Scopa, yet what opens is Briscola: the first attempt
  // did reach the circuit, and only its answers were lost.
  await waitFor(() =>
    expect(onOpen).toHaveBeenCalledWith(groups().find(({ name }) => name === 'Briscola')?.id),
  );
  expect(groups()).toHaveLength(before + 1);
  expect(alert).toHaveBeenCalledWith('Nuovo gruppo', arrivedBefore);
});

test('an older group of the same name is not taken for one that was never made', async () => {
  const onOpen = jest.fn();
  const { circuit } = open((account) => (
    <NewGroupSheet {...account} listed={listed} onClose={() => {}} onOpen={onOpen} />
  ));
  await press('Crea un gruppo');
  await write('Nome del gruppo', 'Amici della pizza');
  await press('Luca Moretti');
  // Here nothing reaches the circuit, so the only group with the first title is the older one.
  // Were it taken for the new group, the second press would open it and Scopa would never be made.
  for (const kind of ['unreachable', 'unreachable'] as const) circuit.fail({ action: 'group', kind });
  await press('Crea gruppo con 1 persona');
  await write('Nome del gruppo', 'Scopa');
  await press('Crea gruppo con 1 persona');
  const made = () => allConversations(circuit).find(({ name }) => name === 'Scopa');
  await waitFor(() => expect(made()).toBeDefined());
  expect(onOpen).toHaveBeenCalledWith(made()?.id);
});

test('a group whose name was changed and changed back is made once', async () => {
  const onOpen = jest.fn();
  const { circuit } = open((account) => (
    <NewGroupSheet {...account} listed={listed} onClose={() => {}} onOpen={onOpen} />
  ));
  await press('Crea un gruppo');
  await write('Nome del gruppo', 'Briscola');
  await press('Luca Moretti');
  for (const kind of ['lost', 'lost'] as const) circuit.fail({ action: 'group', kind });
  await press('Crea gruppo con 1 persona');
  // Changing the name and restoring it gives the same title and people as before, and so the same
  // request key.
  await write('Nome del gruppo', 'Briscol');
  await write('Nome del gruppo', 'Briscola');
  await press('Crea gruppo con 1 persona');
  await waitFor(() => expect(onOpen).toHaveBeenCalledTimes(1));
  expect(allConversations(circuit).filter(({ name }) => name === 'Briscola')).toHaveLength(1);
});

test('a half-made group is asked about, also by whoever comes back to it', async () => {
  const onClose = jest.fn();
  open((account) => <NewGroupSheet {...account} listed={listed} onClose={onClose} onOpen={() => {}} />);
  await press('Crea un gruppo');
  await write('Nome del gruppo', 'Briscola');
  // The name is kept by the sheet and not by the step, so it outlives the way back to the choices,
  // and Chiudi must still not close at once.
  await press('Torna alle scelte');
  await press('Crea un gruppo');
  await press('Chiudi');
  expect(onClose).not.toHaveBeenCalled();
});
