import type { Circuit } from '../../dev/circuit/machine/call';
import { type Activation, staffOf } from '../../dev/circuit/town/staff';
import { pizzeria } from '../../dev/circuit/town/stores';
import type { Phone } from './browser';
import { openTool } from './storeTool';

/** Giulia has scanned the pizzeria's code, and asks to join its team. */
export function applicant(circuit: Circuit): Activation {
  const [request] = staffOf(circuit).activations as [Activation];
  const { userId: accountId, name: displayName } = circuit.person('Giulia Ferrari');
  return Object.assign(request, { accountId, displayName, merchantId: pizzeria.id });
}

/** The register of the pizzeria's people, from the tabs. */
export async function openPeople(phone: Phone): Promise<void> {
  await openTool(phone, 'Gestione', 'Team');
  await phone.sees('GESTIONE OPERATIVA');
  await phone.page.getByRole('tab', { name: 'Persone' }).click();
}
