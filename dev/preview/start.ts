import { expo } from './expo';
import { freePort } from './freePort';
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
  const wanted = Number(process.env.PORT) || 8080;
  const free = await freePort(wanted);
  const preview = await servePreview({ source: { port }, port: free });
  await loadOnce(`${preview.address}/app`);
  ready = true;
  const why = free === wanted ? '' : ` (port ${wanted} is taken)`;
  console.log(`\n  ZEFO is running at ${preview.address}${why}\n\n  Stop it with Ctrl+C.\n`);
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

start();
