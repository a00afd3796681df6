// The app speaks to one "https:" origin. In the preview the local circuit answers for it, at the page's own address.
const origin = 'https://circuit.zefo.test';

self.addEventListener('install', () => self.skipWaiting());
self.addEventListener('activate', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('message', (event) => event.waitUntil(self.clients.claim()));
self.addEventListener('fetch', (event) => {
  const url = new URL(event.request.url);
  if (url.origin === origin) event.respondWith(passOn(event.request, url.pathname + url.search));
});

// Redirects and cookies stay as the app asked for them, so that the preview shows what a phone would do.
async function passOn(request, address) {
  const { method, headers, redirect, signal } = request;
  const reply = await fetch(address, {
    method,
    headers,
    redirect,
    signal,
    body: method === 'GET' || method === 'HEAD' ? undefined : await request.arrayBuffer(),
    credentials: request.credentials === 'include' ? 'include' : 'omit',
    cache: 'no-store',
  });
  // A reply made anew bears the address that the app asked for, not the page's own.
  return reply.redirected || reply.type === 'opaqueredirect' ? reply : new Response(reply.body, reply);
}
