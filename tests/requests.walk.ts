import assert from 'node:assert/strict';
import { walk } from './walk';

walk('the preview answers whatever it is asked, and goes on', async ({ page, signIn }) => {
  const origin = new URL(page.url()).origin;
  const broken = ['/circuit/token', '/circuit/payment/x', '/circuit/push', '/%E0%A4%A'];
  const replies = await Promise.all(
    broken.map((path) => fetch(origin + path, { method: 'POST', body: 'null' })),
  );
  for (const { status } of replies) assert.ok(status >= 400);
  await signIn('Marco Esposito');
});

walk('the app follows no redirect and sends no cookie', async ({ page, circuit, signIn, press }) => {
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
