import { textElement } from './pageDialog';

const shownForMs = { short: 2_000, long: 3_500 };

export function showToast(text: string, length: keyof typeof shownForMs = 'short'): void {
  show(text, length).setAttribute('role', 'status');
}

export function showToEyes(text: string): void {
  show(text, 'long').setAttribute('aria-hidden', 'true');
}

function show(text: string, length: keyof typeof shownForMs): HTMLElement {
  const toast = textElement(
    'div',
    text,
    'position:fixed;bottom:96px;left:50%;transform:translateX(-50%);z-index:9999;box-sizing:border-box;' +
      'width:max-content;max-width:min(340px,calc(100vw - 48px));border-radius:24px;padding:10px 18px;' +
      'text-align:center;pointer-events:none;background:#2f3640;color:#f4f6f8;font:14px/1.35 system-ui,sans-serif',
  );
  document.body.append(toast);
  setTimeout(() => toast.remove(), shownForMs[length]);
  return toast;
}
