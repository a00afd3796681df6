import type { Circuit } from './call';

/** The phones of the circuit's people, as the preview's pages play them. */
export type Push = { title: string; body: string; channel: string; data: Record<string, string> };

type Phone = { userId: string | null; waiting: Push[]; wake: () => void };

const patience = 20_000;

function phoneOf(circuit: Circuit, token: string): Phone {
  const phones = circuit.state('phones', () => new Map<string, Phone>());
  const phone = phones.get(token) ?? { userId: null, waiting: [], wake: () => {} };
  phones.set(token, phone);
  return phone;
}

/** A phone tells whose pushes it wants; null for nobody's. */
export function registerPhone(circuit: Circuit, token: string, userId: string | null): void {
  phoneOf(circuit, token).userId = userId;
}

export function pushTo(circuit: Circuit, userId: string, push: Push): number {
  const phones = circuit.state('phones', () => new Map<string, Phone>());
  const reached = [...phones.values()].filter((phone) => phone.userId === userId);
  for (const phone of reached) {
    phone.waiting.push(push);
    phone.wake();
  }
  return reached.length;
}

/** The pushes that wait for a phone, as soon as there are any; none after a while. */
export async function pushesFor(circuit: Circuit, token: string): Promise<Push[]> {
  const phone = phoneOf(circuit, token);
  if (phone.waiting.length === 0) {
    await new Promise<void>((resolve) => {
      const timer = setTimeout(resolve, patience).unref();
      phone.wake = () => {
        clearTimeout(timer);
        resolve();
      };
    });
  }
  return phone.waiting.splice(0);
}
