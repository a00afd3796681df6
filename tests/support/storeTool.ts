import type { Phone } from './walk';

/** Goes from any tab to a tool of the store that shows first. */
export async function openTool({ press, sees }: Phone, category: string, tool: string) {
  await press('Altro');
  await press('Punto vendita');
  await sees('Ordini del negozio');
  await press(/^Ordini$/);
  await press(category);
  await press(tool);
}
