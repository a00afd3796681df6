import { ownPlace } from './pageStorage';

/** In the preview a page of the circuit hands a link to the app over this channel, as the system does. */
const channel = ownPlace('links');
const links = new BroadcastChannel(channel);

/** A page that is loaded again keeps its address, but that link was followed before. */
export async function launchLink(): Promise<string | null> {
  const [start] = performance.getEntriesByType('navigation') as PerformanceNavigationTiming[];
  return start?.type === 'reload' ? null : new URLSearchParams(location.search).get('link');
}

export function onLink(received: (link: string) => void): () => void {
  const listener = ({ data }: MessageEvent) => {
    if (typeof data === 'string') received(data);
  };
  links.addEventListener('message', listener);
  return () => links.removeEventListener('message', listener);
}

/** The payment provider's pages exist only in the circuit, which answers at the page's own address. */
const paymentHost = 'https://pagamento.zefo.test/';

export async function openLink(address: string): Promise<void> {
  const page = address.startsWith(paymentHost)
    ? `${address.replace(paymentHost, '/circuit/payment/')}?app=${encodeURIComponent(channel)}`
    : address;
  window.open(page, '_blank', 'noopener');
}
