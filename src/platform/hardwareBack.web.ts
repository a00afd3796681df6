type Handler = () => boolean;

const handlers: Handler[] = [];

/**
 * In the browser, Escape and the browser's own back button stand for the phone's back button: they close what
 * is on top, and nothing else.
 */
export function onHardwareBack(pressed: Handler): () => void {
  if (handlers.length === 0) listen();
  handlers.push(pressed);
  return () => {
    handlers.splice(handlers.lastIndexOf(pressed), 1);
    if (handlers.length === 0) stopListening();
  };
}

function press(): boolean {
  return cancelDialog() || closeWindow() || [...handlers].reverse().some((pressed) => pressed());
}

/** A dialog of the system's, such as an alert. */
function cancelDialog(): boolean {
  const dialog = [...document.querySelectorAll<HTMLDialogElement>('dialog[open]')].at(-1);
  if (dialog?.dispatchEvent(new Event('cancel', { cancelable: true }))) dialog.close();
  return dialog !== undefined;
}

/** A window of the app's, which the web library closes when it hears an Escape let go. */
function closeWindow(): boolean {
  const window = [...document.querySelectorAll('[aria-modal=true]:not([aria-modal=true] *)')].at(-1);
  if (!window) return false;
  // It listens a moment after it has finished appearing, which makes it a dialog.
  const close = () => document.dispatchEvent(new KeyboardEvent('keyup', { key: 'Escape' }));
  requestAnimationFrame(window.role === 'dialog' ? () => setTimeout(close) : closeWindow);
  return true;
}

function onKey(event: KeyboardEvent) {
  if (event.key !== 'Escape' || event.defaultPrevented || !event.isTrusted) return;
  // Nobody else may act on the same press: it would close what lies below as well.
  event.preventDefault();
  event.stopImmediatePropagation();
  if (event.type === 'keydown') press();
}

function onBrowserBack() {
  if (press()) holdPage();
}

/** An entry of the browser's history that the back button can use up without leaving the page. */
function holdPage() {
  history.pushState({ held: true }, '');
}

function listen() {
  if (!history.state?.held) holdPage();
  for (const type of ['keydown', 'keyup'] as const) window.addEventListener(type, onKey, true);
  window.addEventListener('popstate', onBrowserBack);
}

function stopListening() {
  for (const type of ['keydown', 'keyup'] as const) window.removeEventListener(type, onKey, true);
  window.removeEventListener('popstate', onBrowserBack);
}
