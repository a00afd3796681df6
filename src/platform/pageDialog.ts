/** The system's own colours, in the theme that `setSystemTheme` has told. */
export const tones = {
  text: 'light-dark(#3d4654,#c3cbd5)',
  quiet: 'light-dark(#5b6675,#aab4c0)',
  action: 'light-dark(#d21946,#ff6b8b)',
};

/** A dialog of the browser's page, above everything that the app draws. Only the preview uses it. */
export function openDialog(content: (dialog: HTMLDialogElement) => Node[], cancelled: () => boolean) {
  const dialog = document.createElement('dialog');
  dialog.style.cssText =
    'border:0;border-radius:20px;padding:24px;width:min(320px,calc(100vw - 48px));box-sizing:border-box;' +
    'color-scheme:var(--system-theme,light dark);background:light-dark(#fff,#1a2029);color:light-dark(#16202c,#f4f6f8);' +
    'font:15px/1.45 system-ui,sans-serif;box-shadow:0 24px 64px #000a';
  dialog.append(...content(dialog));
  dialog.addEventListener('cancel', (event) => {
    if (!cancelled()) event.preventDefault();
  });
  dialog.addEventListener('close', () => dialog.remove());
  document.body.append(dialog);
  dialog.showModal();
  return dialog;
}

export function textElement(tag: string, text: string, style: string): HTMLElement {
  const element = document.createElement(tag);
  element.textContent = text;
  element.style.cssText = `white-space:pre-wrap;overflow-wrap:anywhere;${style}`;
  return element;
}

export function dialogButtons(buttons: { text: string; color?: string; press: () => void }[]): HTMLElement {
  const row = document.createElement('div');
  row.style.cssText =
    'display:flex;flex-wrap:wrap;justify-content:flex-end;gap:4px;margin:16px -12px -12px 0';
  for (const { text, color = tones.action, press } of buttons) {
    const button = document.createElement('button');
    button.textContent = text;
    button.style.cssText = `border:0;background:none;color:${color};font:600 15px system-ui,sans-serif;padding:12px;cursor:pointer`;
    button.addEventListener('click', press);
    row.append(button);
  }
  return row;
}
