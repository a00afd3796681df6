import type { Circuit } from '../../dev/circuit/machine/call';
import { type Session, staffOf } from '../../dev/circuit/town/staff';
import { pizzeria } from '../../dev/circuit/town/stores';
import type { Phone } from './browser';

/** The pizzeria's register, from the tabs. */
export async function openPayroll({ press, sees }: Phone): Promise<void> {
  await press('Altro');
  await press('Punto vendita');
  await sees('Ordini del negozio');
  await press(/^Ordini$/);
  await press('Gestione');
  await press('Team');
  await press('Gestione compensi');
  await sees('Valutazione del turno · PV');
}

/** The pizzeria's closed shifts. */
export function shiftsOf(circuit: Circuit): Session[] {
  return staffOf(circuit)
    .profiles.filter(({ merchantId }) => merchantId === pizzeria.id)
    .flatMap(({ sessions }) => sessions.filter(({ clockOut }) => clockOut !== null));
}
