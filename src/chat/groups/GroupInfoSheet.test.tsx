import { act, screen, waitFor } from '@testing-library/react-native';
import { ApiError, tokenNotRenewed } from '#/core/requests/apiError';
import { Alert } from '#/ui/kit';
import { open, press, write } from '#dev/testing/screen';
import { GroupInfoSheet } from './GroupInfoSheet';

jest.mock('#/platform/pictures');

const openCard = (onLeft = () => {}) =>
  open((account) => (
    <GroupInfoSheet
      {...account}
      conversationId="chat-amici-della-pizza"
      onChanged={() => {}}
      onClose={() => {}}
      onLeft={onLeft}
    />
  ));

test('whoever has left a group is out of it, though the answer got lost', async () => {
  const alert = jest.spyOn(Alert, 'alert').mockReturnValue();
  const onLeft = jest.fn();
  const { circuit } = openCard(onLeft);
  const leave = async () => {
    await press('Esci dal gruppo');
    await act(async () => alert.mock.lastCall?.[2]?.[1]?.onPress?.());
  };
  circuit.fail({ action: 'group', kind: 'unreachable' });
  await leave();
  await screen.findByText('Esito non ricevuto. Controlla lo stato prima di ripetere.');
  expect(onLeft).not.toHaveBeenCalled();
  circuit.fail({ action: 'group', kind: 'lost' });
  await leave();
  await waitFor(() => expect(onLeft).toHaveBeenCalled());
});

test('a group that can’t be read again after a change can be read anew', async () => {
  const { circuit } = openCard();
  await press('Rinomina gruppo');
  await write('Nuovo nome del gruppo', 'Briscola');
  const { receive } = circuit;
  let isDown = true;
  circuit.receive = async (request) =>
    isDown && !request.text.includes('"rename"') ? null : receive(request);
  await press('Salva nome');
  await screen.findByText('Nome del gruppo aggiornato.');
  screen.getByText(/^Dati non disponibili/);
  isDown = false;
  await press('Riprova');
  await screen.findByText('Briscola');
  screen.getByText('Nome del gruppo aggiornato.');
});

test('nobody has to sign in again because the phone can’t renew its token without a network', async () => {
  open(({ origin }) => (
    <GroupInfoSheet
      conversationId="chat-amici-della-pizza"
      getToken={() => Promise.reject(new ApiError(401, tokenNotRenewed))}
      onChanged={() => {}}
      onClose={() => {}}
      onLeft={() => {}}
      origin={origin}
    />
  ));
  await screen.findByText('Connessione lenta. Riprova.');
});
