import { pvLocation } from './pvLocation';

test.each([
  [{ latitude: 90, longitude: -180 }, true],
  [{ latitude: 90.5, longitude: 0 }, false],
  [{ latitude: '50', longitude: 5 }, false],
  [null, false],
])('a profile with %j has a place: %s', async (profile, hasPlace) => {
  globalThis.fetch = async () => new Response(JSON.stringify(profile));
  const place = await pvLocation('https://zefo.test', async () => 'token', 'actor', 'store');
  expect(place).toEqual(hasPlace ? profile : null);
});

test('a place that can’t be asked for is none', async () => {
  const fails = async () => Promise.reject(new Error('UNAUTHENTICATED'));
  await expect(pvLocation('https://zefo.test', fails, 'actor', 'store')).resolves.toBeNull();
});
