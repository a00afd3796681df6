import { Text } from '#/ui/kit';
import { Failure } from '#/ui/Notice';
import { Spinner } from '#/ui/Spinner';
import { prose } from '#/ui/theme';

/** How far the circuit is with making the member's invite code; nothing when none is being made. */
export type CodeState = 'loading' | 'error' | undefined;

type Props = { codeState: CodeState; onRetryCode(): void };

/** Stands where the invite code will be. */
export function MissingCode({ codeState, onRetryCode }: Props) {
  if (codeState === 'loading') return <Spinner accessibilityMessage="Preparazione del codice invito" />;
  if (codeState === 'error') {
    return (
      <Failure
        message="Codice invito non disponibile. Controlla la connessione e riprova."
        onRetry={onRetryCode}
      />
    );
  }
  return <Text message="Codice invito non ancora disponibile." style={prose} />;
}
