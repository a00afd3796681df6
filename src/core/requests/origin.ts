/**
 * The canonical form of an API origin, or null when the address is anything but a bare "https:" origin.
 * Every request helper accepts only an origin that comes back from here unchanged.
 */
export function apiOrigin(address: string | null | undefined): string | null {
  if (!address) return null;
  let url: URL;
  try {
    url = new URL(address);
  } catch {
    return null;
  }
  const bare =
    url.protocol === 'https:' &&
    url.username === '' &&
    url.password === '' &&
    url.pathname === '/' &&
    url.search === '' &&
    url.hash === '' &&
    !/[?#]/.test(address);
  return bare ? url.origin : null;
}
