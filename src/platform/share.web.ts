/*
 * Stands in for the share sheet of react-native with a dialog that shows a text and can copy it.
 * The promise stays open while the dialog does, and its answer tells whether the person copied or
 * closed.
 */
import type { ShareAction, ShareContent } from 'react-native';
import { dialogButtons, openDialog, textElement, tones } from './pageDialog';

function share(content: ShareContent): Promise<ShareAction> {
  // A message and a url become two lines; an absent or empty one leaves no blank line.
  const text = [content.message, 'url' in content ? content.url : ''].filter(Boolean).join('\n');
  return openShareSheet(content.title, text);
}

/** The preview's share sheet: it shows what would be shared, or how that begins, and copies all of it. */
export function openShareSheet(title = 'Condividi', text: string, shown = text): Promise<ShareAction> {
  return new Promise((resolve) => {
    // A promise settles once, so a dismissal told after a button's answer changes nothing.
    const dismissed = () => resolve({ action: Share.dismissedAction });
    openDialog(
      (dialog) => [
        textElement('h2', title, 'margin:0 0 8px;font-size:18px'),
        textElement('p', shown, `margin:0;color:${tones.text}`),
        dialogButtons([
          {
            text: 'Chiudi',
            color: tones.quiet,
            press: () => {
              dialog.close();
              dismissed();
            },
          },
          {
            text: 'Copia',
            press: async () => {
              await navigator.clipboard.writeText(text).catch(() => undefined);
              dialog.close();
              resolve({ action: Share.sharedAction });
            },
          },
        ]),
      ],
      () => {
        dismissed();
        return true;
      },
    );
  });
}

export const Share = {
  share,
  sharedAction: 'sharedAction',
  dismissedAction: 'dismissedAction',
} as const;
