import type { Command } from '../../../machine/commandArea';
import { registerOf } from '../register';

/** The register, by category and by words. */
export function auditLog({ body, circuit }: Command<{ category: string; query: string }>) {
  const words = body.query.toLowerCase();
  const logs = registerOf(circuit)
    .filter(({ category }) => body.category === 'all' || body.category === category)
    .filter((entry) => Object.values(entry).some((part) => String(part).toLowerCase().includes(words)))
    .slice(0, 100)
    .map(({ at, ...entry }) => ({ ...entry, occurredAt: new Date(at).toISOString() }));
  return { logs };
}
