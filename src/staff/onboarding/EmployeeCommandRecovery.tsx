import { RecoveryCard, type RecoveryLook } from '#/ui/RecoveryCard';
import { Written } from '#/ui/Written';
import { teamButtons, teamStyles } from '../teamStyles';
import type { EmployeeCommandRun } from './useEmployeeCommand';

type Props = { command: EmployeeCommandRun; isAsking?: boolean };

/** What became of the last command about a store's people, and the one that the phone still keeps. */
export function EmployeeCommandRecovery({ command, isAsking }: Props) {
  // The name of the person, or of the store that they want to join.
  const name = command.pending?.label;
  return (
    <RecoveryCard
      command={command}
      isAsking={isAsking}
      look={look}
      question={{
        text: 'Chiudere l’invio rifiutato sul dispositivo? Prima verranno verificati i dati aggiornati.',
        yes: 'Conferma chiusura invio rifiutato',
        no: 'Mantieni richiesta',
      }}
      resumesRefused
      texts={{
        restore: 'Riprova recupero sul dispositivo',
        note: 'La destinazione e i dati restano quelli confermati. Chiudere non annulla un invio già ricevuto dal server.',
      }}
    >
      {name ? <Written style={teamStyles.text}>{name}</Written> : null}
    </RecoveryCard>
  );
}

const look: RecoveryLook = {
  card: teamStyles.recovery,
  title: teamStyles.name,
  text: teamStyles.text,
  warning: teamStyles.warning,
  success: teamStyles.success,
  button: teamButtons,
  kind: 'secondary',
};
