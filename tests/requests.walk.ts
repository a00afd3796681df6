import assert from 'node:assert/strict';
import { once } from 'node:events';
import { createServer, type RequestOptions, request } from 'node:http';
import type { AddressInfo } from 'node:net';
import { test } from 'node:test';
import { servePreview } from '../dev/preview/server';
import { walk } from './support/walk';

/** The status of a reply to an address that a browser would have tidied up; 0 when the connection just ends. */
function statusOf(address: string, options: RequestOptions): Promise<number> {
  return new Promise((resolve) => {
    const asked = request(address, options, (reply) => resolve(reply.resume().statusCode ?? 0));
    asked.on('upgrade', (_reply, socket) => {
      socket.destroy();
      resolve(101);
    });
    asked.on('error', () => resolve(0)).end();
  });
}

test('the preview shows no file beside its own, and lets no other page speak to the bundler', async () => {
  const bundler = createServer().on('upgrade', (_request, socket) =>
    socket.end('HTTP/1.1 101 Switching Protocols\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n\r\n'),
  );
  await once(bundler.listen(0), 'listening');
  const { port } = bundler.address() as AddressInfo;
  const built = await servePreview({ source: { folder: __dirname } });
  const outside = await statusOf(built.address, { path: 'http://x/../../../package.json' });
  const running = await servePreview({ source: { port } });
  const socket = (origin: string) =>
    statusOf(running.address, { headers: { connection: 'Upgrade', upgrade: 'websocket', origin } });
  const sockets = [await socket(running.address), await socket('https://elsewhere.test')];
  for (const { close } of [built, running]) close();
  bundler.close();
  assert.deepEqual([outside, ...sockets], [404, 101, 0]);
});

walk('the preview answers whatever it is asked, and goes on', async ({ page, start, signIn }) => {
  await start();
  const origin = new URL(page.url()).origin;
  const broken = ['/circuit/token', '/circuit/payment/x', '/circuit/push', '/%E0%A4%A'];
  const replies = await Promise.all(
    broken.map((path) => fetch(origin + path, { method: 'POST', body: 'null' })),
  );
  for (const { status } of replies) assert.ok(status >= 400);
  await signIn('Marco Esposito');
});

walk('the app follows no redirect and sends no cookie', async ({ page, circuit, start, signIn, press }) => {
  await start();
  const cookies = await page.context().cookies();
  assert.equal(cookies.length, 1, 'the page holds a cookie that a careless request would send');

  await signIn('Marco Esposito');
  await page.getByRole('tab', { name: 'Home' }).waitFor();
  for (let i = 0; i < 12; i++) circuit.fail({ kind: 'redirected' });
  await press('Altro');
  await page.waitForTimeout(1500);
  await press('Home');
  await page.waitForTimeout(500);

  const paths = circuit.requests.map(({ address }) => address);
  assert.ok(paths.some((path) => path.startsWith('/api/')));
  assert.deepEqual(
    paths.filter((path) => path === '/circuit/elsewhere'),
    [],
  );
  const sent = circuit.requests.filter(({ address }) => address.startsWith('/api/'));
  assert.deepEqual(
    sent.filter(({ headers }) => headers.cookie),
    [],
  );
});
