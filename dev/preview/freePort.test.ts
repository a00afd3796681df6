import { createServer } from 'node:net';
import { freePort } from './freePort';

test.each(['127.0.0.1', '::1'])('takes another port than a program at %s has', async (host) => {
  const other = createServer();
  const port = await freePort();
  // A machine may lack the newer kind of address.
  const hasAddress = await new Promise((resolve) => {
    other.once('error', () => resolve(false)).listen(port, host, () => resolve(true));
  });
  expect((await freePort(port)) === port).toBe(!hasAddress);
  other.close();
});
