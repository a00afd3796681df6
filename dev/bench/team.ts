import { closeBrowser, type Phone } from '../../tests/support/browser';
import { openTool } from '../../tests/support/storeTool';
import { pizzeria } from '../circuit/town/stores';
import { effortOf } from './frames';
import { onPhone } from './onPhone';

/**
 * How a phone keeps up with the day board of a team of 60. Wanted: no block above 200 ms while it opens, nor when its
 * clock moves on, every 30 seconds. Run with `npx tsx dev/bench/team.ts`.
 */
async function watchTeam(phone: Phone) {
  const text = JSON.stringify({ merchantId: pizzeria.id, people: 60 });
  await phone.circuit.receive({ method: 'POST', address: '/circuit/team', headers: {}, text });
  await phone.signIn('Marco Esposito');
  await openTool(phone, 'Operazioni', 'Cassa');
  await phone.press('Cambia');
  await phone.press('Gestione');
  const opening = await effortOf(phone.page, async () => {
    await phone.press('Team');
    await phone.sees('In servizio ora');
    await phone.page.waitForTimeout(1500);
  });
  // Otherwise the engine clears away meanwhile what was left before, and that is all there is to measure.
  await phone.page.requestGC();
  const clock = await effortOf(phone.page, () => phone.page.waitForTimeout(31_000));
  return { opening, clock };
}

onPhone(watchTeam).then(async ({ opening, clock }) => {
  const block = ({ longestBlock }: { longestBlock: number }) => `${longestBlock.toFixed(0)} ms`;
  console.log(
    `Longest block while the day board of 60 people opens: ${block(opening)} (wanted: 200 at most)`,
  );
  console.log(`Longest block when its clock moves on: ${block(clock)}`);
  await closeBrowser();
});
