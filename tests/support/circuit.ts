import { setTimeout as sleep } from 'node:timers/promises';
import type { Circuit } from '../../dev/circuit/machine/call';
import type { Fault } from '../../dev/circuit/machine/faults';

/** Waits until something is so that no screen shows, above all in the circuit. */
export async function until(isSo: () => boolean | Promise<boolean>): Promise<void> {
  for (const end = performance.now() + 30_000; performance.now() < end; await sleep(50)) {
    if (await isSo()) return;
  }
  throw new Error(`It never came to this: ${isSo}`);
}

/** Keeps the next such request waiting until it is let go: by then the phone may have gone on. */
export function holdUp(circuit: Circuit, request: Pick<Fault, 'path' | 'action'>): () => void {
  let letGo = () => {};
  const isLetGo = new Promise<void>((resolve) => {
    letGo = resolve;
  });
  circuit.fail({ ...request, kind: 'late', until: isLetGo });
  return letGo;
}
