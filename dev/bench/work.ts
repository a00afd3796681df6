import { closeBrowser, type Phone } from '../../tests/support/browser';
import { fingers } from '../../tests/support/fingers';
import { shopsOf } from '../circuit/areas/shop/shops';
import { sendSample } from '../circuit/machine/samplePushes';
import { effortOf, slowDown } from './frames';
import { onPhone } from './onPhone';

/**
 * How long somebody at work waits, under a processor slowed 4 times: from the press on the till's quick tool to the
 * first digit of the amount, and for the tools of "Gestione" while no right is answered that it asks for. Then the
 * frames kept while an administrator scrolls past the ranking of 200 stores. Wanted: 500 ms at most, the tools at
 * all, and 95 of 100 at least. Run with `npx tsx dev/bench/work.ts`.
 */
async function measure() {
  // The first press of the day runs the till's code for the first time, so each needs a phone of its own.
  const presses = [await onPhone(firstDigit), await onPhone(firstDigit), await onPhone(firstDigit)];
  const tools = await onPhone(toolsUnanswered);
  const ranking = await onPhone(scrollRanking);
  await closeBrowser();
  return { till: Math.min(...presses), tools, ranking };
}

/** Only the page's own work counts: the amount is taken before anything is answered. */
async function firstDigit({ page, signIn, press, sees, button }: Phone): Promise<number> {
  await signIn('Marco Esposito');
  await page.waitForTimeout(2000);
  await press('Tasti veloci');
  await sees('Cassa veloce');
  await page.waitForTimeout(1000);
  const amount = page.getByLabel('Importo in euro');
  const { work } = await effortOf(page, async () => {
    await button('Cassa veloce').click();
    await amount.pressSequentially('1');
  });
  return work;
}

/** No right is told while the tools are opened: what was read as the app started must do. */
async function toolsUnanswered({ page, circuit, signIn, press, button }: Phone): Promise<number> {
  await signIn('Marco Esposito');
  await press('Altro');
  const door = button('Punto vendita');
  await door.hover();
  for (let area = 0; area < 6; area++)
    circuit.fail({ action: 'context', kind: 'late', milliseconds: 12_000 });
  await slowDown(page);
  const pressed = Date.now();
  await door.click();
  await button('Cambia').waitFor();
  return Date.now() - pressed;
}

async function scrollRanking(phone: Phone): Promise<number> {
  const { page, circuit, sees } = phone;
  const shops = shopsOf(circuit);
  const first = [...shops];
  for (let number = shops.length; number < 200; number++) {
    const shop = first[number % first.length];
    if (shop) shops.push({ ...shop, id: crypto.randomUUID(), merchantId: crypto.randomUUID() });
  }
  await phone.signIn('Chiara Romano');
  await page.waitForTimeout(2000);
  sendSample(circuit, circuit.person('Chiara Romano'), 'pv_autonomy');
  await page.getByRole('button', { name: /Stock punti quasi finito/ }).click();
  await sees('PV più vicini all’esaurimento');
  await page.waitForTimeout(2000);
  const { drag, lift } = await fingers(page);
  const { framesInTime } = await effortOf(page, async () => {
    for (let push = 0; push < 8; push++) {
      await drag({ x: 200, y: 700 }, { x: 0, y: push < 4 ? -450 : 200 }, 12);
      await lift();
      await page.waitForTimeout(600);
    }
  });
  return framesInTime;
}

measure().then(({ till, tools, ranking }) => {
  console.log(
    `From the press to the till's first digit, slowed 4 times: ${till.toFixed(0)} ms (wanted: 500 at most)`,
  );
  console.log(`The tools of a store while no right on it is answered yet: ${tools} ms`);
  console.log(
    `The ranking of 200 stores scrolled: ${ranking.toFixed(0)} of 100 frames in time (wanted: 95 at least)`,
  );
});
