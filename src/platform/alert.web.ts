import type { AlertButton, AlertOptions } from 'react-native';
import { dialogButtons, openDialog, textElement, tones } from './pageDialog';

function alert(title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions): void {
  const choices: AlertButton[] = buttons?.length ? buttons : [{ text: 'OK' }];
  openDialog(
    (dialog) => {
      const row = choices.map(({ text = 'OK', style, onPress }) => ({
        text,
        color: style === 'cancel' ? tones.quiet : undefined,
        press: () => {
          dialog.close();
          onPress?.();
        },
      }));
      return [
        textElement('h2', title, 'margin:0 0 8px;font-size:18px'),
        textElement('p', message ?? '', `margin:0;color:${tones.text}`),
        dialogButtons(row),
      ];
    },
    () => {
      if (options?.cancelable) options.onDismiss?.();
      return options?.cancelable ?? false;
    },
  );
}

export const Alert = { alert };
