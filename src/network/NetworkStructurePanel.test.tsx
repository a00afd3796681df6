import { fireEvent, render, screen } from '@testing-library/react-native';
import type { ReadyNetwork } from '#/member/networkFormat';
import { sampleNetwork, samplePerson } from '#dev/testing/sampleNetwork';
import { canPress, press } from '#dev/testing/screen';
import { NetworkStructurePanel } from './NetworkStructurePanel';

const network = sampleNetwork({
  qualification: 'Leader',
  childCount: 2,
  branchCount: '31',
  matrix: [
    samplePerson('anna', 'me', { name: 'Anna Rossi', slot: 1, qualification: 'Leader', childCount: 1 }),
    samplePerson('luca', 'me', { name: 'Luca Bianchi', slot: 2, qualification: 'Promotore', childCount: 0 }),
    samplePerson('sara', 'anna', { name: 'Sara Conti', level: 2, qualification: 'Promotore' }),
  ],
});

function open(data: ReadyNetwork = network) {
  const onPerson = jest.fn();
  const panel = (shown: ReadyNetwork) => <NetworkStructurePanel data={shown} onPerson={onPerson} />;
  render(panel(data));
  return { onPerson, show: (next: ReadyNetwork) => screen.rerender(panel(next)) };
}

test('the tree opens person by person', async () => {
  const { onPerson } = open();
  expect(screen.getByText('Giulia Ferrari')).toBeTruthy();
  expect(screen.getByText(/Parziale 2\/5 · .* · 31 nel ramo/)).toBeTruthy();
  expect(screen.queryByText('Sara Conti')).toBeNull();
  expect(canPress('Espandi Luca Bianchi')).toBe(false);

  await press('Espandi Anna Rossi');
  await press('Apri Sara Conti, L2');
  expect(onPerson).toHaveBeenCalledWith('sara');
  await press('Comprimi Giulia Ferrari');
  expect(screen.queryByText('Anna Rossi')).toBeNull();
});

test('in the graph a tap opens a branch, a long press a person', async () => {
  const { onPerson } = open();
  await press('Grafo');
  await press('Nodo della rete Anna Rossi');
  fireEvent(screen.getByLabelText('Nodo della rete Sara Conti'), 'longPress');
  fireEvent(screen.getByLabelText('Nodo della rete Giulia Ferrari'), 'longPress');
  expect(onPerson.mock.calls).toEqual([['sara']]);
});

test('a filter keeps to the branches of one qualification, and forgets nobody who was open', async () => {
  open();
  await press('Espandi Anna Rossi');
  await press('Filtro qualifica rete');
  await press('Filtra Leader');
  expect(screen.queryByText('Luca Bianchi')).toBeNull();
  expect(screen.getByText('Figli esclusi dal filtro')).toBeTruthy();
  await press('Filtro qualifica rete');
  await press('Filtra Manager');
  expect(screen.getByText('Nessun dato disponibile per questa qualifica.')).toBeTruthy();
  await press('Filtro qualifica rete');
  await press('Tutte le qualifiche');
  expect(screen.getByText('Sara Conti')).toBeTruthy();
});

test('zooms in steps from half to double, until another member shows', async () => {
  const { show } = open();
  const zoomed = async (button: string) => {
    const steps: string[] = [];
    while (canPress(button)) {
      await press(button);
      steps.push(String(screen.getByLabelText('Zoom rete').props.children));
    }
    return steps;
  };
  expect(await zoomed('Riduci zoom rete')).toEqual(['85%', '70%', '55%', '50%']);
  expect((await zoomed('Aumenta zoom rete')).slice(-2)).toEqual(['185%', '200%']);
  show({ ...network, memberId: 'anna', name: 'Anna Rossi', matrix: [] });
  expect(screen.getByText('100%')).toBeTruthy();
});

test('there is no map without somewhere to read it', async () => {
  open();
  await press('Mappa');
  expect(screen.getByText('Mappa non disponibile.')).toBeTruthy();
});
