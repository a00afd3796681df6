import type { KeptCommand } from '#/core/kept/useKeptCommand';
import { Button } from './Button';
import { StyleSheet, Text, View } from './kit';
import { colours, prose, radius, space } from './theme';

type Command = Pick<KeptCommand<never, unknown>, 'pending' | 'busy' | 'fresh' | 'dismiss'> & {
  send(): Promise<unknown>;
};

type Props = { command: Command; message: string; resend: string; disabled?: boolean };

/** A command whose outcome nobody knows yet: the person sends it again, or lets it go. */
export function KeptNote({ command, message, resend, disabled = false }: Props) {
  const { pending, busy, fresh, send, dismiss } = command;
  if (pending === null || fresh) return null;
  return (
    <View style={keptNoteStyles.note}>
      <Text message={message} style={prose} />
      <View style={keptNoteStyles.buttons}>
        <Button busy={busy} disabled={disabled} message={resend} onPress={() => void send()} />
        <Button disabled={busy || disabled} kind="quiet" message="Scarta" onPress={() => void dismiss()} />
      </View>
    </View>
  );
}

export const keptNoteStyles = StyleSheet.create({
  note: {
    backgroundColor: colours.accentGround,
    borderRadius: radius.medium,
    gap: space.m,
    padding: space.m,
  },
  buttons: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
});
