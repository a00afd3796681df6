import { RecoveryCard } from '#/ui/RecoveryCard';
import { recoveryLook } from './recoveryLook';
import type { SupervisionCommandRun } from './useSupervisionCommand';

type Props = { command: SupervisionCommandRun; isAsking: boolean };

/** What became of the last command about missions, and the one that the phone still keeps. */
export function SupervisionRecovery({ command, isAsking }: Props) {
  return (
    <RecoveryCard command={command} isAsking={isAsking} look={recoveryLook} name={command.pending?.label} />
  );
}
