import { RecoveryCard } from '#/ui/RecoveryCard';
import { recoveryLook } from './recoveryLook';
import type { SupervisionCommandRun } from './useSupervisionCommand';

/** What became of the last command about missions, and the one that the phone still keeps. */
export function SupervisionRecovery({ command }: { command: SupervisionCommandRun }) {
  return <RecoveryCard command={command} look={recoveryLook} name={command.pending?.label} />;
}
