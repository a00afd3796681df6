/*
 * Checks that calls with the same getToken function share a shop request still on its way, that
 * another function gets its own, and that a settled request is not reused.
 */
import { shopRequest } from '#/core/requests/shopRequest';
import { readShopContext } from './contexts';

jest.mock('#/core/requests/shopRequest');
const ask = jest.mocked(shopRequest);
const read = (getToken: () => Promise<string>) => readShopContext('https://api.zefo.test', getToken);

test('an answer on its way serves all of one person who ask meanwhile, and nobody later', async () => {
  const [anna, bruno] = ['anna', 'bruno'].map((name) => async () => name) as [
    () => Promise<string>,
    () => Promise<string>,
  ];
  ask.mockResolvedValueOnce('Anna’s').mockResolvedValueOnce('Bruno’s').mockResolvedValueOnce('new');
  expect(await Promise.all([read(anna), read(bruno), read(anna)])).toEqual(['Anna’s', 'Bruno’s', 'Anna’s']);
  expect(await read(anna)).toBe('new');

  // A failed request is forgotten too: the next call asks again instead of getting the old
  // rejection.
  ask.mockRejectedValueOnce(new Error('lost')).mockResolvedValueOnce('found');
  await expect(read(anna)).rejects.toThrow('lost');
  expect(await read(anna)).toBe('found');
});
