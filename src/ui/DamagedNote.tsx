import type { KeptCommand } from '#/core/kept/useKeptCommand';
import { Button, type ButtonLook } from './Button';
import { Text, type TextStyle } from './kit';
import { prose } from './theme';

type Props = {
  command: Pick<KeptCommand<never, unknown>, 'damaged' | 'busy'> & { dismiss(): Promise<unknown> };
  text?: TextStyle;
  button?: { look?: ButtonLook<string>; kind?: string };
};

/** The way out for whoever is locked out by a command that the phone keeps and nobody can read any more. */
export function DamagedNote({ command: { damaged, busy, dismiss }, text = prose, button }: Props) {
  if (!damaged) return null;
  return (
    <>
      <Text
        message="Non si sa se la richiesta salvata sia stata eseguita. Cercane l’esito nei dati aggiornati, poi scartala."
        style={text}
      />
      <Button
        kind="quiet"
        {...button}
        disabled={busy}
        message="Scarta richiesta"
        onPress={() => void dismiss()}
      />
    </>
  );
}
