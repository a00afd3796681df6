import { currentPosition, switchLocationOn } from '#/platform/location';
import { positionNow, positionTimeout } from './position';

jest.mock('#/platform/location');
const here = { latitude: 50.64, longitude: 5.57, accuracy: 9 };
const after =
  <T>(seconds: number, value: T) =>
  () =>
    new Promise<T>((resolve) => setTimeout(resolve, seconds * 1000, value));

beforeEach(() => jest.useFakeTimers());
afterEach(() => jest.useRealTimers());

test('a position has its whole time, however long the question to switch the location on stands there', async () => {
  jest.mocked(switchLocationOn).mockImplementation(after(60, undefined));
  jest.mocked(currentPosition).mockImplementation(after(9, here));
  const found = positionNow({ longest: 10_000 });
  const late = positionNow({ longest: 8000, silent: true }).catch((failure) => failure);
  await jest.advanceTimersByTimeAsync(70_000);
  await expect(found).resolves.toEqual(here);
  await expect(late).resolves.toEqual(new Error(positionTimeout));
  expect(switchLocationOn).toHaveBeenCalledTimes(1);
});
