/** Resolves once the worker that stands in for the circuit's origin answers for this page. */
export async function joinCircuit(): Promise<void> {
  const workers = navigator.serviceWorker;
  if (!workers) throw new Error('The preview works only at localhost or over HTTPS.');
  await workers.register('/circuit-worker.js');
  const { active } = await workers.ready;
  if (workers.controller) return;
  const controlled = new Promise((resolve) => {
    workers.addEventListener('controllerchange', resolve, { once: true });
  });
  // A page reloaded past the cache stands outside the worker until the worker claims it.
  active?.postMessage('claim');
  await controlled;
}
