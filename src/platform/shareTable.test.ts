/*
 * Checks both ways out of shareTable: a short table goes as text through Share, a long one as a
 * CSV file.
 */
import { shareAsync } from 'expo-sharing';
import { listFiles, readText } from './files';
import { Share } from './share';
import { shareTable } from './shareTable';

jest.mock('#/platform/files');
jest.mock('expo-sharing', () => ({ shareAsync: jest.fn() }));

test('a table too long for a text between apps goes out whole, as a file', async () => {
  const share = jest.spyOn(Share, 'share').mockResolvedValue({ action: 'sharedAction' });
  await shareTable('Soci', 'a,b');
  expect(share).toHaveBeenCalledWith({ title: 'Soci', message: 'a,b' });

  // Four characters a row make 400,000, well over the 100,000 that go as text.
  const table = 'é,b\n'.repeat(100_000);
  await shareTable('ZEFO network 2027-01-01', table);
  // Still the one call for the short table.
  expect(share).toHaveBeenCalledTimes(1);
  expect(shareAsync).toHaveBeenCalledWith(
    expect.stringMatching(/^file:.*\/exports\/ZEFO-network-2027-01-01\.csv$/),
    expect.objectContaining({ mimeType: 'text/csv' }),
  );
  expect(await readText('cache/exports/ZEFO-network-2027-01-01.csv')).toBe(table);

  // A second export clears the folder first, so only its own file is left.
  await shareTable('ZEFO network 2027-01-02', table);
  expect((await listFiles('cache/exports')).map(({ name }) => name)).toEqual(['ZEFO-network-2027-01-02.csv']);
});
