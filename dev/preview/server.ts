import { createReadStream, existsSync, statSync } from 'node:fs';
import { readFile } from 'node:fs/promises';
import { createServer, type IncomingMessage, request, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';
import { extname, join } from 'node:path';
import { createGzip } from 'node:zlib';
import type { Circuit } from '../circuit/machine/call';
import { createCircuit } from '../circuit/machine/circuit';
import { inLanguageOf } from '../circuit/machine/pageLanguage';
import { belongsToCircuit, serveCircuit } from '../circuit/machine/server';
import { appConfig, previewSettings, type Settings } from './settings';

export type Preview = { address: string; circuit: Circuit; close(): void };

type Options = {
  /** Where the app's own files come from: an exported build, or the bundler's port. */
  source: { folder: string } | { port: number };
  settings?: Settings;
  port?: number;
  /** The circuit's clock. */
  now?: () => number;
};

const types: Record<string, string> = {
  '.css': 'text/css',
  '.html': 'text/html; charset=utf-8',
  '.ico': 'image/x-icon',
  '.jpg': 'image/jpeg',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.png': 'image/png',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.wav': 'audio/wav',
};

/** Serves the phone at "/", the app in it at "/app", and a circuit of its own beside them. */
export async function servePreview({
  source,
  settings = previewSettings,
  port = 0,
  now,
}: Options): Promise<Preview> {
  const circuit = createCircuit({ now });
  const configuration = (await appConfig(settings)).replaceAll('<', '\\u003c');
  const server = createServer((incoming, outgoing) => {
    answer(incoming, outgoing).catch((error: Error) => {
      console.error(error);
      if (!outgoing.headersSent) outgoing.writeHead(500);
      outgoing.end(String(error));
    });
  });

  async function answer(incoming: IncomingMessage, outgoing: ServerResponse) {
    const { url = '/', headers: asked } = incoming;
    const [path] = url.split('?');
    if (!isOwnHost(asked.host)) return outgoing.writeHead(421).end('The preview answers at localhost only.');
    if (belongsToCircuit(url)) return serveCircuit(circuit, incoming, outgoing);
    if (path === '/') {
      const page = await readFile(join(__dirname, 'phone.html'), 'utf8');
      const headers = { 'content-type': types['.html'] };
      return outgoing.writeHead(200, headers).end(inLanguageOf(asked['accept-language'], page));
    }
    if (path === '/app') {
      const page = await appPage(source).catch(() => null);
      if (page === null) return outgoing.writeHead(503).end('The bundler does not answer yet.');
      const headers = { 'content-type': types['.html'], 'set-cookie': 'preview=1; Path=/' };
      return outgoing
        .writeHead(200, headers)
        .end(page.replace('<head>', () => `<head><script>globalThis.appConfig=${configuration}</script>`));
    }
    if ('port' in source) return forward(source.port, url, incoming, outgoing);
    // From the root no path leads up, however many "../" it has.
    sendFile(join(source.folder, join('/', decodeURIComponent(path ?? ''))), incoming, outgoing);
  }

  if ('port' in source) passSockets(server, source.port);
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject).listen(port, '127.0.0.1', resolve);
  });
  const address = `http://localhost:${(server.address() as AddressInfo).port}`;
  return { address, circuit, close: () => server.close() && server.closeAllConnections() };
}

/** Any page may give its own name this machine's address, and would pass for the preview by it. */
function isOwnHost(host = ''): boolean {
  return /^(localhost|127\.0\.0\.1)(:\d+)?$/.test(host);
}

async function appPage(source: Options['source']): Promise<string> {
  if ('folder' in source) return readFile(join(source.folder, 'index.html'), 'utf8');
  return (await fetch(`http://localhost:${source.port}/`)).text();
}

function sendFile(file: string, incoming: IncomingMessage, outgoing: ServerResponse) {
  if (!existsSync(file) || !statSync(file).isFile()) return outgoing.writeHead(404).end();
  const type = types[extname(file)] ?? 'application/octet-stream';
  // A built file's name changes with its content; only what the browser keeps does it compile ahead.
  const kept = file.includes('/_expo/static/') ? 'max-age=31536000, immutable' : 'no-cache';
  const headers = { 'content-type': type, 'cache-control': kept };
  const content = createReadStream(file);
  const packed = /text|json|svg/.test(type) && /gzip/.test(String(incoming.headers['accept-encoding']));
  if (!packed) return content.pipe(outgoing.writeHead(200, headers));
  content
    .pipe(createGzip({ level: 1 }))
    .pipe(outgoing.writeHead(200, { ...headers, 'content-encoding': 'gzip' }));
}

function forward(port: number, path: string, incoming: IncomingMessage, outgoing: ServerResponse) {
  const headers = { ...incoming.headers, host: `localhost:${port}` };
  const passed = request({ port, path, method: incoming.method, headers }, (reply) => {
    reply.pipe(outgoing.writeHead(reply.statusCode ?? 502, reply.headers));
  });
  passed.on('error', () => outgoing.writeHead(502).end('The bundler does not answer.'));
  incoming.pipe(passed);
}

/** The bundler tells the page about changed files over a socket. It takes it for its own, so no other page may. */
function passSockets(server: Server, port: number) {
  server.on('upgrade', (incoming, client, head) => {
    const { origin, host } = incoming.headers;
    // A page without an origin of its own says "null".
    const isOwnPage = origin === undefined || origin.replace(/^https?:\/\//, '') === host;
    if (!isOwnHost(host) || !isOwnPage) return client.destroy();
    const headers = { ...incoming.headers, host: `localhost:${port}`, origin: `http://localhost:${port}` };
    const passed = request({ port, path: incoming.url, headers });
    client.on('error', () => passed.destroy());
    passed.on('upgrade', (reply, bundler, first) => {
      const lines = Object.entries(reply.headers).map(([name, value]) => `${name}: ${value}`);
      client.write(`HTTP/1.1 101 Switching Protocols\r\n${lines.join('\r\n')}\r\n\r\n`);
      client.write(first);
      bundler.write(head);
      client.pipe(bundler).pipe(client);
      client.on('error', () => bundler.destroy());
      bundler.on('error', () => client.destroy());
    });
    passed.on('error', () => client.destroy());
    passed.end();
  });
}
