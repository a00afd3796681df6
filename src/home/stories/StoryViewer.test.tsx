import { act, fireEvent, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';
import { Film } from '#/platform/film';
import { createCircuit } from '#dev/circuit/machine/circuit';
import { signedIn } from '#dev/circuit/machine/signedIn';
import { canPress, open, press, settled } from '#dev/testing/screen';
import { readHomeContent } from '../homeContent';
import { StoryViewer } from './StoryViewer';

jest.mock('#/platform/sounds', () => ({ createSound: () => ({ play() {} }) }));

const dough = 'L’impasto di stasera ha riposato 48 ore.';
const oven = 'Il forno è caldo.';
const breakfast = 'Cornetti appena sfornati, fino alle undici.';

const circuit = createCircuit();
const onClose = jest.fn();

/** The pizzeria's photo and film, then the café's two photos. */
async function openStories() {
  const { origin, getToken } = signedIn(circuit, 'Giulia Ferrari');
  const { stories } = await readHomeContent(origin, getToken, new AbortController().signal);
  const groups = ['Pizzeria Vesuvio', 'Caffè della Cattedrale'].map(
    (store) => stories?.find(({ name }) => name === store) as NonNullable<typeof stories>[0],
  );
  jest.useFakeTimers();
  circuit.requests.length = 0;
  open(
    (account) => <StoryViewer groups={groups} initial={0} media={account} onClose={onClose} recordViews />,
    'Giulia Ferrari',
    circuit,
  );
  await settled();
}

beforeEach(() => {
  AppState.currentState = 'active';
  onClose.mockClear();
});
afterEach(() => jest.useRealTimers());

const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));
const count = (action: string) =>
  circuit.requests.filter(({ text }) => text.includes(`"action":"${action}"`)).length;
const chosen = () =>
  screen.queryAllByRole('button', { selected: true }).map((one) => one.props.accessibilityLabel);

async function tapAt(pageX: number) {
  fireEvent.press(screen.getByLabelText('Storia successiva'), { nativeEvent: { pageX } });
  await settled();
}

test('each story has its time, moves on once, and is reported once', async () => {
  await openStories();
  await pass(5_900);
  screen.getByText(dough);
  await pass(200);
  screen.getByText(oven);

  const [film] = jest.mocked(Film).mock.lastCall ?? [];
  act(() => {
    film?.onEnd();
    film?.onEnd();
  });
  await settled();
  screen.getByText(breakfast);

  const stage = screen.getByLabelText('Storia successiva').parent?.parent;
  fireEvent(stage as never, 'layout', { nativeEvent: { layout: { width: 300 } } });
  await tapAt(99);
  screen.getByText(oven);
  await tapAt(100);
  screen.getByText(breakfast);
  await tapAt(200);
  expect(count('viewStory')).toBe(4);
  expect(onClose).not.toHaveBeenCalled();
  await pass(5_100);
  expect(onClose).toHaveBeenCalled();
});

test('a photo that can’t be had holds its story until a tap', async () => {
  circuit.fail({ path: 'shop', action: 'storyMedia', kind: 'refused', status: 503 });
  await openStories();
  await screen.findByText('Foto della storia non disponibile.');
  await pass(60_000);
  screen.getByText(dough);
  await tapAt(200);
  screen.getByText(oven);
});

test('a reaction shows at once, and only the last choice’s answer counts', async () => {
  await openStories();
  circuit.fail({ path: 'shop', action: 'reactToStory', kind: 'late', milliseconds: 2_000 });
  await press('Mi piace');
  await press('Wow');
  expect(chosen()).toEqual(['Wow']);
  await pass(3_000);
  expect(chosen()).toEqual(['Wow']);

  for (const action of ['reactToStory', 'reactToStory'])
    circuit.fail({ action, kind: 'refused', status: 503 });
  await press('Wow');
  screen.getByText('Reazione non inviata. Riprova.');
  expect(chosen()).toEqual(['Wow']);

  circuit.fail({ path: 'shop', action: 'reactToStory', kind: 'refused', code: 'STORY_NOT_FOUND' });
  await press('Wow');
  expect(canPress('Wow')).toBe(false);
  await tapAt(200);
  expect(canPress('Wow')).toBe(true);
});
