type Handler = () => boolean;

const handlers: Handler[] = [];

/** In the browser, Escape and the browser's own back button stand for the phone's back button. */
export function onHardwareBack(pressed: Handler): () => void {
  if (handlers.length === 0) listen();
  handlers.push(pressed);
  return () => {
    handlers.splice(handlers.lastIndexOf(pressed), 1);
    if (handlers.length === 0) stopListening();
  };
}

function press(): boolean {
  return [...handlers].reverse().some((pressed) => pressed());
}

function onKey(event: KeyboardEvent) {
  if (event.key === 'Escape' && !event.defaultPrevented && !document.querySelector('dialog[open]')) press();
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
  window.addEventListener('keydown', onKey);
  window.addEventListener('popstate', onBrowserBack);
}

function stopListening() {
  window.removeEventListener('keydown', onKey);
  window.removeEventListener('popstate', onBrowserBack);
}
