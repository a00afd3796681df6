import { textElement, tones } from './pageDialog';

const shownForMs = 10_000;

/** A notification at the top of the browser's page. Only the preview uses it. */
export function showBanner(title: string, text: string, pressed: () => void): void {
  const banner = document.createElement('button');
  banner.dataset.banner = '';
  banner.style.cssText =
    'position:fixed;top:12px;left:50%;transform:translateX(-50%);z-index:9999;width:min(388px,calc(100vw - 24px));' +
    'border:0;border-radius:20px;padding:12px 16px;text-align:left;cursor:pointer;' +
    'color-scheme:light dark;background:light-dark(#fff,#262d39);color:light-dark(#16202c,#f4f6f8);' +
    'font:14px/1.35 system-ui,sans-serif;box-shadow:0 12px 32px #000a';
  banner.append(
    textElement('small', 'ZEFO', `display:block;color:${tones.quiet}`),
    textElement('b', title, 'display:block'),
    textElement('span', text, `color:${tones.text}`),
  );
  banner.addEventListener('click', () => {
    banner.remove();
    pressed();
  });
  document.querySelector('[data-banner]')?.remove();
  document.body.append(banner);
  setTimeout(() => banner.remove(), shownForMs);
}
