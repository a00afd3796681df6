import { createServer } from 'node:net';

/** The wanted port, or any other when it is taken. Browsers look for "localhost" at both of its addresses. */
export async function freePort(wanted = 0): Promise<number> {
  const port = await freeAt('127.0.0.1', wanted);
  return port && (await freeAt('::1', port)) ? port : freePort();
}

/** The port, or 0 when it can't be had there. */
function freeAt(host: string, port: number): Promise<number> {
  return new Promise((resolve) => {
    const probe = createServer();
    // Where a machine lacks the newer kind of address, nobody else has it either.
    probe.once('error', ({ code }: NodeJS.ErrnoException) => {
      resolve(code === 'EADDRNOTAVAIL' || code === 'EAFNOSUPPORT' ? port : 0);
    });
    probe.listen(port, host, () => {
      const address = probe.address();
      probe.close(() => resolve(typeof address === 'object' && address ? address.port : 0));
    });
  });
}
