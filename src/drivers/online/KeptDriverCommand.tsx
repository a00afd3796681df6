import { useAppPreferences } from '#/ui/AppPreferences';
import { Button } from '#/ui/Button';
import { keptNoteStyles } from '#/ui/KeptNote';
import { Text, View } from '#/ui/kit';
import { prose } from '#/ui/theme';
import type { useDriverCommand } from '../useDriverCommand';

type Props = {
  command: Pick<ReturnType<typeof useDriverCommand>, 'pending' | 'busy' | 'message' | 'rejected' | 'dismiss'>;
  /** Names the command and says what became of it, in the places "{action}" and "{message}". */
  text?: string;
  onResume(): void;
};

/** A command about the driver that the phone keeps: it goes again, or, once it was refused for good, away. */
export function KeptDriverCommand({ command, text, onResume }: Props) {
  const { t } = useAppPreferences();
  const { pending, busy, message, rejected, dismiss } = command;
  if (pending === null) return null;
  return (
    <View style={keptNoteStyles.note}>
      <Text
        message={text ?? 'Invio conservato: {action}. {message}'}
        style={prose}
        values={{ action: t(pending.action), message: t(message) }}
      />
      <View style={keptNoteStyles.buttons}>
        <Button busy={busy} message="Riprendi invio" onPress={onResume} />
        {rejected ? (
          <Button
            disabled={busy}
            kind="quiet"
            message="Ho verificato: chiudi invio rifiutato"
            onPress={() => void dismiss()}
          />
        ) : null}
      </View>
    </View>
  );
}
