import { act, render, screen } from '@testing-library/react-native';
import { ScrollView as PlatformScrollView, View as PlatformView } from 'react-native';
import { showToast, showToEyes } from '#/platform/toast';
import { FullPage } from './FullPage';
import { ScrollView } from './kit';
import { NativeBackProvider } from './NativeBack';
import { Failure, Notice } from './Notice';
import { ScrolledAway } from './useToldInSight';

jest.mock('#/platform/toast', () => ({ showToast: jest.fn(), showToEyes: jest.fn() }));

type Measure = (tell: (x: number, y: number, width: number, height: number) => void) => void;

/** Where the message stands whenever somebody looks; the page shows from 100 to 500. */
let tops: number[];
let height = 40;
const measureInWindow: Measure = (tell) =>
  tell(0, (tops.length > 1 ? tops.shift() : tops[0]) ?? 0, 360, height);
Object.assign(PlatformView.prototype, { measureInWindow });
Object.assign(PlatformScrollView.prototype, {
  getNativeScrollRef: () => ({ measureInWindow: ((tell) => tell(0, 100, 360, 400)) as Measure }),
});

function page(message: string, isCovered = false) {
  return (
    <NativeBackProvider>
      <ScrollView>
        <Notice message={message} />
      </ScrollView>
      <FullPage onClose={() => {}} visible={isCovered}>
        {null}
      </FullPage>
    </NativeBackProvider>
  );
}

const pass = () => act(() => jest.advanceTimersByTimeAsync(2_000));

async function told(message: string, at: number[], isCovered = false) {
  tops = at;
  screen.rerender(page(message, isCovered));
  await pass();
  const calls = jest.mocked(showToEyes).mock.calls.flat();
  jest.mocked(showToEyes).mockClear();
  return calls;
}

beforeEach(() => {
  height = 40;
  jest.clearAllMocks();
  jest.useFakeTimers();
});
afterEach(() => jest.useRealTimers());

test('a message that comes where nobody looks is told over the page', async () => {
  tops = [900];
  render(page('Dati non disponibili.'));
  await pass();
  expect(showToEyes).not.toHaveBeenCalled();
  expect(await told('Turno terminato', [900])).toEqual(['Turno terminato']);
  expect(await told('Operazione confermata', [-300])).toEqual(['Operazione confermata']);
  expect(await told('Salvato', [300])).toEqual([]);
  // The page scrolls to it.
  expect(await told('Turno terminato', [900, 600, 300])).toEqual([]);
  expect(await told('Salvato', [900], true)).toEqual([]);
  expect(await told('Salvato', [900])).toEqual(['Salvato']);
  // And not again after the next window.
  expect(await told('Salvato', [900], true)).toEqual([]);
  expect(await told('Salvato', [900])).toEqual([]);
});

test('a failure is told once, though a notice stands in it', async () => {
  tops = [900];
  const failure = (message: string) => (
    <ScrollView>
      <Failure message={message} onRetry={() => {}} />
      <Notice message={message} />
    </ScrollView>
  );
  render(failure(''));
  screen.rerender(failure('Rete assente'));
  await pass();
  expect(showToEyes).toHaveBeenCalledTimes(1);
});

test.each([
  ['a row that was scrolled away is told to everybody', true, 1],
  ['a form that was closed is not told', false, 0],
])('what comes in %s', async (_, isAway, times) => {
  tops = [0];
  height = 0;
  const hidden = (message: string) => (
    <ScrollView>
      <ScrolledAway value={isAway}>
        <Notice message={message} />
      </ScrolledAway>
    </ScrollView>
  );
  render(hidden(''));
  screen.rerender(hidden('Turno corretto'));
  await pass();
  expect(showToast).toHaveBeenCalledTimes(times);
  expect(showToEyes).not.toHaveBeenCalled();
});
