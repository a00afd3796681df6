import { driverKmReport, driverRanking, liveDrivers, reportPosition } from './driverPositions';

const scope = { origin: 'https://zefo.test', getToken: async () => 'token', actorId: 'karim' };

function answer(reply: unknown) {
  const sent: unknown[] = [];
  globalThis.fetch = async (_address, request) => {
    sent.push(JSON.parse(String(request?.body)));
    return new Response(JSON.stringify(reply));
  };
  return sent;
}

test.each([
  [12.5, 13],
  [-3, 0],
  [250_000, 100_000],
  [Number.POSITIVE_INFINITY, null],
  [undefined, null],
])('an accuracy of %p metres is reported as %p', async (accuracy, accuracyMeters) => {
  const sent = answer({});
  await reportPosition(scope, 'vesuvio', 50.85034449, 4.35170051, accuracy);
  const place = { latitude: 50.850344, longitude: 4.351701 };
  expect(sent).toEqual([{ action: 'report', merchantId: 'vesuvio', ...place, accuracyMeters }]);
});

test('a reply without its lists is refused, and only a plain yes makes a report partial', async () => {
  answer({ drivers: null, partial: 'true', totals: [], rows: [] });
  await expect(liveDrivers(scope, 'vesuvio')).rejects.toThrow('INVALID_RESPONSE');
  await expect(driverKmReport(scope, 'vesuvio', '7d')).resolves.toMatchObject({ partial: false });
  answer({ totals: [] });
  await expect(driverKmReport(scope, 'vesuvio', '7d')).rejects.toThrow('INVALID_RESPONSE');
});

test('a row counts without what the service leaves out, also the run whose way has to be checked', async () => {
  answer({ ranking: [{ userId: 'karim', meters: null }] });
  await expect(driverRanking(scope, 'vesuvio', 'today')).resolves.toHaveLength(1);
  answer({ totals: [], rows: [{ id: 'run', meters: null, unpriced: true }] });
  await expect(driverKmReport(scope, 'vesuvio', '7d')).resolves.toMatchObject({ rows: [{ id: 'run' }] });
});

test('a driver without a position that can be read hides alone, and no sum leaves one out', async () => {
  const karim = { userId: 'karim', name: 'Karim', vehicleType: null, effectiveOnline: true, position: null };
  answer({ drivers: [{ ...karim, position: { latitude: '50' } }, karim], totals: [{}], rows: [] });
  await expect(liveDrivers(scope, 'vesuvio')).resolves.toEqual([karim]);
  await expect(driverKmReport(scope, 'vesuvio', '7d')).rejects.toThrow('INVALID_RESPONSE');
});
