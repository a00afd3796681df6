import { Component, type PropsWithChildren } from 'react';
import { appLocale } from '#/core/formats/locale';
import { translateFor } from '#/i18n/translate';
import { Alert } from '#/platform/alert';
import { deleteItem, getItem, setItemSync } from '#/platform/secureStorage';

const lastErrorKey = 'zefo.last-fatal-error';

type ErrorHandler = (error: unknown, fatal?: boolean) => void;
type ErrorUtils = { getGlobalHandler(): ErrorHandler; setGlobalHandler(handler: ErrorHandler): void };

function errorRecord(error: unknown): string {
  const { message, stack } = (error ?? {}) as { message?: unknown; stack?: unknown };
  const text = `${message ?? error}\n${stack ?? ''}`.replace(/\s+/g, ' ').slice(0, 700);
  return `${new Date().toISOString().slice(0, 19)} ${text}`;
}

/** Written when it returns, before the process can die. */
function keepError(error: unknown): void {
  try {
    setItemSync(lastErrorKey, errorRecord(error));
  } catch {
    // Storage may be what failed.
  }
}

/** Keeps the last error of a run, then hands it on. */
export function installFatalErrorRecorder(): void {
  const handlers = (globalThis as { ErrorUtils?: ErrorUtils }).ErrorUtils;
  if (!handlers) return;
  const previous = handlers.getGlobalHandler();
  handlers.setGlobalHandler((error, fatal) => {
    keepError(error);
    previous(error, fatal);
  });
}

/** Does the same for an error while drawing, which React tells no global handler of. */
export class DrawingErrorRecorder extends Component<PropsWithChildren> {
  override state = { failed: false };

  static getDerivedStateFromError() {
    return { failed: true };
  }

  override componentDidCatch(error: unknown) {
    keepError(error);
    throw error;
  }

  override render() {
    return this.state.failed ? null : this.props.children;
  }
}

/** Shows the error kept from an earlier run, once. */
export async function showLastFatalError(): Promise<void> {
  try {
    const record = await getItem(lastErrorKey);
    if (!record) return;
    await deleteItem(lastErrorKey);
    const t = translateFor(appLocale());
    Alert.alert(t('L’app si era chiusa per un errore'), `${t('Mandami questo testo:')}\n\n${record}`);
  } catch {
    // An unreadable record stays for the next start.
  }
}
