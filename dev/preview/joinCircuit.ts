/** Resolves once the worker that stands in for the circuit's origin answers for this page. */
export async function joinCircuit(): Promise<void> {
  const workers = navigator.serviceWorker;
  if (!workers) throw new Error('The preview works only at localhost or over HTTPS.');
  const controlled = new Promise((resolve) => {
    workers.addEventListener('controllerchange', resolve, { once: true });
  });
  // It also looks for a newer worker, which can take seconds: a page that has one need not wait.
  const registered = workers.register('/circuit-worker.js');
  if (workers.controller) return;
  await registered;
  // A page reloaded past the cache stands outside the worker until the worker claims it.
  const { active } = await workers.ready;
  active?.postMessage('claim');
  await controlled;
}
