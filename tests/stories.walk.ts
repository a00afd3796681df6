import assert from 'node:assert/strict';
import { shopsOf } from '../dev/circuit/areas/shop/shops';
import { storiesOf } from '../dev/circuit/areas/shop/stories';
import { until } from './support/circuit';
import { walk } from './support/walk';

walk('stories play, a photo and a film, and take a reaction and give it back', async (phone) => {
  const { button, circuit, page, press, sees, signIn } = phone;
  await signIn('Giulia Ferrari');
  await press('Home');
  await press('Apri storie Pizzeria Vesuvio');
  await sees('L’impasto di stasera ha riposato 48 ore.');
  await page.getByLabel('Storia Pizzeria Vesuvio').waitFor();

  await press('Mi piace');
  await page.locator('[aria-selected=true]').and(button('Mi piace')).waitFor();
  const vesuvio = shopsOf(circuit).find(({ name }) => name === 'Pizzeria Vesuvio');
  const story = storiesOf(vesuvio?.id as string, circuit).find(({ file }) => file === 'impasto.jpg');
  const { userId } = circuit.person('Giulia Ferrari');
  await until(() => story?.reactions.get(userId) === 'like');
  await press('Mi piace');
  await until(() => !story?.reactions.has(userId));
  assert.equal(story?.views.has(userId), true);

  await sees('Il forno è caldo.');
  await page.waitForFunction('document.querySelector("video")?.currentTime > 1');
  await press('Chiudi storie');
  await press('Tutti i negozi');
});

walk('an ad is liked, commented and shared', async ({ button, page, press, signIn, sees, type }) => {
  await signIn('Giulia Ferrari');
  await press('Home');
  await press('Mi piace');
  await button('Togli mi piace').waitFor();

  await press('Commenti');
  // Which ad comes first depends on whether the phone knows already where it is.
  await sees(/^(Presa ieri, impasto leggerissimo|Il cornetto migliore di Liège)\.$/);
  await type('Scrivi un commento', 'Ci vengo domani!');
  await press('Invia commento');
  await sees('Ci vengo domani!');
  await press('Chiudi');

  const shared = button('Condividi');
  const before = Number(await shared.textContent());
  await shared.click();
  await page.getByRole('button', { name: 'Copia' }).click();
  await page.waitForFunction(
    `[...document.querySelectorAll('[aria-label=Condividi]')].some((one) => Number(one.textContent) === ${before + 1})`,
  );
});
