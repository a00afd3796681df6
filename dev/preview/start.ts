import { createServer } from 'node:net';
import { expo } from './expo';
import { servePreview } from './server';

/** Starts the circuit and the bundler, and prints the address once the app's page loads at once. */
async function start() {
  const port = await freePort();
  const bundler = expo(['start', '--port', String(port), '--localhost']);
  const words: string[] = [];
  for (const stream of [bundler.stdout, bundler.stderr]) {
    stream.on('data', (part) => {
      words.push(String(part));
      if (ready) process.stdout.write(part);
    });
  }
  bundler.on('exit', (code) => {
    console.error(words.join(''));
    process.exit(code ?? 1);
  });
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => process.exit());
  process.on('exit', () => bundler.kill());

  let ready = false;
  const preview = await servePreview({
    source: { port },
    port: await freePort(Number(process.env.PORT) || 8080),
  });
  await loadOnce(`${preview.address}/app`);
  ready = true;
  console.log(`\n  ZEFO is running at ${preview.address}\n\n  Stop it with Ctrl+C.\n`);
}

/** Fetches the page with its scripts, which makes the bundler build them. */
async function loadOnce(address: string) {
  const page = await untilAnswered(address);
  for (const [, script = ''] of page.matchAll(/<script src="([^"]+)"/g)) {
    const reply = await fetch(new URL(script, address));
    await reply.arrayBuffer();
  }
}

async function untilAnswered(address: string): Promise<string> {
  for (;;) {
    const reply = await fetch(address).catch(() => null);
    if (reply?.ok) return reply.text();
    await new Promise((resolve) => setTimeout(resolve, 100));
  }
}

/** The wanted port, or any other when it is taken. */
function freePort(wanted = 0): Promise<number> {
  return new Promise((resolve) => {
    const probe = createServer();
    probe.once('error', () => resolve(freePort()));
    probe.listen(wanted, '127.0.0.1', () => {
      const address = probe.address();
      probe.close(() => resolve(typeof address === 'object' && address ? address.port : 0));
    });
  });
}

start();
